import { formatDate } from '@shared/forms/date/format-date';

/** A day as the heading of what happens on it. */
export const nameDay = (day: Date, language: string | null): string => {
  const name = formatDate(day, language === 'fr' ? 'dddd D MMMM' : 'dddd, MMMM Do', language);
  return name.charAt(0).toUpperCase() + name.slice(1);
};

export const startOfDay = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate());

export interface DayGroup<Entry> {
  day: Date;
  entries: Entry[];
}

/** Earliest day first; the entries of a day keep their order. */
export const groupByDay = <Entry>(
  entries: readonly Entry[],
  dateOf: (entry: Entry) => Date,
): DayGroup<Entry>[] => {
  const groups = new Map<number, Entry[]>();
  for (const entry of entries) {
    const day = startOfDay(dateOf(entry)).getTime();
    groups.set(day, [...(groups.get(day) ?? []), entry]);
  }
  return [...groups]
    .sort(([one], [other]) => one - other)
    .map(([day, entriesOfDay]) => ({ day: new Date(day), entries: entriesOfDay }));
};
