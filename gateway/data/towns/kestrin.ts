import { outsideUrl } from '../../settings';
import { text } from '../../values/text';
import { cardConfigurations, legacyCardConfiguration } from '../cards';
import type { Town } from '../town';

/** On the classic request flow, and its consultations are held on an outside platform. */
export const kestrin: Town = {
  tag: 'KESTRIN',
  subdomain: 'kestrin',
  name: 'Kestrin',
  colour: { background: '1f3a5f', icon: 'ffffff', text: 'cfe6ff', name: 'ffffff', menu: 'ffffff' },
  languages: ['fr', 'en'],
  province: 'QC',
  centre: { lat: 45.4042, lon: -71.8929 },
  reach: 0.045,
  zoom: { initial: 13, min: 11 },
  address: { number: '1', street: 'rue de l’Hôtel-de-Ville', postCode: 'J1H 2A4' },
  streets: [
    'rue de l’Hôtel-de-Ville',
    'rue King Nord',
    'chemin des Pionniers',
    'rue du Dépôt',
    'avenue du Lac',
  ],
  website: 'https://kestrin.example/',
  phone: '(819) 555-0142',
  entryRoute: '/',
  channels: ['EMAIL', 'SMS'],
  modules: [
    'CARD',
    'FAMILY',
    'NOTICE',
    'PROFILE',
    'RECEIPT',
    'REQUEST',
    'RESSOURCE',
    'SERVICE_STATE',
    'COLLECTIONS',
    'SUBSCRIPTION',
  ],
  menu: [
    'home',
    'card',
    'news',
    'classicRequests',
    'services',
    'collections',
    'subscriptions',
    'consultations',
    'resources',
    'payments',
  ],
  mobileMenu: { left: ['home', 'classicRequests'], right: ['collections', 'profile'] },
  areas: [text('North', 'Nord'), text('South', 'Sud')],
  noticeCategories: ['emergency', 'water', 'roads'],
  notices: [
    {
      category: 'water',
      title: text('No water on rue King Nord on Thursday', 'Pas d’eau jeudi sur la rue King Nord'),
      resume: text('From 8:30 to 15:00.', 'De 8 h 30 à 15 h.'),
      description: text(
        '<p>A hydrant is being replaced. Run the cold water for five minutes when the service is back.</p>',
        '<p>Une borne d’incendie sera remplacée. Laissez couler l’eau froide cinq minutes au retour du service.</p>',
      ),
      daysAgo: 0.8,
      endsIn: 3,
    },
    {
      title: text('The town hall closes at noon on Friday', 'La mairie ferme à midi vendredi'),
      description: text(
        '<p>The counters open again on Monday at 8:30.</p>',
        '<p>Les comptoirs rouvrent lundi à 8 h 30.</p>',
      ),
      daysAgo: 2,
    },
  ],
  news: [
    {
      title: text('Lake Kestrin earns its blue flag', 'Le lac Kestrin décroche son pavillon bleu'),
      story: text(
        '<p>Ten years of shoreline restoration have paid off: the municipal beach reopens on Saturday.</p>',
        '<p>Dix ans de restauration des berges portent fruit : la plage municipale rouvre samedi.</p>',
      ),
      daysAgo: 1,
      picture: 'harbour',
      author: 'Ville de Kestrin',
      link: 'https://kestrin.example/actualites/pavillon-bleu',
    },
    {
      title: text('The old station becomes a workshop space', 'L’ancienne gare devient un atelier partagé'),
      story: text(
        '<p>Twelve craftspeople move in this month.</p>',
        '<p>Douze artisans s’y installent ce mois-ci.</p>',
      ),
      daysAgo: 6,
      picture: 'street',
    },
  ],
  services: ['library', 'rink', 'ecocentre'],
  events: [],
  resources: [
    {
      name: text('Public consultations', 'Consultations publiques'),
      description: text('Have your say on current projects.', 'Donnez votre avis sur les projets en cours.'),
      caption: text('Take part', 'Participer'),
      icon: 'icon-consultation',
      link: `${outsideUrl}/embedded/portal?service=consultations`,
    },
  ],
  configuration: {
    support: { cards: [legacyCardConfiguration, ...cardConfigurations.slice(1)] },
    consultation: { accessType: 'redirect', provider: 'COCORIKO' },
    welcomePage: { cta: { interval: 10, slides: ['cocoriko-consultation', 'collection-calendar'] } },
    profileOptions: { hiddenFields: ['SECPHONE'] },
  },
  features: { requests: { pgRequetesIframe: { active: false, url: '' } } },
};
