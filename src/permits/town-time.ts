import { TimeZone } from '@models';
import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);
dayjs.extend(timezone);

/** The moment that a date text of the vendor means, which tells the time of the towns it serves. */
export const townTime = (text: string): number =>
  /(?:Z|[+-]\d{2}:?\d{2})$/.test(text.slice(10))
    ? Date.parse(text)
    : dayjs.tz(text, TimeZone.AMERICA_TORONTO).valueOf();
