import { environment, privateSettings } from '@environments';

/** The parts of an address, if it is one. Phones that ended at iOS 16 lack `URL.canParse`. */
export const parseAddress = (address: string, base?: string): URL | undefined => {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
};

/** Whoever wrote an address, only the web's own kind is followed. */
export const isWebAddress = (address: string): boolean =>
  /^https?:$/.test(parseAddress(address)?.protocol ?? '');

/** Whether the program may leave for an address that the gateway names. */
export const isSecureAddress = (address: string): boolean =>
  environment.production ? parseAddress(address)?.protocol === 'https:' : isWebAddress(address);

/** Whether an address belongs to a host that serves this program. */
export const isPlatformAddress = (address: string): boolean => {
  const { host = '' } = parseAddress(address) ?? {};
  return (
    isSecureAddress(address) &&
    privateSettings.platformHosts.some((known) => host === known || host.endsWith(`.${known}`))
  );
};

/** For the address of a site as organisations write it, with or without its beginning. Other kinds are no sites. */
export const siteAddress = (site = ''): string | undefined => {
  const text = site.trim();
  const address = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(text) ? text : `https://${text}`;
  return isWebAddress(address) ? address : undefined;
};

/** Shows an address over the phone app, which has no windows of its own. */
export const openInBrowser = async (url: string): Promise<void> => {
  const { Browser } = await import('@capacitor/browser');
  await Browser.open({ url });
};
