import type { MarketCartItem } from '@models';
import { fromDayText, isTicket } from '../market/market-rules';

const toTitleCase = (text: string): string =>
  text.replace(/\p{L}+/gu, (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase());

const format = (day: Date, language: string | null, options: Intl.DateTimeFormatOptions): string =>
  toTitleCase(new Intl.DateTimeFormat(language ?? 'en', options).format(day));

/** Dec 19, in French 19 Déc. */
export const shortDay = (day: Date, language: string | null): string =>
  format(day, language, { month: 'short', day: 'numeric' });

const getDayWithOrdinalSuffix = (day: number): string => {
  if (day >= 4 && day <= 20) return `${day}th`;
  return `${day}${['th', 'st', 'nd', 'rd'][day % 10] ?? 'th'}`;
};

/** Mar 1st 2025; the suffix is English in both languages. */
export const longDay = (day: Date, language: string | null): string =>
  `${format(day, language, { month: 'short' })} ${getDayWithOrdinalSuffix(day.getDate())} ${day.getFullYear()}`;

/** For which day, or the key of a text that asks for it, how many, and the price of one; nothing for donations. */
export const ticketDetails = (
  line: MarketCartItem,
  day: string | undefined,
  language: string | null,
): string[] => {
  if (!isTicket(line)) return [];
  const { quantity = 1, subtotal = 0 } = line;
  const date = fromDayText(day);
  return [
    date ? longDay(date, language) : 'pages.tickets.dayMissing',
    `(${quantity} * ${(subtotal / quantity).toFixed(2)}$)`,
  ];
};
