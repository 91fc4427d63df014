import { outsideUrl } from '../settings';
import { idOf } from '../values/ids';
import { omit } from '../values/omit';
import { text, type Language, type Text } from '../values/text';
import { nearestAddresses } from './addresses';
import { personId } from './people';
import type { Town } from './town';
import { towns } from './towns';

interface Category {
  name: Text;
  description?: Text;
  icon?: string;
  color?: string;
  /** Days until a request should be completed. */
  days?: number;
  subjects: { name: Text; days?: number }[];
  /** How the town's own system takes up such a request: not at all, with a number that comes later, or at once. */
  numbering: 'none' | 'later' | 'atOnce';
  complaints: Text[];
}

const categories: Category[] = [
  {
    name: text('Roads and sidewalks', 'Rues et trottoirs'),
    description: text(
      'Potholes, cracks, damaged sidewalks and curbs',
      'Nids-de-poule, fissures, trottoirs et bordures endommagés',
    ),
    icon: 'icon-pot-hole',
    color: '#d9480f',
    days: 10,
    subjects: [
      { name: text('Pothole', 'Nid-de-poule'), days: 3 },
      { name: text('Damaged sidewalk', 'Trottoir endommagé') },
      { name: text('Missing or damaged sign', 'Panneau manquant ou endommagé'), days: 5 },
    ],
    numbering: 'none',
    complaints: [
      text(
        'A deep pothole in the right lane. Cyclists swerve around it into the traffic.',
        'Un nid-de-poule profond dans la voie de droite. Les cyclistes le contournent en pleine circulation.',
      ),
      text(
        'Two slabs of the sidewalk have lifted; a stroller cannot pass.',
        'Deux dalles du trottoir se sont soulevées : une poussette ne passe plus.',
      ),
    ],
  },
  {
    name: text('Street lighting', 'Éclairage public'),
    description: text('Lamps that stay dark or never go out', 'Lampadaires éteints ou toujours allumés'),
    icon: 'icon-street-lamp',
    color: '#8a6d00',
    subjects: [
      { name: text('Lamp out', 'Lampadaire éteint'), days: 7 },
      { name: text('Lamp lit in daytime', 'Lampadaire allumé le jour') },
    ],
    numbering: 'later',
    complaints: [
      text(
        'The lamp in front of the daycare has been out for a week.',
        'Le lampadaire devant la garderie est éteint depuis une semaine.',
      ),
    ],
  },
  {
    name: text('Graffiti and cleanliness', 'Graffitis et propreté'),
    icon: 'icon-graffiti',
    color: '#7b2cbf',
    days: 5,
    subjects: [],
    numbering: 'atOnce',
    complaints: [
      text(
        'The bin at the bus stop overflows, and the wind carries everything into the park.',
        'La poubelle de l’arrêt d’autobus déborde et le vent emporte tout dans le parc.',
      ),
    ],
  },
  {
    name: text('Trees and parks', 'Arbres et parcs'),
    description: text('Fallen branches, pruning, play equipment', 'Branches tombées, élagage, jeux'),
    icon: 'icon-tree',
    color: '#2b8a3e',
    subjects: [
      { name: text('Fallen branch', 'Branche tombée'), days: 2 },
      { name: text('Pruning', 'Élagage'), days: 30 },
    ],
    numbering: 'none',
    complaints: [
      text(
        'A large branch hangs over the swings. It moves when the wind blows.',
        'Une grosse branche pend au-dessus des balançoires. Elle bouge au vent.',
      ),
    ],
  },
  {
    name: text('Water and sewers', 'Eau et égouts'),
    icon: 'icon-water-in-service',
    color: '#1971c2',
    days: 1,
    subjects: [],
    numbering: 'none',
    complaints: [
      text(
        'Water has been running out of the hydrant since morning.',
        'La borne-fontaine coule depuis ce matin.',
      ),
    ],
  },
  {
    // As a town leaves it that has only just named it.
    name: text('Other', 'Autre'),
    subjects: [],
    numbering: 'none',
    complaints: [
      text(
        'The clock of the town hall is ten minutes late.',
        'L’horloge de l’hôtel de ville retarde de dix minutes.',
      ),
    ],
  },
];

const categoryId = ({ name }: Category) => idOf(`citizen request category ${name.en}`);
const subjectId = (name: Text) => idOf(`citizen request subject ${name.en}`);

export const requestCategoriesOf = (language: Language, search = '') =>
  categories
    .map((category, order) => ({
      _id: categoryId(category),
      name: category.name[language],
      description: category.description?.[language],
      icon: category.icon,
      color: category.color,
      order,
      slaInDays: category.days ?? null,
      subCategories: category.subjects.map(({ name, days }) => ({
        _id: subjectId(name),
        name: name[language],
        slaInDays: days ?? null,
      })),
    }))
    .filter(({ name }) => name.toLowerCase().includes(search.trim().toLowerCase()));

const base = {
  notStarted: '67c7271dece67b495c8efcc1',
  inProgress: '67c7271dece67b495c8efcc2',
  pending: '67c7271dece67b495c8efcc3',
  completed: '67c7271dece67b495c8efcc4',
};

