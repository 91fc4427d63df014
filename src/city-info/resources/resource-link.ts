import { siteAddress } from '@core/services/web-address';

/** Organisations write addresses as people do, with blanks and accents; parts encoded already stay as they are. */
export const resourceAddress = (link = ''): string | undefined =>
  siteAddress(encodeURI(link.trim()).replace(/%25(?=[\da-f]{2})/gi, '%'));
