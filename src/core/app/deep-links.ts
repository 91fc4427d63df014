import { privateSettings } from '@environments';

const scheme = 'nuvik';

export interface DeepLink {
  type: 'universal' | 'custom' | 'unknown';
  url: string;
  /** The route path to open, without a leading "/". */
  path: string;
  /** The path with its query. */
  fullPath: string;
  domain?: string;
}

/** The sign-in travels between the platform's hosts in these; it is never carried into the phone app. */
const signInParameters = ['exp', 'org', 'iat', 'sub', 'at', 'rt', 'onboarded'];

const isWebAddress = (url: string) => /^https?:\/\//.test(url);

const withoutSignIn = (search: string): string => {
  const query = new URLSearchParams(search);
  for (const name of signInParameters) query.delete(name);
  return query.size ? `?${query}` : '';
};

export const processDeepLink = (url: string): DeepLink => {
  const link: DeepLink = { type: 'unknown', url, path: '', fullPath: '' };
  if (isWebAddress(url) && URL.canParse(url)) {
    const { hostname, pathname, search } = new URL(url);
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
export const isDeepLinkUrl = (url: string): boolean => {
  if (url.startsWith(`${scheme}://`)) return true;
  return (
    isWebAddress(url) && URL.canParse(url) && privateSettings.deepLinkHosts.includes(new URL(url).hostname)
  );
};

export const isMobileDevice = (userAgent: string): boolean =>
  /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i.test(userAgent);

/**
 * Sign-in hand-offs, the return from a sign-in provider and e-mailed links with a token are finished in the
 * browser that opened them.
 */
export const belongsToBrowser = ({ pathname, searchParams }: URL): boolean =>
  ['/sso', '/login'].includes(pathname) || pathname.startsWith('/redirect') || searchParams.has('token');
