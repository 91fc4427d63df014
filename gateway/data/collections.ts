import { text, type Language } from '../values/text';
import { areasOf } from './organisations';
import type { Town } from './town';

/** Weekday counts from Sunday, as dates do; `every` is in weeks. One truck may serve all areas on the same day. */
const kinds = [
  {
    name: text('Recycling', 'Recyclage'),
    icon: 'icon-recycling-bin',
    color: '#3359D9',
    weekday: 2,
    every: 2,
    offset: 0,
  },
  {
    name: text('Garbage', 'Ordures'),
    icon: 'icon-trash-bin-2',
    color: '#363E41',
    weekday: 2,
    every: 2,
    offset: 1,
  },
  {
    name: text('Compost', 'Matières organiques'),
    icon: 'icon-compost-bin',
    color: '#6AB547',
    weekday: 4,
    every: 1,
    offset: 0,
    fromTime: '7:00',
  },
  {
    name: text('Glass', 'Verre'),
    icon: 'icon-recycling',
    color: '#13DBF6',
    weekday: 4,
    every: 1,
    offset: 0,
  },
  {
    name: text('Leaves and garden waste', 'Feuilles et résidus verts'),
    icon: 'icon-tree',
    color: '#C8E12D',
    weekday: 4,
    every: 1,
    offset: 0,
  },
  {
    name: text('Textiles', 'Textiles'),
    icon: 'icon-tag',
    color: '#8A2BD6',
    weekday: 4,
    every: 1,
    offset: 0,
  },
  {
    name: text('Bulky items', 'Encombrants'),
    icon: 'icon-warehouse-cart-packages',
    color: '#F6A513',
    weekday: 5,
    every: 6,
    offset: 3,
    isEverywhere: true,
  },
];

const week = 7 * 24 * 3600 * 1000;

const dayName = (date: Date, language: Language) =>
  new Intl.DateTimeFormat(`${language}-CA`, { weekday: 'long', day: 'numeric', month: 'long' }).format(date);

/** The collections of a year; each area has its own days of the week. */
export function collectionsOf(town: Town, year: number, area: string, language: Language) {
  const areas = areasOf(town, language);
  const served = areas.filter(({ id }) => !areas.some((one) => one.id === area) || id === area);
  const entries = served.flatMap(({ name }, index) => {
    const shift = areas.findIndex((one) => one.name === name);
    return kinds.flatMap((kind) => {
      if (kind.isEverywhere && index) return [];
      const days: Date[] = [];
      const last = new Date(year, 11, 31);
      for (
        let day = new Date(year, 0, 1);
        day <= last;
        day = new Date(year, day.getMonth(), day.getDate() + 1)
      ) {
        const isTurn = Math.floor(day.getTime() / week) % kind.every === kind.offset;
        if (day.getDay() === (kind.weekday + (kind.isEverywhere ? 0 : shift)) % 7 && isTurn) days.push(day);
      }
      return days.map((day) => ({
        day,
        record: {
          name: kind.name[language],
          icon: kind.icon,
          color: kind.color,
          fromTime: kind.fromTime,
          date: dayName(day, language),
          // The day from which the rule runs; of the collection itself it tells the year only.
          rRuleDate: `${year}-01-01`,
          areas: areas.length > 1 ? (kind.isEverywhere ? areas.map((area) => area.name) : [name]) : undefined,
        },
      }));
    });
  });
  return entries.sort((one, other) => one.day.getTime() - other.day.getTime());
}

export function nextCollectionsOf(town: Town, area: string, language: Language) {
  const now = new Date();
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  const coming = [now.getFullYear(), now.getFullYear() + 1]
    .flatMap((year) => collectionsOf(town, year, area, language))
    .filter(({ day }) => day >= today);
  const byDay = new Map<number, typeof coming>();
  for (const entry of coming)
    byDay.set(entry.day.getTime(), [...(byDay.get(entry.day.getTime()) ?? []), entry]);
  return [...byDay.values()]
    .slice(0, 4)
    .map((entries) => ({ date: entries[0]?.record.date, collects: entries.map(({ record }) => record) }));
}
