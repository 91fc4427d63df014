/*
 * Formats a date with Day.js, in French for 'fr' and in English for any other language, null
 * included.
 */
import dayjs from 'dayjs/esm';
import 'dayjs/esm/locale/fr';
import advancedFormat from 'dayjs/esm/plugin/advancedFormat';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';

dayjs.extend(advancedFormat);
// Expands localized patterns such as LL.
dayjs.extend(localizedFormat);

export const formatDate = (date: Date, pattern: string, language: string | null): string =>
  dayjs(date)
    .locale(language === 'fr' ? 'fr' : 'en')
    .format(pattern);
