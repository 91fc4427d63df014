import { text } from '../../values/text';
import type { Town } from '../town';

/** Not open to the public yet: reached by its own host only. */
export const valPerdu: Town = {
  tag: 'VALPERDU',
  subdomain: 'val-perdu',
  name: 'Val-Perdu',
  hidden: true,
  languages: ['fr', 'en'],
  province: 'QC',
  centre: { lat: 46.1185, lon: -74.5962 },
  reach: 0.04,
  zoom: { initial: 13, min: 11 },
  address: { number: '3', street: 'rue du Vallon', postCode: 'J8E 1B1' },
  streets: ['rue du Vallon', 'chemin du Sommet'],
  website: 'val-perdu.example',
  phone: '(819) 555-0133',
  channels: ['EMAIL'],
  modules: ['NOTICE', 'PROFILE'],
  menu: ['home', 'news'],
  areas: [text('Valley', 'Vallée')],
  noticeCategories: ['emergency'],
  notices: [],
  news: [],
  services: [],
  events: [],
  resources: [],
  configuration: {},
  features: {},
};
