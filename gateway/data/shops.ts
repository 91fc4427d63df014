import { idOf } from '../values/ids';
import { text, type Language, type Text } from '../values/text';
import { pictureUrl, type Picture, type Town } from './town';

interface Hours {
  from: string;
  to: string;
}

interface Shop {
  name: string;
  description: Text;
  category: string;
  picture?: Picture;
  /** How far it lies from the middle of the town, in degrees. */
  offset: [north: number, east: number];
  address: { number: string; street: string; unit?: string };
  phone: string;
  website?: string;
  /** Hours of each day, Sunday first; none for a shop that keeps them to itself. */
  week?: (Hours | undefined)[];
  promotion?: { icon: string; tag: Text; story: Text };
  likes: number;
  rank: number;
  onHomepage?: boolean;
}

const everyDay = (from: string, to: string, closed: number[] = []) =>
  Array.from({ length: 7 }, (_, day) => (closed.includes(day) ? undefined : { from, to }));

const lorimontShops: Shop[] = [
  {
    name: 'Boulangerie Le Moulin à Pain',
    description: text(
      'Sourdough from the mill’s own flour, and croissants until they are gone.',
      'Pains au levain de la farine du moulin, et croissants jusqu’au dernier.',
    ),
    category: 'BAKERY',
    picture: 'market',
    offset: [0.002, 0.001],
    address: { number: '18', street: 'place du Marché' },
    phone: '(418) 555-0151',
    website: 'https://moulinapain.example',
    week: everyDay('07:00', '18:00', [1]),
    promotion: {
      icon: '🥐',
      tag: text('Two for one on Fridays', 'Deux pour un le vendredi'),
      story: text(
        'Every second croissant is free on Fridays with your Lorimont card.',
        'Le vendredi, un croissant sur deux est offert avec la carte Lorimont.',
      ),
    },
    likes: 87,
    rank: 1,
    onHomepage: true,
  },
  {
    name: 'Bar La Dernière Marée',
    description: text(
      'Local beers and live music by the river.',
      'Bières d’ici et musique en direct au bord de la rivière.',
    ),
    category: 'BAR_AND_PUB',
    picture: 'river',
    offset: [-0.004, 0.006],
    address: { number: '5', street: 'boulevard de la Rivière' },
    phone: '(418) 555-0152',
    week: everyDay('16:00', '02:00'),
    likes: 142,
    rank: 1,
    onHomepage: true,
  },
  {
    name: 'Librairie Anne-Savard et fils, livres anciens et nouveautés',
    description: text('Three floors of books and a cat.', 'Trois étages de livres et un chat.'),
    category: 'CULTURE',
    picture: 'library',
    offset: [0.001, -0.003],
    address: { number: '77', street: 'rue Principale' },
    phone: '(418) 555-0153',
    website: 'https://anne-savard.example',
    week: everyDay('10:00', '17:30', [0]),
    promotion: {
      icon: '📚',
      tag: text('10% off with your citizen card', '10 % de rabais avec la carte citoyenne'),
      story: text('On all second-hand books.', 'Sur tous les livres d’occasion.'),
    },
    likes: 64,
    rank: 2,
    onHomepage: true,
  },
  {
    name: 'Café du Collège',
    description: text('Roasted on the spot.', 'Torréfié sur place.'),
    category: 'CAFE',
    picture: 'street',
    offset: [0.006, 0.002],
    address: { number: '3', street: 'rue du Collège' },
    phone: '(418) 555-0154',
    week: everyDay('06:30', '21:00'),
    likes: 51,
    rank: 2,
    onHomepage: true,
  },
  {
    name: 'Vélos Tremblay',
    description: text(
      'Repairs while you wait, rentals by the day.',
      'Réparation sur-le-champ, location à la journée.',
    ),
    category: 'SPORTS_AND_OUTDOORS',
    offset: [-0.008, -0.005],
    address: { number: '210', street: 'avenue des Érables' },
    phone: '(418) 555-0155',
    likes: 23,
    rank: 3,
    onHomepage: true,
  },
  {
    name: 'Fleuriste Sainte-Catherine',
    description: text('Bouquets from the growers around town.', 'Bouquets des producteurs des environs.'),
    category: 'SHOP',
    picture: 'park',
    offset: [0.012, -0.009],
    address: { number: '41', street: 'rue Sainte-Catherine', unit: '1' },
    phone: '(418) 555-0156',
    week: everyDay('09:00', '17:00', [0, 1]),
    likes: 0,
    rank: 3,
  },
  {
    name: 'Épicerie des Hauteurs',
    description: text('Groceries at any hour of the day.', 'L’épicerie à toute heure du jour.'),
    category: 'GROCERY',
    offset: [0.028, 0.016],
    address: { number: '1', street: 'chemin du Moulin' },
    phone: '(418) 555-0157',
    week: everyDay('00:00', '23:59'),
    likes: 9,
    rank: 4,
  },
];

const shopsByTown: Record<string, Shop[] | undefined> = { LORIMONT: lorimontShops };

export const shopId = (town: Town, index: number) => idOf(`${town.tag} shop ${index}`);

const days = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

export const shopsOf = (town: Town, language: Language) =>
  (shopsByTown[town.tag] ?? []).map((shop, index) => ({
    position: { lat: town.centre.lat + shop.offset[0], lon: town.centre.lon + shop.offset[1] },
    onHomepage: shop.onHomepage ?? false,
    record: {
      _id: shopId(town, index),
      vendorId: idOf(`${town.tag} vendor ${index}`),
      name: shop.name,
      description: shop.description[language],
      pictures: shop.picture ? [pictureUrl(shop.picture, shop.name)] : [],
      promotions: shop.promotion
        ? [
            {
              icon: shop.promotion.icon,
              tagDescription: shop.promotion.tag[language],
              fullDescription: shop.promotion.story[language],
            },
          ]
        : [],
      schedules: {
        displaySchedules: !!shop.week,
        schedules: [
          {
            type: 'DEFAULT',
            schedule: Object.fromEntries((shop.week ?? []).map((hours, day) => [days[day], hours ?? {}])),
          },
        ],
      },
      contact: { phone: shop.phone, email: `bonjour@${idOf(shop.name).slice(0, 6)}.example` },
      website: shop.website,
      address: { ...shop.address, city: town.name, province: town.province, postCode: town.address.postCode },
      shopCategory: [shop.category],
      likes: shop.likes,
      order: shop.rank,
    },
  }));
