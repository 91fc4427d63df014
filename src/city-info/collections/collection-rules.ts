import type { CollectionEntry } from '@models';
import { type DayGroup, groupByDay, startOfDay } from '../days';

export interface WasteCollection extends Omit<CollectionEntry, 'date'> {
  id: string;
  date: Date;
}

/** Each month by how its name begins in either language, without accents. */
const months = [
  /^jan/,
  /^fe[bv]/,
  /^mar(?:s|ch)?$/,
  /^a[vp]r/,
  /^ma[iy]/,
  /^jui?n/,
  /^jui?l/,
  /^a(?:ou|ug)/,
  /^sep/,
  /^oct/,
  /^nov/,
  /^dec/,
];

/** The gateway names the day as its readers do, say "mardi 6 janvier", and the year apart from it. */
export const readDayInWords = (text: string, year: number): Date | undefined => {
  const words = text
    .normalize('NFD')
    .toLowerCase()
    .split(/[^\p{L}\p{M}\d]+/u)
    .map((word) => word.replace(/\p{M}/gu, ''));
  // The month comes last where a weekday is shortened to the same letters: "mar. 6 janv."
  const month = words
    .map((word) => months.findIndex((name) => name.test(word)))
    .findLast((index) => index >= 0);
  const day = words.map((word) => /^(\d{1,2})(?:er|st|nd|rd|th)?$/.exec(word)?.[1]).find(Boolean);
  if (month === undefined || !day || !year) return undefined;
  const date = new Date(year, month, Number(day));
  return date.getMonth() === month ? date : undefined;
};

/** Leaves out what has no readable day. */
export const readCollections = (entries: readonly CollectionEntry[]): WasteCollection[] =>
  entries.flatMap((entry, index) => {
    const year = /^(\d{4})-/.exec(entry.rRuleDate ?? '')?.[1];
    const date = readDayInWords(entry.date, Number(year));
    return date ? [{ ...entry, id: `${year}-${index}`, date }] : [];
  });

const minutesOf = (time: string | undefined) => {
  const [hours, minutes = 0] = (time ?? '').split(':').map(Number);
  return time ? hours * 60 + minutes : -1;
};

/** From the selected day to the end of its month. That day comes first, also when it has no collections. */
export const listMonth = (
  collections: readonly WasteCollection[],
  selectedDate: Date,
): DayGroup<WasteCollection>[] => {
  const first = startOfDay(selectedDate);
  const end = new Date(first.getFullYear(), first.getMonth() + 1, 1);
  const kept = collections
    .filter(({ date }) => date >= first && date < end)
    .sort((one, other) => minutesOf(one.fromTime) - minutesOf(other.fromTime));
  const groups = groupByDay(kept, ({ date }) => date);
  return groups[0]?.day.getTime() === first.getTime() ? groups : [{ day: first, entries: [] }, ...groups];
};
