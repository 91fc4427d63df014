import { environment } from '@environments';
import { university } from '../permit-records';

/** The vendor keeps the university's permits apart from those of towns. */
export const permitUrl = (organisation: string): string =>
  organisation === university ? environment.BASKET_URL_QORA : environment.BASKET_URL;

export const withQuery = (url: string, members: Record<string, string | number>): string => {
  const query = Object.entries(members).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${url}?${query.join('&')}`;
};
