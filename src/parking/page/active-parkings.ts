import { isDuring, isSamePlace } from '../checkout/parked';
import { Edition } from '../editions';
import { ParkingMode, type ParkingPaymentInfo } from '../parking-messages';
import { inTown, isSameTownDay, townTime, townTimeZone } from '../town-time';
import type { ActiveParking, ParkingHistoryEntry, ParkingZone } from '../vendor/vendor-records';

/** French in all languages. */
const days = ['dimanche', 'lundi', 'mardi', 'mercredi', 'jeudi', 'vendredi', 'samedi'];

export interface ParkingCard {
  parking: ActiveParking;
  end: number;
  /** In whole seconds: what is left, or all of it before the start. */
  counter: number;
  /** Bought ahead, and not begun. */
  isFrozen: boolean;
  /** Not before it has begun, nor when the time after it is paid already. */
  canExtend: boolean;
  endTime: string;
  /** Set when the end falls on another day. */
  endDay?: string;
}

const seconds = (milliseconds: number) => Math.round(milliseconds / 1000);

const isExtended = (
  { zone, vehicules: plate, fDateValidTo }: ActiveParking,
  parkings: readonly ActiveParking[],
): boolean => {
  const start = townTime(fDateValidTo);
  return parkings.some(
    (next) =>
      isSamePlace({ zone, plate }, { zone: next.zone, plate: next.vehicules }) &&
      isDuring(
        { start, end: start + 60_000 },
        { start: next.fDateValidFrom, end: townTime(next.fDateValidTo) },
      ),
  );
};

/** What still runs or will; each parking is judged by itself. */
export const cardsOf = (parkings: readonly ActiveParking[], now: number): ParkingCard[] =>
  parkings
    .map((parking) => {
      const start = parking.fDateValidFrom;
      const end = townTime(parking.fDateValidTo);
      const isFrozen = start > now;
      return {
        parking,
        end,
        isFrozen,
        canExtend: !isFrozen && !isExtended(parking, parkings),
        counter: seconds(end - (isFrozen ? start : now)),
        endTime: inTown(end).format('HH:mm'),
        endDay: isSameTownDay(end, now) ? undefined : days[inTown(end).day()],
      };
    })
    .filter(({ counter }) => counter > 0);

/** Seconds as "HH:MM:SS"; of each part the last two digits. */
export const formatTime = (time: number): string =>
  [Math.floor(time / 3600), Math.floor((time % 3600) / 60), time % 60]
    .map((part) => String(part).padStart(2, '0').slice(-2))
    .join(':');

/** More time for a running parking. Nothing comes of a zone that the town does not list. */
export function extensionOf(
  { parking: { zone, vehicules }, end }: Pick<ParkingCard, 'parking' | 'end'>,
  edition: Edition,
  zones: readonly ParkingZone[],
): ParkingPaymentInfo | undefined {
  const fixed: Partial<Record<Edition, number>> = { [Edition.Qora]: 0.25, [Edition.Tessaloup]: 0 };
  const prix = fixed[edition] ?? zones.find(({ fDesc }) => fDesc === zone)?.fPrix;
  if (prix === undefined) return undefined;
  return {
    mode: ParkingMode.Pay,
    zone,
    plaque: vehicules,
    prix,
    gratuitPourCitoyen: 0,
    gratuitUneHeure: 0,
    endTime: end,
  };
}

/** The purchase of a plan has an amount, but no period. */
export const plan = 'Forfait';

export const historyRow = (
  { zone, timeStart, timeEnd, price, prepaid, date }: ParkingHistoryEntry,
  locale: string,
) => ({
  zone,
  start: timeStart,
  end: timeEnd,
  price: zone === plan ? prepaid : -price,
  date: new Date(townTime(date)).toLocaleDateString(locale, { dateStyle: 'long', timeZone: townTimeZone }),
});
