import { outsideUrl } from '../../settings';
import { text } from '../../values/text';
import type { Town } from '../town';

/** A town for drivers: parking by space number, permits, and saved cards at the checkout. */
export const tessaloup: Town = {
  tag: 'TESSALOUP',
  subdomain: 'tessaloup',
  name: 'Tessaloup',
  colour: { background: '#fff6e5', icon: '#8a4b00', text: '#8a4b00', name: '#4a2a00' },
  languages: ['fr', 'en'],
  province: 'QC',
  centre: { lat: 48.4284, lon: -71.0686 },
  reach: 0.08,
  zoom: { initial: 13, min: 10 },
  address: { number: '201', street: 'rue Racine Est', postCode: 'G7H 1R9' },
  streets: ['rue Racine Est', 'boulevard du Saguenay', 'rue du Port', 'côte du Loup', 'rue Jacques-Cartier'],
  website: 'http://ville.tessaloup.example',
  phone: '(418) 555-0177',
  channels: ['EMAIL', 'PUSH'],
  modules: [
    'CARD',
    'NOTICE',
    'PARKING',
    'PERMIT',
    'VEHICLE',
    'PROFILE',
    'RECEIPT',
    'REQUEST_V2',
    'SERVICE_STATE',
    'CALENDAR',
    'COLLECTIONS',
  ],
  menu: [
    'home',
    'card',
    'news',
    'parking',
    'permits',
    'vehicles',
    'requests',
    'services',
    'events',
    'collections',
    'payments',
  ],
  mobileMenu: { left: ['home', 'parking'], right: ['vehicles', 'profile'] },
  areas: [text('Lower town', 'Basse-ville'), text('Plateau', 'Plateau'), text('Harbour', 'Port')],
  noticeCategories: ['emergency', 'snow', 'roads', 'council'],
  notices: [
    {
      category: 'snow',
      title: text('Overnight parking ban tonight', 'Stationnement interdit cette nuit'),
      resume: text('From 23:00 to 7:00 on all streets.', 'De 23 h à 7 h sur toutes les rues.'),
      description: text(
        '<p>Snow clearing is under way. Free spaces are available in the Harbour parking lot.</p>',
        '<p>Une opération de déneigement est en cours. Des places gratuites sont offertes au stationnement du Port.</p>',
      ),
      daysAgo: 0.1,
      endsIn: 0.6,
    },
  ],
  news: [
    {
      title: text('First cruise ship of the season', 'Premier navire de croisière de la saison'),
      story: text(
        '<p>1,200 visitors are expected on the quay on Friday.</p>',
        '<p>On attend 1 200 visiteurs sur le quai vendredi.</p>',
      ),
      daysAgo: 1.5,
      picture: 'harbour',
      author: 'Port de Tessaloup',
    },
    {
      title: text('Parking meters leave côte du Loup', 'Les parcomètres quittent la côte du Loup'),
      story: text(
        '<p>Type the number of your space in the app, and that is all.</p>',
        '<p>Entrez le numéro de votre place dans l’application, et c’est tout.</p>',
      ),
      daysAgo: 8,
      picture: 'street',
    },
  ],
  services: ['parkingBan', 'sportsCentre', 'library'],
  events: [
    {
      title: text('Harbour lights', 'Lumières sur le port'),
      description: text('<p>Fireworks and street food.</p>', '<p>Feux d’artifice et cuisine de rue.</p>'),
      inDays: 6,
      from: 19,
      to: 23,
      place: 'Quai Nord, Tessaloup',
      category: 'family',
      picture: 'harbour',
    },
  ],
  resources: [
    {
      name: text('Pay a parking ticket', 'Payer un constat'),
      description: text('Have the ticket number at hand.', 'Ayez le numéro du constat sous la main.'),
      caption: text('Pay', 'Payer'),
      icon: 'icon-parking',
      link: `${outsideUrl}/embedded/portal?service=tickets`,
    },
  ],
  configuration: { welcomePage: { cta: { interval: 6, slides: ['parking', 'collection-calendar'] } } },
  features: { address: { avs: true } },
};
