import { text, type Language, type Text } from '../values/text';
import { pictureUrl, type Picture, type ServiceKey, type Town } from './town';

interface Hours {
  from: string;
  to: string;
}

type Week = (Hours[] | null)[];

interface Service {
  name: Text;
  description: Text;
  category: { name: Text; icon: string };
  picture?: Picture;
  /** Has neither a place nor hours, nor a page that tells more. */
  isEverywhere?: boolean;
  /** Hours of each day, Monday first; none at all on a day that does not count. */
  week: Week;
  starred?: boolean;
  /** A temporary change, with the hours that it leaves. */
  override?: { status: Text; color: string; reason: Text; week: Week };
}

const days = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

const dayNames: Record<Language, string[]> = {
  en: ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'],
  fr: ['lundi', 'mardi', 'mercredi', 'jeudi', 'vendredi', 'samedi', 'dimanche'],
};

const open = text('Open', 'Ouvert');
const closed = text('Closed', 'Fermé');

const hours = (from: string, to: string): Hours[] => [{ from, to }];
const weekdays = (ranges: Hours[], saturday: Hours[] | null = [], sunday: Hours[] | null = []): Week => [
  ...Array.from({ length: 5 }, () => ranges),
  saturday,
  sunday,
];

const leisure = { name: text('Leisure', 'Loisirs'), icon: 'icon-activities' };
const administration = { name: text('Administration', 'Administration'), icon: 'icon-town-hall' };

const services: Record<ServiceKey, Service> = {
  pool: {
    name: text('Aquatic centre', 'Centre aquatique'),
    description: text(
      '<p>Two pools and a slide. Bathing caps are required.</p>',
      '<p>Deux bassins et une glissade. Le bonnet est obligatoire.</p>',
    ),
    category: { name: text('Pools', 'Piscines'), icon: 'icon-pool' },
    picture: 'pool',
    starred: true,
    week: weekdays(hours('06:30', '21:30'), hours('09:00', '20:00'), hours('09:00', '18:00')),
    override: {
      status: text('Reduced hours', 'Horaire réduit'),
      color: '#9a5b00',
      reason: text('Filters are being replaced this week.', 'Les filtres sont remplacés cette semaine.'),
      week: weekdays(hours('12:00', '20:00'), hours('12:00', '17:00')),
    },
  },
  library: {
    name: text('Library', 'Bibliothèque'),
    description: text(
      '<p>Books, games and a quiet room with a view.</p>',
      '<p>Des livres, des jeux et une salle tranquille avec vue.</p>',
    ),
    category: { name: text('Culture', 'Culture'), icon: 'icon-biblio' },
    picture: 'library',
    starred: true,
    week: [
      [],
      ...Array.from({ length: 4 }, () => [
        { from: '10:00', to: '12:00' },
        { from: '13:00', to: '20:30' },
      ]),
      hours('10:00', '17:00'),
      hours('10:00', '17:00'),
    ],
  },
  rink: {
    name: text('Ice rink', 'Patinoire'),
    description: text('<p>Free skating every evening.</p>', '<p>Patinage libre tous les soirs.</p>'),
    category: { name: text('Skating', 'Patinage'), icon: 'icon-ice-rink' },
    picture: 'winter',
    starred: true,
    week: weekdays(hours('16:00', '22:00'), hours('10:00', '22:00'), hours('10:00', '22:00')),
  },
  townHall: {
    name: text('Town hall', 'Hôtel de ville'),
    description: text(
      '<p>Permits, taxes and civil marriages.</p>',
      '<p>Permis, taxes et mariages civils.</p>',
    ),
    category: administration,
    picture: 'street',
    week: weekdays(hours('08:30', '16:30'), null, null),
  },
  ecocentre: {
    name: text('Ecocentre', 'Écocentre'),
    description: text(
      '<p>Bring wood, metal, paint and electronics.</p>',
      '<p>Apportez bois, métal, peinture et appareils électroniques.</p>',
    ),
    category: { name: text('Environment', 'Environnement'), icon: 'icon-recycling' },
    starred: true,
    week: [
      [],
      [],
      hours('09:00', '17:00'),
      hours('09:00', '17:00'),
      hours('09:00', '17:00'),
      hours('08:00', '16:00'),
      [],
    ],
  },
  parkingBan: {
    name: text('Overnight street parking', 'Stationnement de nuit'),
    description: text('<p>Decided every day at 17:00.</p>', '<p>Décidé chaque jour à 17 h.</p>'),
    category: { name: text('Snow removal', 'Déneigement'), icon: 'icon-no-parking' },
    picture: 'winter',
    isEverywhere: true,
    starred: true,
    week: weekdays(hours('00:00', '23:59'), hours('00:00', '23:59'), hours('00:00', '23:59')),
    override: {
      status: text('<b>Forbidden</b> tonight', '<b>Interdit</b> cette nuit'),
      color: '#a6141e',
      reason: text('Snow clearing from 23:00 to 7:00.', 'Déneigement de 23 h à 7 h.'),
      week: weekdays([]),
    },
  },
  sportsCentre: {
    name: text('Sports centre', 'Centre sportif'),
    description: text(
      '<p>Gymnasium, weight room and climbing wall.</p>',
      '<p>Gymnase, salle de musculation et mur d’escalade.</p>',
    ),
    category: leisure,
    picture: 'park',
    starred: true,
    week: weekdays(hours('06:00', '23:00'), hours('08:00', '20:00'), hours('08:00', '20:00')),
  },
};

