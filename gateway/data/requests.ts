import { omit } from '../values/omit';
import { idOf } from '../values/ids';
import { text, type Language, type Text } from '../values/text';
import type { Address } from './person';
import { pictureUrl, type Town } from './town';
import { towns } from './towns';

interface Category {
  name: Text;
  icon: string;
  subjects: Text[];
}

const categories: Category[] = [
  {
    name: text('Roads and sidewalks', 'Rues et trottoirs'),
    icon: 'icon-pot-hole',
    subjects: [
      text('Pothole', 'Nid-de-poule'),
      text('Damaged sidewalk', 'Trottoir endommagé'),
      text('Missing sign', 'Panneau manquant'),
    ],
  },
  {
    name: text('Street lighting', 'Éclairage public'),
    icon: 'icon-street-lamp',
    subjects: [
      text('Lamp out', 'Lampadaire éteint'),
      text('Lamp lit in daytime', 'Lampadaire allumé le jour'),
    ],
  },
  {
    name: text('Cleanliness', 'Propreté'),
    icon: 'icon-graffiti',
    subjects: [text('Graffiti', 'Graffiti'), text('Overflowing bin', 'Poubelle débordante')],
  },
  {
    name: text('Trees', 'Arbres'),
    icon: 'icon-tree',
    subjects: [text('Fallen branch', 'Branche tombée'), text('Request to prune', 'Demande d’élagage')],
  },
];

const subjectId = (subject: Text) => idOf(`request subject ${subject.en}`);
const categoryId = (category: Category) => idOf(`request category ${category.name.en}`);

export const requestCategoriesOf = (language: Language) =>
  categories.map((category) => ({
    id: categoryId(category),
    name: category.name[language],
    icon: category.icon,
    subjects: category.subjects.map((subject) => ({
      _id: subjectId(subject),
      id: subjectId(subject),
      name: subject[language],
    })),
  }));

/** A classic request as the platform keeps it; the names come in the reader's language. */
export interface StoredRequest {
  _id: string;
  town: string;
  owner?: string;
  requestNum: string;
  /** The number in the town's own system, once that has taken the request over. */
  external_id?: string;
  category: string;
  subject: string;
  description: string;
  status: string;
  isPublic: boolean;
  updated_at: string;
  address?: Address;
  /** Longitude first, then latitude. */
  coordinates?: number[];
  linkedPieces: string[];
}

export function describeRequest(request: StoredRequest, language: Language) {
  const category = requestCategoriesOf(language).find(({ id }) => id === request.category);
  const subject = category?.subjects.find(({ id }) => id === request.subject);
  const { coordinates } = request;
  return {
    ...omit(request, 'town', 'owner', 'coordinates'),
    category: { name: category?.name, icon: category?.icon },
    subject: { name: subject?.name },
    localisation: coordinates && { coordinates },
  };
}

const statuses = [
  'WAITING',
  'PROCESSING',
  'COMPLETED',
  'RECEIVED',
  'CANCELED',
  'FAILED_TO_SEND',
  'SUSPENDED',
  'CLOSED',
  'SENT',
];

function seedFor(town: Town, owner: string): StoredRequest[] {
  return Array.from({ length: 20 }, (_, index) => {
    const category = categories[index % categories.length] as Category;
    const subject = category.subjects[index % category.subjects.length] as Text;
    const street = town.streets[index % town.streets.length];
    const latitude = town.centre.lat + Math.sin(index) * town.reach * 0.6;
    const longitude = town.centre.lon + Math.cos(index) * town.reach * 0.8;
    return {
      _id: idOf(`${town.tag} request ${index}`),
      town: town.tag,
      owner: index % 3 === 2 ? undefined : owner,
      requestNum: `${town.tag.slice(0, 3)}-${1200 + index}`,
      external_id: index % 4 === 1 ? undefined : `${24000 + index}`,
      category: categoryId(category),
      subject: subjectId(subject),
      description: `${subject.fr} : ${street}`,
      status: statuses[index % statuses.length] as string,
      isPublic: index % 2 === 0 || index % 3 === 2,
      updated_at: new Date(Date.now() - index * 50 * 3600 * 1000).toISOString(),
      address: {
        number: String(20 + index * 13),
        street,
        streetName: street,
        city: town.name,
        province: town.province,
        postCode: town.address.postCode,
        // Some places were only pointed at on a map, and one is not known at all.
        ...(index % 3 === 0 && index !== 6 && { latitude, longitude }),
      },
      coordinates: index === 6 ? undefined : [longitude, latitude],
      linkedPieces:
        index % 4 === 0 ? [pictureUrl('works', `${index}`), pictureUrl('street', `${index}`)] : [],
    };
  });
}

export const seedRequests = (owner: string) =>
  towns.filter(({ modules }) => modules.includes('REQUEST')).flatMap((town) => seedFor(town, owner));
