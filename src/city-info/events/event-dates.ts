import type { CalendarEvent } from '@models';
import { formatTime } from '@shared/pipes/time-format.pipe';
import dayjs from 'dayjs/esm';
import 'dayjs/esm/locale/fr';

type Period = Pick<CalendarEvent, 'start' | 'end'>;

const read = ({ start, end }: Period, language: string | null) => {
  const isFrench = language === 'fr';
  const [from, to] = [start, end].map((moment) => dayjs(moment).locale(isFrench ? 'fr' : 'en'));
  return {
    from,
    to,
    date: isFrench ? 'ddd D MMM' : 'ddd, MMM D',
    time: isFrench ? 'HH:mm' : 'h:mma',
  };
};

/** The parts of each line, which a card joins by a dash. */
export const describeBriefly = (event: Period, language: string | null): string[][] => {
  const { from, to, date, time } = read(event, language);
  if (from.isSame(to, 'day')) {
    const times = [from, to].map((moment) => moment.format(time));
    return [[from.format(date)], ...(times[0] === times[1] ? [] : [times])];
  }
  const areWholeDays = [from, to].every((moment) => moment.isSame(moment.startOf('day'), 'minute'));
  if (areWholeDays) return [[from.format(date), to.format(date)]];
  return [from, to].map((moment) => [moment.format(`${date} ${time}`)]);
};

interface PeriodText {
  /** One date, or the first and the last moment. */
  dates: string[];
  times?: { start: string; end: string };
}

/** For a sentence. An event that ends within the hour in which it starts has no times worth telling. */
export const describePeriod = (event: Period, language: string | null): PeriodText => {
  const { from, to, date, time } = read(event, language);
  if (!from.isSame(to, 'day')) return { dates: [from, to].map((moment) => moment.format(`${date} ${time}`)) };
  return {
    dates: [from.format(date)],
    ...(!from.isSame(to, 'hour') && { times: { start: from.format(time), end: to.format(time) } }),
  };
};

/** A time as people say it: "9 a.m." and "2:30 p.m.", "9h" and "14h30". */
const tellTime = (moment: dayjs.Dayjs, language: string | null): string =>
  language === 'fr'
    ? moment.format(moment.minute() ? 'H[h]mm' : 'H[h]')
    : formatTime(moment.format('H:mm'), language);

const capitalise = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

type ToldPeriod = { times: { start: string; end: string } } | { moments: string[] };

/**
 * For a card, which stands under the heading of its day: the times of an event within one day, or else its date,
 * or its first and last moment.
 */
export const tellPeriod = (start: Date, end: Date, language: string | null): ToldPeriod => {
  const { from, to, date } = read({ start, end }, language);
  if (!from.isSame(to, 'day')) {
    const [first, last] = [from, to].map(
      (moment) => `${moment.format(date)}${language === 'fr' ? ' ' : ', '}${tellTime(moment, language)}`,
    );
    return { moments: [capitalise(first), last] };
  }
  if (from.isSame(to, 'hour')) return { moments: [capitalise(from.format(date))] };
  return { times: { start: tellTime(from, language), end: tellTime(to, language) } };
};
