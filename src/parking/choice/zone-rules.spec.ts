/*
 * Holds the zone rules to fixed moments, each written with its offset, so that buying ahead, the
 * day's schedule and the written date must come out in the town's time, whatever zone the machine
 * is in.
 */
import type { ZoneInfo } from '../vendor/vendor-records';
import { futurePurchase, periodsOf, writeDay } from './zone-rules';

const at = (time: string) => Date.parse(`2026-03-31T${time}:00-04:00`);

describe('what a zone tells before the purchase', () => {
  const free = { id: 2, description: 'Gratuit', futureBuy: 1 };

  it.each<[string, ZoneInfo, ReturnType<typeof futurePurchase>]>([
    [
      'later today',
      { current: free, nextPaytime: { timeStart: '2026-03-31 23:30:00', price: 2 } },
      { day: 'today', time: '23:30' },
    ],
    [
      'on the first of the next month',
      { current: free, nextPaytime: { timeStart: '2026-04-01T13:00:00Z', price: 2 } },
      { day: 'tomorrow', time: '09:00' },
    ],
    ['never, for want of a next period', { current: free }, undefined],
    [
      'at once',
      {
        current: { ...free, description: 'Payant' },
        nextPaytime: { timeStart: '2026-04-01T13:00:00Z', price: 2 },
      },
      undefined,
    ],
  ])('sells ahead %s', (_, info, expected) => {
    // 22:00 at -04:00 is already 02:00 on 1 April in UTC, the same UTC day as a start at 13:00Z.
    // "tomorrow" comes out only when the days are compared in the town.
    expect(futurePurchase(info, at('22:00'))).toEqual(expected);
  });

  it('lists the day and marks the present', () => {
    const entry = {
      timeStart: '08:00:00',
      timeEnd: '18:30:00',
      description: 'Gratuit',
      price: 0,
      maxTime: 2,
    };
    // The second period is the current one because its id, 2, equals that of `free`.
    expect(
      periodsOf({
        current: free,
        schedule: [
          { id: 1, ...entry },
          { ...entry, id: 2, maxTime: 0 },
        ],
      }),
    ).toMatchObject([
      { start: '08:00', end: '18:30', isCurrent: false, maxTime: 2 },
      { isCurrent: true, maxTime: 0 },
    ]);
    expect(periodsOf({ message: 'no schedule' })).toEqual([]);
  });

  it('writes the date in either language', () => {
    // In UTC this is 04:00 on 6 February, so the 5th is right only by the town's calendar.
    const day = Date.parse('2024-02-05T23:00:00-05:00');
    expect([writeDay(day, 'en'), writeDay(day, 'fr')]).toEqual([
      'Monday, February 5 2024',
      'lundi, 5 février 2024',
    ]);
  });
});
