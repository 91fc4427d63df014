/*
 * Tries the cards, the extension and the history rows on parkings placed around one fixed moment,
 * 22:00 in the town on 5 March 2026. The helper `parking` builds a record from a start and an end
 * in milliseconds. Moving these before, to or after `now` decides whether a card appears, is
 * frozen or can be extended.
 */
import { Edition } from '../editions';
import type { ActiveParking, ParkingZone } from '../vendor/vendor-records';
import { cardsOf, extensionOf, formatTime, historyRow } from './active-parkings';

const at = (time: string) => Date.parse(`2026-03-05T${time}-05:00`);
const now = at('22:00:00');

const parking = (from: number, to: number): ActiveParking => ({
  id: 1,
  zone: 'A ',
  vehicules: 'ABC',
  fDateValidFrom: from,
  fDateValidTo: new Date(to).toISOString(),
  fDateTimePayment: '',
  HoroActivated: true,
});

describe('active parkings', () => {
  it('judges each by itself, in the time of the town', () => {
    const hour = 3600_000;
    const cards = cardsOf(
      [
        parking(now - hour, now + 299_400),
        parking(now + hour, now + 3 * hour),
        parking(now - hour, now),
        // The same day of another month.
        parking(now, now + 31 * 24 * hour),
      ],
      now,
    );
    // 299.4 seconds round to 299, and an end at 22:04:59 shows as 22:04. The parking still to
    // begin counts its whole two hours; the one that ends exactly now has 0 left and is dropped.
    // After 31 days summer time applies, hence 23:00.
    expect(
      cards.map(({ counter, isFrozen, endTime, endDay }) => [counter, isFrozen, endTime, endDay]),
    ).toEqual([
      [299, false, '22:04', undefined],
      [7200, true, '01:00', 'vendredi'],
      [31 * 24 * 3600, false, '23:00', 'dimanche'],
    ]);
  });

  it('sells the time after a parking once', () => {
    const minute = 60_000;
    const running = parking(now - minute, now + 5 * minute);
    const next = parking(now + 5 * minute, now + 9 * minute);
    const canExtend = (...parkings: ActiveParking[]) => cardsOf(parkings, now).map((card) => card.canExtend);
    // `next` covers the minute after `running` ends, which blocks the extension; `next` itself has
    // not begun.
    expect(canExtend(running, next)).toEqual([false, false]);
    expect(canExtend(running, { ...next, vehicules: 'DEF' })).toEqual([true, false]);
    expect(canExtend(running, parking(now + 7 * minute, now + 9 * minute))).toEqual([true, false]);
    expect(canExtend(parking(now - 2 * minute, now - minute), running)).toEqual([true]);
  });

  // 360,000 seconds are 100 hours, of which the last two digits remain.
  it.each([
    [125, '00:02:05'],
    [59, '00:00:59'],
    [360_000, '00:00:00'],
  ])('writes %d seconds as %s', (time, text) => expect(formatTime(time)).toBe(text));

  it.each([
    [Edition.Qora, 0.25],
    [Edition.Tessaloup, 0],
    [Edition.Orlac, 0.75],
  ])('goes on from the end of the old one: %s', (edition, prix) => {
    const card = { parking: parking(now, now + 1000), end: now + 1000 };
    // The listed price is 0.75 throughout, so 0.25 and 0 prove that a fixed price goes first, and
    // that 0 counts as a price.
    const zones = [{ fDesc: 'A ', fPrix: 0.75 }] as ParkingZone[];
    expect(extensionOf(card, edition, zones)).toMatchObject({ prix, endTime: now + 1000, plaque: 'ABC' });
    expect(extensionOf(card, Edition.General, [])).toBeUndefined();
  });

  it('shows plans as money received, parkings as money spent', () => {
    // Carries both amounts, so the zone's name alone decides which one is shown.
    const entry = {
      zone: '112',
      timeStart: '',
      timeEnd: '',
      price: 2.5,
      prepaid: 50,
      date: '2026-03-05T12:00:00Z',
    };
    expect(historyRow(entry, 'en-us')).toMatchObject({ price: -2.5, date: 'March 5, 2026' });
    expect(historyRow({ ...entry, zone: 'Forfait' }, 'fr-CA')).toMatchObject({
      price: 50,
      date: '5 mars 2026',
    });
  });
});
