import { text, type Text } from '../values/text';
import type { Picture } from './town';

export interface Cause {
  key: string;
  name: Text;
  description: Text;
  picture?: Picture;
}

interface TicketType {
  key: string;
  /** What the shop's page calls it; some shops name the client's own texts. */
  name: Text | string;
  /** What carts and receipts call it. */
  item: Text;
  price: number;
  /** Days of the week on which it is sold, Sunday first; every day without them. */
  days?: number[];
}

export interface TicketShop {
  key: string;
  name: string;
  description: Text;
  picture?: Picture;
  types: TicketType[];
}

const causes: Cause[] = [
  {
    key: 'food-bank',
    name: text('Lorimont food bank', 'Banque alimentaire de Lorimont'),
    description: text(
      'Every week, 240 families fill a basket here. Ten dollars put fresh vegetables on the table of one of them, and what is left over goes to the school breakfasts.',
      'Chaque semaine, 240 familles y remplissent un panier. Dix dollars mettent des légumes frais sur la table de l’une d’elles, et le reste va aux déjeuners des écoles.',
    ),
    picture: 'market',
  },
  {
    key: 'river',
    name: text('Friends of the river', 'Les Amis de la rivière'),
    description: text(
      'They clean the banks and plant willows.',
      'Ils nettoient les berges et plantent des saules.',
    ),
    picture: 'river',
  },
  {
    key: 'library',
    name: text('Books for all', 'Des livres pour tous'),
    description: text('New books for the children’s corner.', 'De nouveaux livres pour le coin des enfants.'),
    picture: 'library',
  },
  {
    key: 'animals',
    name: text('Shelter for lost animals', 'Refuge des animaux perdus'),
    description: text(
      'Food and care until a home is found.',
      'Des repas et des soins en attendant un foyer.',
    ),
  },
];

const weekend = [0, 6];
const notMondays = [0, 2, 3, 4, 5, 6];

const ticketShops: TicketShop[] = [
  {
    key: 'museum',
    name: 'Musée de la Drave',
    description: text('Two centuries of life on the river.', 'Deux siècles de vie sur la rivière.'),
    picture: 'campus',
    types: [
      {
        key: 'adult',
        name: 'pages.tickets.details.adult',
        item: text('Museum admission, adult', 'Entrée au musée, adulte'),
        price: 12.5,
        days: notMondays,
      },
      {
        key: 'child',
        name: 'pages.tickets.details.children',
        item: text('Museum admission, child', 'Entrée au musée, enfant'),
        price: 6,
        days: notMondays,
      },
      {
        key: 'family',
        name: text('Family Sunday', 'Dimanche en famille'),
        item: text('Museum admission, family', 'Entrée au musée, famille'),
        price: 25,
        days: [0],
      },
    ],
  },
  {
    key: 'cruise',
    name: 'Croisières des Brumes',
    description: text('One hour on the water.', 'Une heure sur l’eau.'),
    picture: 'harbour',
    types: [
      {
        key: 'cruise',
        name: text('River cruise', 'Croisière sur la rivière'),
        item: text('Cruise by day', 'Croisière de jour'),
        price: 34.99,
      },
      {
        key: 'sunset',
        name: text('Sunset cruise', 'Croisière au coucher du soleil'),
        item: text('Cruise by night', 'Croisière de nuit'),
        price: 49.95,
        days: weekend,
      },
    ],
  },
  {
    key: 'gallery',
    name: 'Galerie du Collège',
    description: text('Works by the students of the year.', 'Les œuvres des élèves de l’année.'),
    types: [
      {
        key: 'entry',
        name: 'pages.tickets.details.gallery',
        item: text('Gallery admission', 'Entrée à la galerie'),
        price: 5,
        days: weekend,
      },
    ],
  },
];

export const marketOf = (tag: string) =>
  tag === 'LORIMONT' ? { causes, ticketShops } : { causes: [], ticketShops: [] };
