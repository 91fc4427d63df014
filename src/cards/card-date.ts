import { NuvikLang } from '@models';

const long: Intl.DateTimeFormatOptions = { year: 'numeric', month: 'long', day: 'numeric' };

/** A card's dates are days in Greenwich, the same wherever the device is. */
export const formatCardDate = (
  date: string | undefined,
  language: string | null,
  options: Intl.DateTimeFormatOptions = long,
): string =>
  date && !isNaN(Date.parse(date))
    ? new Date(date).toLocaleDateString(language === NuvikLang.FR ? 'fr-CA' : 'en-CA', {
        ...options,
        timeZone: 'UTC',
      })
    : '';
