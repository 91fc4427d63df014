import type { CollectionEntry } from '@models';

interface ShownCollection extends CollectionEntry {
  shortName: string;
}

/** How many letters of each name have room beside the others. */
const roomFor = [0, Infinity, 16, 12];

/** The collections that a card has room for: three, or two beside the number of those left out. */
export const shorten = (collects: readonly CollectionEntry[]): ShownCollection[] => {
  const shown = collects.length > 3 ? collects.slice(0, 2) : collects;
  const room = roomFor[shown.length];
  return shown.map((entry) => ({
    ...entry,
    shortName: entry.name.length > room ? `${entry.name.slice(0, room)}...` : entry.name,
  }));
};
