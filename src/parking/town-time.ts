import dayjs, { type ConfigType, type Dayjs } from 'dayjs/esm';
import timezone from 'dayjs/esm/plugin/timezone';
import utc from 'dayjs/esm/plugin/utc';

dayjs.extend(utc);
dayjs.extend(timezone);

/** Where all towns with parking lie; what holds there holds for a citizen who pays from abroad. */
export const townTimeZone = 'America/New_York';

export const inTown = (time: ConfigType): Dayjs => dayjs(time).tz(townTimeZone);

export const isSameTownDay = (one: ConfigType, other: ConfigType): boolean =>
  inTown(one).format('YYYY-MM-DD') === inTown(other).format('YYYY-MM-DD');

/** The moment when the town's clocks show the time, on the day of another moment. */
export const atTownTime = (day: ConfigType, clock: `${number}:${number}:${number}`): number =>
  dayjs.tz(`${inTown(day).format('YYYY-MM-DD')} ${clock}`, townTimeZone).valueOf();

export const townWeekday = (time: ConfigType, language: string | null): string =>
  new Intl.DateTimeFormat(language ?? undefined, { weekday: 'long', timeZone: townTimeZone }).format(
    dayjs(time).valueOf(),
  );

/** The moment that a date text of the vendor means: without an offset, it tells the time of the town. */
export const townTime = (text: string): number =>
  /(?:Z|[+-]\d{2}:?\d{2})$/.test(text.slice(10)) ? Date.parse(text) : dayjs.tz(text, townTimeZone).valueOf();
