import { cleanPlate } from '../editions';
import { townTime } from '../town-time';
import type { ActiveParking } from '../vendor/vendor-records';
import type { Period } from './durations';
import type { Purchase } from './purchase';

export type Place = Pick<Purchase, 'zone' | 'plate'>;

/** What is remembered of a parking until the vendor lists it. */
export interface Parked extends Place, Period {
  /** The vendor hears of this start when the parking is announced, and of the other one when it is paid. */
  announcedStart: number;
}

export const parkedOf = ({ zone, plate, period }: Purchase, { start, end }: Period): Parked => ({
  zone,
  plate,
  start,
  end,
  announcedStart: period.start,
});

/** The vendor may keep whole seconds. */
const second = 1000;

export const isSamePlace = (one: Place, other: Place): boolean =>
  one.zone.trim() === other.zone.trim() && cleanPlate(one.plate) === cleanPlate(other.plate);

/** More time begins where the old one ends. */
export const isDuring = (one: Period, other: Period): boolean =>
  one.start < other.end - second && other.start < one.end - second;

export const isListed = (parked: Parked, listed: readonly ActiveParking[]): boolean =>
  listed.some(
    ({ zone, vehicules: plate, fDateValidFrom: from }) =>
      isSamePlace(parked, { zone, plate }) &&
      [parked.start, parked.announcedStart].some((start) => [start, start - (start % second)].includes(from)),
  );

/** As above; what was freed, or is over, pays for nothing, and its time may have been sold again. */
export const isPaidBy = (parked: Parked, listed: readonly ActiveParking[]): boolean =>
  isListed(
    parked,
    listed.filter(({ fDateValidTo: to }) => !(townTime(to) <= Date.now())),
  );

export const toActive = ({ zone, plate, start, end }: Parked): ActiveParking => ({
  zone,
  vehicules: cleanPlate(plate),
  fDateValidFrom: start,
  fDateValidTo: new Date(end).toISOString(),
});
