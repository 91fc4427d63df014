import { text } from '../../values/text';
import type { Town } from '../town';

/** Its name is as long as names get, and it publishes nothing yet. */
export const corvane: Town = {
  tag: 'CORVANE',
  subdomain: 'corvane',
  name: 'Notre-Dame-du-Bon-Secours-de-Corvane-sur-la-Rivière-aux-Saumons',
  colour: { background: '#e9f3ec', text: '#1f6b3a' },
  languages: ['fr', 'en'],
  province: 'QC',
  centre: { lat: 48.8296, lon: -64.4822 },
  reach: 0.12,
  zoom: { initial: 12, min: 9 },
  address: { number: '1250', street: 'route de la Pointe-aux-Saumons Ouest', postCode: 'G0C 2L0' },
  streets: ['route de la Pointe-aux-Saumons Ouest', 'rue de l’Église'],
  website: 'corvane.example',
  phone: '(418) 555-0125',
  channels: ['EMAIL', 'SMS', 'PUSH'],
  modules: ['CARD', 'NOTICE', 'PROFILE', 'RECEIPT', 'REQUEST_V2', 'RESSOURCE', 'COLLECTIONS', 'CALENDAR'],
  menu: ['home', 'card', 'news', 'requests', 'collections', 'events', 'resources', 'payments'],
  mobileMenu: {},
  areas: [text('Coast and islands', 'Littoral et îles')],
  noticeCategories: ['emergency', 'water'],
  notices: [],
  news: [],
  services: [],
  events: [],
  resources: [],
  configuration: {
    colour: 'f4f9f6',
    welcomePage: { cta: { interval: 8, slides: ['collection-calendar'] } },
  },
  features: {},
};
