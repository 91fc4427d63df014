import { parseAddress } from '@core/services/web-address';

const spans: [unit: Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ['day', 86_400],
  ['hour', 3600],
  ['minute', 60],
];

/** How long ago something was published, in the words of a language: "yesterday", "il y a 3 heures". */
export const timePassed = (published: string, language: string, now = Date.now()): string => {
  const seconds = Math.floor((now - Date.parse(published)) / 1000);
  if (Number.isNaN(seconds)) return '';
  const [unit, length] = spans.find((span) => seconds >= span[1]) ?? ['second', 1];
  return new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(
    -Math.floor(seconds / length),
    unit as Intl.RelativeTimeFormatUnit,
  );
};

/** The site that a link leads to, without its "www.". */
export const siteOf = (link: string | undefined): string =>
  (link && parseAddress(link)?.host.replace('www.', '')) ?? '';
