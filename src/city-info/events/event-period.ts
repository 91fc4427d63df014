import { formatTime } from '@shared/pipes/time-format.pipe';
import { formatDate } from '../days';

/** A time as people say it: "9 a.m." and "2:30 p.m.", "9h" and "14h30". */
const tellTime = (moment: Date, language: string | null): string =>
  language === 'fr'
    ? formatDate(moment, moment.getMinutes() ? 'H[h]mm' : 'H[h]', language)
    : formatTime(formatDate(moment, 'H:mm', language), language);

const capitalise = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

type EventPeriod = { times: { start: string; end: string } } | { moments: string[] };

/**
 * For a card, which stands under the heading of its day: the times of an event within one day, or else its date,
 * or its first and last moment.
 */
export const tellPeriod = (start: Date, end: Date, language: string | null): EventPeriod => {
  const tellDate = (moment: Date) =>
    formatDate(moment, language === 'fr' ? 'ddd D MMM' : 'ddd, MMM D', language);
  if (start.toDateString() !== end.toDateString()) {
    const moments = [start, end].map(
      (moment) => `${tellDate(moment)}${language === 'fr' ? ' ' : ', '}${tellTime(moment, language)}`,
    );
    return { moments: [capitalise(moments[0]), moments[1]] };
  }
  if (start.getHours() === end.getHours()) return { moments: [capitalise(tellDate(start))] };
  return { times: { start: tellTime(start, language), end: tellTime(end, language) } };
};
