import { Capacitor } from '@capacitor/core';
import { environment, privateSettings } from '@environments';
import type { AuthInfo } from '@models';
import { parseAddress } from '../parse-address';

/** A finished sign-in travels between the platform's hosts in these. */
export const tokenParameters = ['exp', 'org', 'iat', 'sub', 'at', 'rt'];

let pending: AuthInfo | undefined;

/** Whether the program may leave for an address that the gateway names. */
export const isWebAddress = (address: string): boolean =>
  (environment.production ? ['https:'] : ['https:', 'http:']).includes(parseAddress(address)?.protocol ?? '');

/** Whether an address belongs to a host that serves this program. */
const isPlatformAddress = (address: string): boolean => {
  const { host = '', protocol = '' } = parseAddress(address) ?? {};
  return (
    ['https:', 'http:'].includes(protocol) &&
    privateSettings.platformHosts.some((known) => host === known || host.endsWith(`.${known}`))
  );
};

/**
 * Another host of the platform hands a finished sign-in over in the login address. The tokens leave the
 * address and the history before anything else runs, and count only when the platform itself sent them.
 */
export const captureHandOff = ({ location, history, document }: Window): void => {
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
    isPlatformAddress(document.referrer)
  ) {
    pending = authInfo;
  }
};

/** The sign-in handed over to this page, once. */
export const takeHandOff = (): AuthInfo | undefined => {
  const authInfo = pending;
  pending = undefined;
  return authInfo;
};