/** The four states of the platform, and one that a town made for itself. */
const states = [
  { _id: base.notStarted, type: null, name: text('Received', 'Reçue'), color: '#6c757d' },
  { _id: base.inProgress, type: null, name: text('In progress', 'En cours'), color: '#1971c2' },
  { _id: base.pending, type: null, name: text('On hold', 'En attente'), color: '#b35c00' },
  { _id: base.completed, type: null, name: text('Completed', 'Terminée'), color: '#2b8a3e' },
  {
    _id: idOf('citizen request state inspection'),
    type: base.inProgress,
    name: text('Inspection planned', 'Inspection prévue'),
    color: '#7b2cbf',
  },
];

export const requestStatesOf = (language: Language) =>
  states.map((state) => ({ ...state, name: state.name[language] }));

/** A request as the platform keeps it; names come in the reader's language. */
export interface StoredCitizenRequest {
  _id: string;
  town: string;
  requestId: number;
  externalId?: string | null;
  user: string;
  isPrivate?: boolean;
  description: string;
  category: string;
  subCategory?: string;
  state?: string;
  location: unknown;
  files: string[];
  attachments?: { name?: string; type?: string; url: string }[];
  history?: { message: Text; date: string }[];
  createdAt: string;
  resolvedAt?: string | null;
}

export function describeCitizenRequest(request: StoredCitizenRequest, language: Language) {
  const category = requestCategoriesOf(language).find(({ _id }) => _id === request.category);
  return {
    ...omit(request, 'town'),
    category: category && omit(category, 'subCategories'),
    subCategory: category?.subCategories.find(({ _id }) => _id === request.subCategory),
    state: requestStatesOf(language).find(({ _id }) => _id === request.state),
    history: request.history?.map(({ message, date }) => ({ message: message[language], date })),
  };
}

export const received = text('Request received', 'Requête reçue');

export function externalIdFor(category: string, number: number): Pick<StoredCitizenRequest, 'externalId'> {
  const numbering = categories.find((entry) => categoryId(entry) === category)?.numbering;
  if (numbering === 'later') return { externalId: null };
  return numbering === 'atOnce' ? { externalId: `TP-${number}` } : {};
}

const hour = 3600 * 1000;

function seedFor(town: Town, count: number): StoredCitizenRequest[] {
  const people = ['camille.gagnon', 'marc.tremblay', 'denise.roy'].map((name) =>
    personId(`${name}@example.com`),
  );
  return Array.from({ length: count }, (_, index) => {
    const category = categories[index % categories.length] as Category;
    const subject = category.subjects[index % (category.subjects.length || 1)];
    const state = states[(index * 3 + 1) % states.length] as (typeof states)[number];
    const created = Date.now() - (index + 1) * (count > 100 ? 7 : 31) * hour;
    const resolved = new Date(Math.min(created + 60 * hour, Date.now())).toISOString();
    const isCompleted = state._id === base.completed;
    // Taken over from an older system, which knew neither states nor categories.
    const isOld = index === count - 1;
    // Spread evenly over the town, never twice in the same place.
    const distance = Math.sqrt((index + 0.5) / count) * town.reach * 0.7;
    const lat = town.centre.lat + Math.sin(index * 2.4) * distance;
    const lon = town.centre.lon + Math.cos(index * 2.4) * distance;
    const address = count > 100 ? undefined : nearestAddresses(lat, lon)[0];
    const number = 1400 + count - index;
    const complaint = category.complaints[index % category.complaints.length] as Text;
    return {
      _id: idOf(`${town.tag} citizen request ${index}`),
      town: town.tag,
      requestId: number,
      ...externalIdFor(categoryId(category), number),
      user: people[index % people.length] as string,
      ...(index % 5 < 3 && { isPrivate: index % 5 === 2 }),
      description: complaint[town.languages[0] ?? 'en'],
      category: isOld ? '' : categoryId(category),
      subCategory: subject && subjectId(subject.name),
      state: isOld ? undefined : state._id,
      location:
        index % 11 === 10
          ? null
          : {
              type: 'address',
              geometry: { type: 'Point', coordinates: [lon, lat] },
              address: {
                formattedAddress: `${town.name} ${town.province}`,
                number: address?.number ?? '',
                street: address?.street ?? '',
                streetName: address?.street ?? '',
                city: town.name,
                province: town.province,
                postCode: address?.postCode ?? '',
                country: 'Canada',
              },
            },
      files: index % 3 === 0 ? [`${outsideUrl}/images/prod/scenes/street.svg?v=${index}`] : [],
      attachments:
        index % 4 === 0
          ? [
              {
                name: 'Plan.svg',
                type: 'image/svg+xml',
                url: `${outsideUrl}/images/prod/scenes/works.svg?v=plan`,
              },
            ]
          : undefined,
      history: isOld
        ? undefined
        : [
            { message: received, date: new Date(created).toISOString() },
            ...(isCompleted
              ? [
                  {
                    message: text('Work completed', 'Travaux terminés'),
                    date: resolved,
                  },
                ]
              : []),
          ],
      createdAt: new Date(created).toISOString(),
      resolvedAt: isCompleted ? resolved : index % 2 ? null : undefined,
    };
  });
}

/** Tessaloup is the town with a thousand of them; a town that publishes nothing has none. */
const counts: Record<string, number> = { TESSALOUP: 1000, CORVANE: 0 };

export const seedCitizenRequests = () =>
  towns
    .filter(({ modules }) => modules.includes('REQUEST_V2'))
    .flatMap((town) => seedFor(town, counts[town.tag] ?? 24));
