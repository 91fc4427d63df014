import type { Durations, ZoneInfo } from '../vendor/vendor-records';
import { atTownTime, townTime } from '../town-time';

/** The vendor's key for the rest of the day, which is charged as four hours. */
export const restOfDay = 99;
export const unitsOfDay = 16;

export const unit = 15 * 60_000;

export interface DurationOption {
  viewValue: string;
  /** The number of 15-minute units, as the vendor writes it. */
  hourValue: string;
  /** The university's hours. */
  timeValue?: string;
}

/** When parking by the day ends, on the day of its start. */
export const endOfDay = (start: number): number => atTownTime(start, '21:00:00');

export function convertMinutesToHMM(minutes: number, words: { hour: string; hours: string }): string {
  if (minutes === 0) return '0 hours';
  const hours = Math.floor(minutes / 60);
  const rest = Math.ceil(minutes % 60);
  if (hours === 0) return `${rest} minutes`;
  if (rest === 0) return hours === 1 ? `1 ${words.hour} ` : `${hours} ${words.hours}`;
  return `${hours}h${String(rest).padStart(2, '0')}`;
}

/** A key of zero means that there is nothing to buy. */
const sellable = (durations: Durations | undefined): string[] =>
  Object.keys(durations ?? {}).filter((key) => Number(key) > 0);

export const listedDurations = (
  durations: Durations | undefined,
  words: Parameters<typeof convertMinutesToHMM>[1],
): DurationOption[] =>
  sellable(durations).map((key) => ({
    viewValue: convertMinutesToHMM(15 * Number(key), words),
    hourValue: key,
  }));

/** The vendor's own labels; a day that has ended is left out. */
export const labelledDurations = (durations: Durations, start: number): DurationOption[] =>
  sellable(durations)
    .filter((key) => Number(key) !== restOfDay || start < endOfDay(start))
    .map((key) => ({ viewValue: durations[key] ?? '', hourValue: key }));

/** The university's labels tell the hours. One without a number can't be sold, as nobody knows its end. */
export const universityDurations = (durations: Durations): DurationOption[] =>
  sellable(durations).flatMap((key) => {
    const viewValue = durations[key] ?? '';
    const timeValue = /\d+/.exec(viewValue)?.[0];
    return timeValue ? [{ viewValue, hourValue: key, timeValue }] : [];
  });

interface Offer {
  durations: Durations | undefined;
  /** For one unit. */
  payRate: number;
  /** When the parking begins, if not at once. */
  start?: number;
}

/**
 * What a zone sells, given what the choice of the zone or the running parking already says. Where parking is free
 * for now, the next paid period is on sale; a running parking goes on from its end.
 */
export function offerOf(
  { current, paidTime, nextPaytime, futureTimePeriod }: ZoneInfo,
  known: { prix: number; tessaSchedule?: Durations; endTime?: number },
): Offer {
  if (current?.futureBuy === 1 && nextPaytime) {
    return {
      durations: futureTimePeriod,
      payRate: nextPaytime.price / 4,
      start: Math.max(townTime(nextPaytime.timeStart), known.endTime ?? 0),
    };
  }
  const { tessaSchedule, prix, endTime: start } = known;
  return tessaSchedule
    ? { durations: tessaSchedule, payRate: prix, start }
    : { durations: paidTime, payRate: (current?.price ?? 0) / 4, start };
}

export interface Period {
  start: number;
  end: number;
}

export function periodOf({ hourValue, timeValue }: DurationOption, start: number): Period {
  if (timeValue) return { start, end: start + Number(timeValue) * 4 * unit };
  return {
    start,
    end: Number(hourValue) === restOfDay ? endOfDay(start) : start + Number(hourValue) * unit,
  };
}

/** What a resident who has not parked in the zone today gets for nothing. */
export function freeFor(
  zone: { gratuitUneHeure?: number; gratuitPourCitoyen?: number },
  isResident: boolean,
  salesOfToday: number,
  now: number,
): 'hour' | 'day' | undefined {
  if (!isResident || salesOfToday > 0) return undefined;
  if (zone.gratuitUneHeure === 1) return 'hour';
  return zone.gratuitPourCitoyen === 1 && now < endOfDay(now) ? 'day' : undefined;
}
