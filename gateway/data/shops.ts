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
  address?: { number: string; street: string; unit?: string };
  phone?: string;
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
    week: everyDay('00:00', '23:59'),
    likes: 9,
    rank: 4,
  },
];

/** The many small ones fill the list and its pages. */
const small = (
  name: string,
  category: string,
  en: string,
  fr: string,
  offset: Shop['offset'],
  address: string,
  likes: number,
  rest: Partial<Shop> = {},
): Shop => {
  const [number = '', ...street] = address.split(' ');
  return {
    name,
    category,
    description: text(en, fr),
    offset,
    address: { number, street: street.join(' ') },
    phone: `(418) 555-02${number.padStart(2, '0').slice(-2)}`,
    week: everyDay('09:30', '17:30', [0]),
    likes,
    rank: 5,
    ...rest,
  };
};

const smallShops: Shop[] = [
  small(
    'Atelier Bois Rond',
    'ARTS_AND_CRAFTS',
    'Bowls, spoons and toys turned by hand.',
    'Bols, cuillères et jouets tournés à la main.',
    [0.003, 0.004],
    '14 rue de la Fabrique',
    12,
    { picture: 'works' },
  ),
  small(
    'Bijouterie Clair de Lune',
    'SHOP',
    'Jewellery repaired and made to order.',
    'Réparation et création de bijoux sur mesure.',
    [0.001, 0.002],
    '32 rue Principale',
    8,
  ),
  small(
    'Boucherie Lafleur',
    'GROCERY',
    'Meat from farms within an hour’s drive.',
    'Des viandes de fermes à moins d’une heure de route.',
    [-0.002, 0.001],
    '9 place du Marché',
    45,
    { picture: 'market' },
  ),
  small(
    'Brasserie des Brumes',
    'BAR_AND_PUB',
    'Twelve beers on tap, four of them brewed here.',
    'Douze bières en fût, dont quatre brassées ici.',
    [-0.005, 0.003],
    '61 quai des Brumes',
    98,
    { picture: 'harbour', week: everyDay('15:00', '23:30', [1]) },
  ),
  small(
    'Chez Mamie Rose',
    'RESTAURANT',
    'Home cooking, and soup every day.',
    'Cuisine maison, et une soupe chaque jour.',
    [0.004, -0.001],
    '25 rue Principale',
    76,
    {
      week: everyDay('11:00', '20:00', [1]),
      promotion: {
        icon: '🍲',
        tag: text('Children eat free on Sundays', 'Gratuit pour les enfants le dimanche'),
        story: text('One child for each adult.', 'Un enfant par adulte.'),
      },
    },
  ),
  small(
    'Cinéma L’Étoile',
    'CULTURE',
    'Two screens, and films in their own language.',
    'Deux salles, et des films en version originale.',
    [0.005, 0.005],
    '80 avenue des Érables',
    120,
    { picture: 'winter', week: everyDay('17:00', '23:00') },
  ),
  small(
    'Clinique vétérinaire du Moulin',
    'HEALTH',
    'For cats, dogs and the occasional rabbit.',
    'Pour les chats, les chiens et quelques lapins.',
    [0.011, 0.003],
    '7 chemin du Moulin',
    31,
  ),
  small(
    'Coiffure Mèche Rebelle',
    'BEAUTY',
    'Cuts without an appointment.',
    'Coupes sans rendez-vous.',
    [0.002, -0.002],
    '44 rue Principale',
    19,
  ),
  small(
    'Cordonnerie Bélanger',
    'SHOP',
    'Shoes, bags and belts mended.',
    'Réparation de chaussures, de sacs et de ceintures.',
    [-0.001, -0.003],
    '12 rue du Collège',
    15,
  ),
  small(
    'Crèmerie du Quai',
    'CAFE',
    'Ice cream from the first thaw to the first frost.',
    'Des glaces, du premier dégel au premier gel.',
    [-0.006, 0.007],
    '2 quai des Brumes',
    133,
    { picture: 'river', week: everyDay('12:00', '22:00') },
  ),
  small(
    'École de musique Allegro',
    'CULTURE',
    'Piano, guitar and voice, at any age.',
    'Piano, guitare et chant, à tout âge.',
    [0.009, -0.004],
    '36 avenue des Érables',
    27,
  ),
  small(
    'Fromagerie du Bord-de-l’Eau',
    'GROCERY',
    'Thirty cheeses, all from the province.',
    'Trente fromages, tous du Québec.',
    [-0.009, 0.009],
    '51 boulevard de la Rivière',
    64,
  ),
  small(
    'Garage Simard et filles',
    'SERVICES',
    'Tires, brakes and honest advice.',
    'Pneus, freins et conseils honnêtes.',
    [0.019, 0.011],
    '300 boulevard de la Rivière',
    22,
  ),
  small(
    'La Papeterie',
    'SHOP',
    'Paper, pens and everything for school.',
    'Papier, stylos et tout pour l’école.',
    [0.0005, 0.001],
    '20 rue Principale',
    11,
  ),
  small(
    'Microtorréfaction Grain Noir',
    'CAFE',
    'Beans roasted every Tuesday.',
    'Grains torréfiés tous les mardis.',
    [0.007, 0.006],
    '90 rue de la Fabrique',
    58,
  ),
  small(
    'Pharmacie Nguyen',
    'HEALTH',
    'Open late, seven days a week.',
    'Ouverte tard, sept jours sur sept.',
    [-0.003, -0.002],
    '55 rue Principale',
    40,
    { week: everyDay('08:00', '22:00') },
  ),
  small(
    'Pizzeria Vesuvio',
    'RESTAURANT',
    'Wood-fired, also to take away.',
    'Au feu de bois, aussi pour emporter.',
    [0.003, -0.006],
    '66 avenue des Érables',
    87,
    { picture: 'street', week: everyDay('16:00', '22:00', [1]) },
  ),
  small(
    'Quincaillerie Roy',
    'SHOP',
    'Screws by the piece since 1954.',
    'Des vis à l’unité depuis 1954.',
    [0.013, 0.001],
    '15 rue de la Fabrique',
    34,
  ),
  small(
    'Yoga sous les Érables',
    'SPORTS_AND_OUTDOORS',
    'Classes in the park when the weather allows.',
    'Des cours au parc quand le temps le permet.',
    [0.015, -0.012],
    '118 avenue des Érables',
    29,
    { picture: 'park', address: undefined, week: undefined },
  ),
  small(
    'Zone Jeux',
    'SHOP',
    'Board games to buy, borrow or play on the spot.',
    'Des jeux de société à acheter, à emprunter ou à essayer sur place.',
    [-0.002, 0.005],
    '73 rue Principale',
    49,
  ),
];

const shopsByTown: Record<string, Shop[] | undefined> = { LORIMONT: [...lorimontShops, ...smallShops] };

const shopId = (town: Town, index: number) => idOf(`${town.tag} shop ${index}`);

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
      pictures: shop.picture && [pictureUrl(shop.picture, shop.name)],
      promotions: shop.promotion && [
        {
          icon: shop.promotion.icon,
          tagDescription: shop.promotion.tag[language],
          fullDescription: shop.promotion.story[language],
        },
      ],
      schedules: shop.week && {
        displaySchedules: true,
        schedules: [
          {
            type: 'DEFAULT',
            // A day on which it is closed is left out.
            schedule: Object.fromEntries(
              shop.week.flatMap((hours, day) => (hours ? [[days[day], hours]] : [])),
            ),
          },
        ],
      },
      contact: {
        phone: shop.phone,
        email: shop.website && `bonjour@${new URL(shop.website).hostname}`,
      },
      website: shop.website,
      address: shop.address && {
        ...shop.address,
        city: town.name,
        province: town.province,
        postCode: town.address.postCode,
      },
      shopCategory: [shop.category],
      likes: shop.likes,
      order: shop.rank,
    },
  }));
