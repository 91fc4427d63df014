import { Capacitor } from '@capacitor/core';
import { privateSettings } from '@environments';
import type { AuthInfo } from '@models';
import { isWebAddress, parseAddress } from '../web-address';

/** A finished sign-in travels between the platform's hosts in these. */
export const tokenParameters = ['exp', 'org', 'iat', 'sub', 'at', 'rt'];

let pending: AuthInfo | undefined;

/** Whether an address belongs to a host that serves this program. */
const isPlatformAddress = (address: string): boolean => {
  const { host = '' } = parseAddress(address) ?? {};
  return (
    isWebAddress(address) &&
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
