import { outsideUrl } from '../../settings';
import { text } from '../../values/text';
import type { Town } from '../town';

/** Has sent no logo and chosen no colours, and takes its requests on a portal of its own. */
export const ostravel: Town = {
  tag: 'OSTRAVEL',
  subdomain: 'ostravel',
  name: 'Ostravel',
  hasLogo: false,
  languages: ['en', 'fr'],
  province: 'QC',
  centre: { lat: 45.5088, lon: -73.5878 },
  reach: 0.025,
  address: { number: '8', street: 'avenue Bloomfield', postCode: 'H2V 3R5' },
  streets: ['avenue Bloomfield', 'avenue Laurier Ouest', 'chemin de la Côte'],
  website: 'ostravel.example',
  phone: '(514) 555-0111',
  entryRoute: '/news',
  channels: ['EMAIL'],
  modules: ['NOTICE', 'PROFILE', 'RECEIPT', 'REQUEST'],
  menu: ['home', 'news', 'classicRequests', 'cityCalendar', 'payments'],
  areas: [],
  noticeCategories: ['emergency', 'culture'],
  notices: [],
  news: [
    {
      title: text('Free concerts every Thursday', 'Concerts gratuits tous les jeudis'),
      story: text('<p>At the bandstand, 19:00.</p>', '<p>Au kiosque à musique, 19 h.</p>'),
      daysAgo: 2,
    },
  ],
  services: [],
  events: [],
  resources: [],
  configuration: {},
  features: { requests: { pgRequetesIframe: { active: true, url: `${outsideUrl}/embedded/en/requests` } } },
};
