import type { Language } from '../values/text';

type Standing = 'paid' | 'freeNow' | 'closed';

interface ZoneSeed {
  name: string;
  /** For 15 minutes, taxes included. */
  price: number;
  standing: Standing;
  freeHour?: boolean;
  freeDay?: boolean;
  notes?: [kind: string, text: string][];
}

/** A zone's name may end in a blank, as the vendor's lists do. */
const zones: Record<string, ZoneSeed[]> = {
  Lorimont: [
    {
      name: 'Centre-ville ',
      price: 0.75,
      standing: 'paid',
      notes: [
        ['Payant', 'Lundi au samedi, 7 h à 21 h'],
        ['Gratuit', 'Dimanche toute la journée'],
      ],
    },
    {
      name: 'Place du Marché',
      price: 0.75,
      standing: 'paid',
      freeHour: true,
      notes: [['Gratuit', 'Première heure gratuite pour les résidents']],
    },
    {
      name: 'Hauteurs-du-Moulin',
      price: 0.5,
      standing: 'paid',
      freeDay: true,
      notes: [['Gratuit', 'Une journée gratuite pour les résidents']],
    },
    { name: 'Bord-de-l’Eau', price: 0.5, standing: 'freeNow', notes: [['Gratuit', 'Entre deux marées']] },
    { name: 'Quai des Brumes', price: 0.5, standing: 'closed' },
  ],
  Tessaloup: [{ name: '100', price: 0.75, standing: 'paid' }],
  'Université de Tessaloup': [{ name: 'Jaune', price: 0.25, standing: 'paid' }],
  Orlac: [
    {
      name: 'Rue des Forges',
      price: 0.5,
      standing: 'paid',
      notes: [
        ['Autorisé', 'Stationnement permis des deux côtés'],
        ['Payant', 'Lundi au vendredi, 8 h à 18 h'],
        ['Payant', 'Samedi, 9 h à 17 h'],
        ['Gratuit', 'Soirs et dimanches'],
        ['Interdit', 'De novembre à avril, minuit à 7 h'],
        ['Note', 'Ancienne zone 4'],
      ],
    },
    {
      name: 'Parc des Forges',
      price: 0.5,
      standing: 'freeNow',
      notes: [
        ['Autorisé', 'Stationnement de 90 places'],
        ['Gratuit', 'Toute la saison'],
      ],
    },
    { name: 'Place de l’Église', price: 0.5, standing: 'closed', notes: [['Autorisé', 'Jours de culte']] },
  ],
};

export const zonesOf = (organisation: string) =>
  (zones[organisation] ?? []).map(({ name, price, freeHour, freeDay, notes }, index) => ({
    id: index,
    fDesc: name,
    fPrix: price,
    fGratuitPourCitoyen: freeDay ? 1 : 0,
    fGratuitUneHeure: freeHour ? 1 : 0,
    fUrl: `zone-${index + 1}`,
    ...(notes && {
      fNotes: notes.map(([kind, text], position) => ({
        id: index * 10 + position,
        fDesc: kind,
        fNotes: text,
        days: [1, 1, 1, 1, 1, 1, 1],
        time: ['', ''],
      })),
    }),
  }));

/** Tessaloup's drivers type the number of their space. */
const spaces: [from: number, to: number, standing: Standing][] = [
  [100, 199, 'paid'],
  [200, 249, 'freeNow'],
  [250, 299, 'closed'],
];

function zoneSeed(organisation: string, zone: string): ZoneSeed | undefined {
  if (organisation !== 'Tessaloup')
    return zones[organisation]?.find(({ name }) => name.trim() === zone.trim());
  const space = spaces.find(([from, to]) => Number(zone) >= from && Number(zone) <= to);
  return space && { name: zone, price: 0.75, standing: space[2] };
}

const units = {
  '1': '15 minutes',
  '2': '30 minutes',
  '4': '1 h',
  '5': '1 h 15',
  '8': '2 h',
  '12': '3 h',
  '16': '4 h',
};

const nextHour = () => {
  const start = new Date();
  start.setMinutes(60, 0, 0);
  return start;
};

const hourInTown = (time: Date) =>
  Number(time.toLocaleTimeString('en-GB', { hour: '2-digit', timeZone: 'America/New_York' }).slice(0, 2)) %
  24;

const clock = (hour: number) => `${String(hour).padStart(2, '0')}:00:00`;

/** Each standing lasts the whole day, so that what a zone offers does not hang on the hour. */
export function zoneInfo(organisation: string, zone: string) {
  const seed = zoneSeed(organisation, zone);
  if (!seed) return { message: 'Aucun horaire pour cette zone' };
  const { standing, price } = seed;
  const hourly = (4 * price).toFixed(2);
  const next = nextHour();
  const change = hourInTown(next) || 24;
  const descriptions = { paid: 'Payant', freeNow: 'Gratuit', closed: 'Interdit' };
  const schedule = [
    {
      id: 1,
      timeStart: clock(0),
      timeEnd: clock(change),
      description: descriptions[standing],
      price: standing === 'paid' ? hourly : '0',
      maxTime: standing === 'paid' ? 4 : -1,
    },
    { id: 2, timeStart: clock(change), timeEnd: clock(24), description: 'Payant', price: hourly, maxTime: 0 },
  ].filter(({ timeStart, timeEnd }) => timeStart !== timeEnd);
  return {
    current: {
      id: 1,
      price: standing === 'paid' ? hourly : '0',
      description: descriptions[standing],
      futureBuy: standing === 'freeNow' ? 1 : 0,
    },
    schedule,
    paidTime: standing === 'paid' ? units : { '0.00': '0' },
    ...(standing === 'freeNow' && {
      nextPaytime: { timeStart: next.toISOString(), price: hourly },
      futureTimePeriod: units,
    }),
  };
}

/** The university sells by the day: the key multiplies the rate, the label tells the hours. */
export const plateDurations = () => ({
  '4': '1 heure',
  '16': '4 heures',
  '32': '12 heures',
  '40': '24 heures',
});

export function dailySchedule(zone: string, language: Language) {
  const standing = zoneSeed('Orlac', zone)?.standing;
  const french = language === 'fr';
  if (standing === 'freeNow') {
    return {
      free: true,
      notes: french ? 'Gratuit toute la saison' : 'Free all season',
      message: french
        ? '<p>Le stationnement est <b>gratuit</b> en ce moment.</p><p>Bonne promenade!</p>'
        : '<p>Parking is <b>free</b> at the moment.</p><p>Enjoy your walk!</p>',
    };
  }
  if (standing !== 'paid') return {};
  const [hour, hours, rest] = french
    ? ['1 heure', 'heures', 'Reste de la journée']
    : ['1 hour', 'hours', 'Rest of the day'];
  return { '4': hour, '8': `2 ${hours}`, '12': `3 ${hours}`, '99': rest };
}

export const promotions: Record<string, { promoIsHappening: boolean; promoPercentage: number }> = {
  RENTREE20: { promoIsHappening: true, promoPercentage: 0.2 },
  GRATUIT: { promoIsHappening: true, promoPercentage: 1 },
  HIVER: { promoIsHappening: false, promoPercentage: 0.5 },
};
