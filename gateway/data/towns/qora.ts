import { outsideUrl } from '../../settings';
import { text } from '../../values/text';
import type { Town } from '../town';

/** A university: no taxes on its permits' page, and accounts of its own to link. */
export const qora: Town = {
  tag: 'QORA',
  subdomain: 'qora',
  name: 'Université de Tessaloup',
  colour: { background: '#ffffff', icon: '#7a1f3d', text: '#7a1f3d', name: '#7a1f3d', menu: '#7a1f3d' },
  languages: ['fr', 'en'],
  province: 'QC',
  centre: { lat: 48.4203, lon: -71.0521 },
  reach: 0.015,
  zoom: { initial: 16, min: 14 },
  address: { number: '555', street: 'boulevard de l’Université', postCode: 'G7H 2B1' },
  streets: ['boulevard de l’Université', 'allée des Sciences', 'rue du Rectorat'],
  website: 'www.qora.example',
  phone: '(418) 555-0190',
  channels: ['EMAIL', 'PUSH'],
  modules: ['NOTICE', 'PARKING', 'PERMIT', 'VEHICLE', 'PROFILE', 'RECEIPT', 'RESSOURCE'],
  menu: ['home', 'news', 'notices', 'parking', 'permits', 'vehicles', 'resources', 'payments'],
  areas: [],
  noticeCategories: ['emergency', 'roads', 'culture'],
  notices: [],
  news: [
    {
      title: text(
        'The new science pavilion opens its doors',
        'Le nouveau pavillon des sciences ouvre ses portes',
      ),
      story: text(
        '<p>Forty laboratories, a roof garden and a café open to all.</p>',
        '<p>Quarante laboratoires, un jardin sur le toit et un café ouvert à tous.</p>',
      ),
      daysAgo: 3,
      picture: 'campus',
      author: 'Service des communications',
    },
  ],
  services: ['sportsCentre', 'library'],
  events: [],
  resources: [
    {
      name: text('Student portal', 'Portail étudiant'),
      description: text('Timetable, grades and registration.', 'Horaire, notes et inscription.'),
      caption: text('Sign in', 'Se connecter'),
      icon: 'icon-people-man-graduate',
      link: `${outsideUrl}/embedded/portal?service=students`,
    },
  ],
  configuration: {
    welcomePage: { cta: { interval: 8, slides: ['parking'] } },
    profileOptions: { hiddenFields: ['SEX', 'BIRTHDATE'] },
  },
  features: { address: { avs: false } },
};
