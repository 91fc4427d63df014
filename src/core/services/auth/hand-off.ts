import { Capacitor } from '@capacitor/core';
import { receiveSignIn } from '@core/store/auth/sign-in-record';
import type { AuthInfo, SwitchOrganisationAnswer } from '@models';
import { isPlatformAddress, parseAddress } from '../web-address';
import { storeSignIn } from './sign-in-key';

/** A finished sign-in travels between the platform's hosts in these. */
export const tokenParameters = ['exp', 'org', 'iat', 'sub', 'at', 'rt'];

/** The chosen organisation's own host signs the user in from this address. */
export const handOffAddress = ({ url, ...answer }: SwitchOrganisationAnswer): string => {
  if (!isPlatformAddress(url)) throw new Error(`No host of the platform: ${url}`);
  const query = new URLSearchParams({
    exp: String(answer.exp),
    org: answer.org,
    iat: String(answer.iat),
    sub: answer.sub,
    at: answer.accessToken,
    rt: answer.refreshToken,
    onboarded: 'true',
  });
  return `${url}/login?${query}`;
};

/**
 * Opens the address of a hand-off. It alone tells another host where the citizen comes from: a link in a text
 * can hold tokens, too, but not that.
 */
export const handOver = ({ document, location }: Window, address: string): void => {
  const policy = document.createElement('meta');
  policy.name = 'referrer';
  policy.content = 'strict-origin-when-cross-origin';
  document.head.append(policy);
  location.replace(address);
};

/**
 * Another host of the platform hands a finished sign-in over in the login address. The tokens leave the
 * address and the history before anything else runs, and count only when the platform itself sent them. They are
 * stored at once: the citizen may load the page anew before the program has started.
 */
export const captureHandOff = (window: Window): void => {
  const { location, history, document, parent, self } = window;
  const address = new URL(location.href);
  const query = address.searchParams;
  if (!tokenParameters.some((name) => query.has(name))) return;

  const authInfo: AuthInfo = {
    exp: Number(query.get('exp')),
    org: query.get('org') ?? '',
    iat: Number(query.get('iat')),
    sub: query.get('sub') ?? '',
    accessToken: query.get('at') ?? '',
    refreshToken: query.get('rt') ?? '',
  };
  for (const name of tokenParameters) query.delete(name);
  history.replaceState(history.state, '', address);

  const isComplete = Object.values(authInfo).every(Boolean);
  if (
    isComplete &&
    address.pathname === '/login' &&
    !Capacitor.isNativePlatform() &&
    // A frame in a text names its sender, too.
    parent === self &&
    isPlatformAddress(document.referrer) &&
    // Links within one host say where they are.
    parseAddress(document.referrer)?.origin !== address.origin
  ) {
    storeSignIn(window.localStorage, receiveSignIn(authInfo));
  }
};
