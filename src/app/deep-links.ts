import { tokenParameters } from '@core/services/auth/hand-off';
import { parseAddress } from '@core/services/web-address';
import { privateSettings } from '@environments';

const scheme = 'nuvik';

interface DeepLink {
  type: 'universal' | 'custom' | 'unknown';
  url: string;
  /** The route path to open, without a leading "/". */
  path: string;
  /** The path with its query. */
  fullPath: string;
  domain?: string;
}

const parseWebAddress = (url: string): URL | undefined =>
  /^https?:\/\//.test(url) ? parseAddress(url) : undefined;

/** A sign-in that is handed over to another host is never carried into the phone app. */
const withoutSignIn = (search: string): string => {
  const query = new URLSearchParams(search);
  for (const name of [...tokenParameters, 'onboarded']) query.delete(name);
  const rest = query.toString();
  return rest && `?${rest}`;
};

export const processDeepLink = (url: string): DeepLink => {
  const link: DeepLink = { type: 'unknown', url, path: '', fullPath: '' };
  const address = parseWebAddress(url);
  if (address) {
    const { hostname, pathname, search } = address;
    if (!privateSettings.deepLinkHosts.includes(hostname))
      console.warn('Link from an unknown host:', hostname);
    const path = pathname.replace(/^\//, '');
    return { ...link, type: 'universal', domain: hostname, path, fullPath: path + withoutSignIn(search) };
  }
  if (url.startsWith(`${scheme}://`)) {
    const [, target] = url.split('://');
    const [path, search = ''] = target.replace(/^\//, '').split('?');
    return { ...link, type: 'custom', path, fullPath: path + withoutSignIn(search) };
  }
  console.warn('Not a link into the app:', url);
  return link;
};

/** Whether a phone's web browser should offer the phone app for an address. */
export const isDeepLinkUrl = (url: string): boolean =>
  url.startsWith(`${scheme}://`) ||
  privateSettings.deepLinkHosts.includes(parseWebAddress(url)?.hostname ?? '');

export const isMobileDevice = (userAgent: string): boolean =>
  /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i.test(userAgent);

/**
 * Sign-in hand-offs, the return from a sign-in provider and e-mailed links with a token are finished in the
 * browser that opened them.
 */
export const belongsToBrowser = ({ pathname, searchParams }: URL): boolean =>
  ['/sso', '/login'].includes(pathname) || pathname.startsWith('/redirect') || searchParams.has('token');