const byDay = (week: Week) => Object.fromEntries(week.map((ranges, index) => [days[index], ranges]));

function stateNow(week: Week, language: Language) {
  const now = new Date();
  const today = (now.getDay() + 6) % 7;
  const time = now.toTimeString().slice(0, 5);
  const range = week[today]?.find(({ from, to }) => from <= time && time < to);
  if (range) {
    const next = language === 'fr' ? `Ferme à ${range.to}` : `Closes at ${range.to}`;
    return { currentStatus: { name: open[language], color: '#3f7f1d' }, nextStates: [next] };
  }
  const nextStates: string[] = [];
  for (let ahead = 0; ahead < 7 && nextStates.length === 0; ahead += 1) {
    const day = (today + ahead) % 7;
    const opening = week[day]?.find(({ from }) => ahead > 0 || from > time);
    const name = dayNames[language][day];
    if (opening)
      nextStates.push(
        language === 'fr' ? `Ouvre ${name} à ${opening.from}` : `Opens ${name} at ${opening.from}`,
      );
  }
  return { currentStatus: { name: closed[language], color: '#a6141e' }, nextStates };
}

export const servicesOf = (town: Town, language: Language) =>
  town.services.map((key) => {
    const service = services[key];
    const { number, street, postCode } = town.address;
    const week = service.override?.week ?? service.week;
    return {
      name: service.name[language],
      image: service.picture && pictureUrl(service.picture, key),
      starred: service.starred ?? false,
      category: { name: service.category.name[language], icon: service.category.icon },
      description: service.description[language],
      ...(service.isEverywhere
        ? { displaySchedules: false }
        : {
            address: { number, streetName: street, city: town.name, province: town.province, postCode },
            link: {
              url: `https://${town.subdomain}.example/${key}`,
              label: language === 'fr' ? 'En savoir plus' : 'Learn more',
            },
          }),
      operationTime: byDay(week),
      nonOverrideOperationTime: byDay(service.week),
      availableStatus: { name: open[language], color: '#3f7f1d' },
      nonAvailableStatus: { name: closed[language], color: '#a6141e' },
      override: service.override && {
        status: { name: service.override.status[language], color: service.override.color },
        reason: service.override.reason[language],
      },
      ...stateNow(week, language),
    };
  });
