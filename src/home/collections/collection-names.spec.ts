import type { CollectionEntry } from '@models';
import { shorten } from './collection-names';

const name = 'Leaves and garden waste';

it.each([
  [1, [name]],
  [2, ['Leaves and garde...', 'Leaves and garde...']],
  [3, ['Leaves and g...', 'Leaves and g...', 'Leaves and g...']],
  [5, ['Leaves and garde...', 'Leaves and garde...']],
])('of %i collections on a day the card shows %j', (count, names) => {
  const collects = Array.from({ length: count }, () => ({ name }) as CollectionEntry);
  expect(shorten(collects).map(({ shortName }) => shortName)).toEqual(names);
});

it('cuts no name that has room', () => {
  const [entry] = shorten([{ name: 'Glass' }, { name: 'Paper' }] as CollectionEntry[]);
  expect(entry.shortName).toBe('Glass');
});
