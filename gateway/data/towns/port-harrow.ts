import { text } from '../../values/text';
import type { Town } from '../town';

/** English only, and taxed as Ontario is. */
export const portHarrow: Town = {
  tag: 'PORTHARROW',
  subdomain: 'port-harrow',
  name: 'Port Harrow',
  colour: { background: '#ffffff', icon: '#005f73', text: '#005f73', name: '#003845', menu: '#005f73' },
  languages: ['en'],
  province: 'ON',
  centre: { lat: 44.2312, lon: -76.486 },
  reach: 0.05,
  zoom: { initial: 14, min: 11 },
  address: { number: '216', street: 'Ontario Street', postCode: 'K7L 2Z3' },
  streets: ['Ontario Street', 'Harbour Road', 'Queen Street', 'Mill Lane'],
  website: 'https://www.portharrow.example',
  phone: '(613) 555-0108',
  channels: ['EMAIL', 'SMS', 'PUSH'],
  modules: [
    'CARD',
    'NOTICE',
    'PROFILE',
    'RECEIPT',
    'REQUEST_V2',
    'SERVICE_STATE',
    'SUBSCRIPTION',
    'RESSOURCE',
  ],
  menu: ['home', 'card', 'news', 'requests', 'services', 'subscriptions', 'resources', 'payments'],
  areas: [text('Downtown', 'Centre-ville'), text('Eastside', 'Secteur Est')],
  noticeCategories: ['emergency', 'roads', 'culture'],
  notices: [
    {
      category: 'roads',
      title: text('Harbour Road reduced to one lane', 'Harbour Road réduit à une voie'),
      description: text(
        '<p>Until the seawall repair is finished.</p>',
        '<p>Jusqu’à la fin de la réparation du mur.</p>',
      ),
      daysAgo: 2,
    },
  ],
  news: [
    {
      title: text('Ferry returns to a full schedule', 'Le traversier reprend son horaire complet'),
      story: text(
        '<p>Eighteen crossings a day, starting Monday.</p>',
        '<p>Dix-huit traversées par jour dès lundi.</p>',
      ),
      daysAgo: 1,
      picture: 'harbour',
      author: 'Town of Port Harrow',
    },
  ],
  services: ['pool', 'library', 'townHall'],
  events: [],
  resources: [],
  configuration: {},
  features: {},
};
