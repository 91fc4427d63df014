/*
 * Turns the vendor's record of a zone into what can be shown before a purchase: notes of one kind,
 * the periods of the day, and the start of time sold ahead. The functions keep no state and depend
 * only on their arguments. Moments are read in the town's time zone, while the periods' clock
 * times are merely shortened as text.
 */
import type { ZonePeriod } from '../parking-messages';
import { inTown, isSameTownDay, townTime } from '../town-time';
import { type ParkingZone, RuleKind, type ZoneInfo } from '../vendor/vendor-records';

export const rulesOf = (zone: ParkingZone | undefined, kind: RuleKind): string[] =>
  (zone?.fNotes ?? []).filter(({ fDesc }) => fDesc === kind).map(({ fNotes }) => fNotes);

const hoursAndMinutes = (time: string): string => time.split(':').slice(0, 2).join(':');

export const periodsOf = ({ schedule, current }: ZoneInfo): ZonePeriod[] =>
  (schedule ?? []).map(({ id, timeStart, timeEnd, description, price, maxTime }) => ({
    start: hoursAndMinutes(timeStart),
    end: hoursAndMinutes(timeEnd),
    description,
    price,
    isCurrent: id === current?.id,
    maxTime,
  }));

/** When the time begins that can be bought ahead, in a zone that is free for now. */
export function futurePurchase(
  { current, nextPaytime }: ZoneInfo,
  now: number,
): { day: 'today' | 'tomorrow'; time: string } | undefined {
  // All three must hold, and a zone without a current period fails the first.
  if (current?.futureBuy !== 1 || current?.description !== RuleKind.Free || !nextPaytime) return undefined;
  const start = townTime(nextPaytime.timeStart);
  return { day: isSameTownDay(start, now) ? 'today' : 'tomorrow', time: inTown(start).format('HH:mm') };
}

/** A day as the heading of a zone's schedule: "Monday, February 5 2024", "lundi, 5 février 2024". */
export function writeDay(time: number, language: string | null): string {
  const day = inTown(time);
  // Takes the town's calendar date into the machine's own zone, in which the formatter then reads
  // it. Weekday and month therefore stay the town's, even where the machine's date is already the
  // next day.
  const date = new Date(day.year(), day.month(), day.date());
  const name = (part: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(language === 'fr' ? 'fr' : 'en', part).format(date);
  const weekday = name({ weekday: 'long' });
  const month = name({ month: 'long' });
  return language === 'fr'
    ? `${weekday}, ${day.date()} ${month} ${day.year()}`
    : `${weekday}, ${month} ${day.date()} ${day.year()}`;
}
