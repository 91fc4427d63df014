/*
 * Pins down how the print helpers choose subscriptions, size names and put addresses together,
 * edge cases included.
 */
import { addressLines, getSubscriptionsOrderedList, nameSize } from './print-rules';

it('prints the five current subscriptions that end first', () => {
  // Shuffled, so the order must come from sorting. By 15 January month 1 has ended, and month 7 is
  // the sixth left.
  const subscriptions = [7, 3, 1, 6, 2, 5, 4].map((month) => ({
    name: String(month),
    endDate: `2026-0${month}-01T00:00:00Z`,
  }));
  const printed = getSubscriptionsOrderedList(subscriptions, Date.parse('2026-01-15'));
  expect(printed.map(({ name }) => name)).toEqual(['2', '3', '4', '5', '6']);
});

// The usual size wins for ten letters, not for the longer names.
it.each([
  [10, undefined, 12],
  [10, 9, 9],
  [11, 9, 11],
  [16, 9, 10],
  [21, 9, 8.5],
  [26, 9, 6],
])('prints a name of %i letters, usually %s points high, at %s points', (length, usual, size) => {
  expect(nameSize('A', 'B'.repeat(length), usual)).toBe(size);
});

it('leaves no gaps in an address', () => {
  const home = { number: '12', streetName: 'rue A', city: 'B' };
  expect(addressLines({ ...home, unit: '3', postCode: 'C' })).toEqual({
    street: '3-12, rue A',
    town: 'B',
    postCode: 'C',
  });
  // No address gives empty strings, not `undefined`.
  expect(addressLines(undefined)).toEqual({ street: '', town: '', postCode: '' });
});
