import { outsideUrl } from '../../settings';
import { text } from '../../values/text';
import type { Town } from '../town';

/** Sends its requests and permits to outside portals, and offers French only. */
export const orlac: Town = {
  tag: 'ORLAC',
  subdomain: 'orlac',
  name: 'Orlac',
  languages: ['fr'],
  province: 'QC',
  centre: { lat: 46.3432, lon: -72.5477 },
  reach: 0.03,
  zoom: { initial: 14, min: 12 },
  address: { number: '25', street: 'rue des Forges', postCode: 'G9A 2G4' },
  streets: ['rue des Forges', 'rue Notre-Dame', 'rang Saint-Malo'],
  website: 'orlac.example/citoyens',
  phone: '(819) 555-0163',
  channels: ['EMAIL', 'SMS', 'VOICE'],
  modules: ['NOTICE', 'PARKING', 'PERMIT', 'PROFILE', 'RECEIPT', 'REQUEST', 'SERVICE_STATE'],
  menu: ['home', 'news', 'notices', 'classicRequests', 'permitPortal', 'parking', 'services', 'payments'],
  mobileMenu: { left: ['home', 'classicRequests'], right: ['notices', 'profile'] },
  areas: [text('Village', 'Village'), text('Concessions', 'Rangs')],
  noticeCategories: ['emergency', 'roads'],
  notices: [
    {
      category: 'emergency',
      title: text('Flood watch', 'Surveillance des crues'),
      resume: text('The river rises by 40 cm overnight.', 'La rivière montera de 40 cm cette nuit.'),
      description: text(
        '<p>Move what you keep in the basement.</p>',
        '<p>Mettez à l’abri ce que vous gardez au sous-sol.</p>',
      ),
      daysAgo: 0.3,
      endsIn: 1.5,
    },
    {
      category: 'emergency',
      title: text('Power failure: rue des Forges', 'Panne de courant : rue des Forges'),
      description: text(
        '<p>Power is expected back at 18:00.</p>',
        '<p>Le retour du courant est prévu à 18 h.</p>',
      ),
      daysAgo: 0.1,
    },
  ],
  news: [
    {
      title: text('New playground at parc des Forges', 'Une nouvelle aire de jeu au parc des Forges'),
      story: text('<p>It opens on the first of the month.</p>', '<p>Elle ouvre le premier du mois.</p>'),
      daysAgo: 5,
      picture: 'park',
    },
  ],
  services: ['townHall', 'ecocentre'],
  events: [],
  resources: [],
  configuration: { welcomePage: { cta: { interval: 8, slides: ['parking', 'accesse11-requete'] } } },
  features: {
    requests: { pgRequetesIframe: { active: true, url: `${outsideUrl}/embedded/fr/requests` } },
    pgpermit: { url: `${outsideUrl}/embedded/fr/permits` },
  },
};
