import type { AuthInfo } from '@models';

export interface SignInRecord {
  authInfo: AuthInfo;
  /** By how many seconds this device's clock was ahead of the gateway's when the record came. */
  clockLead?: number;
}

/** Exactly the members of a sign-in record, whatever else the answer that carries them holds. */
export const toAuthInfo = ({ exp, iat, sub, org, accessToken, refreshToken }: AuthInfo): AuthInfo => ({
  exp,
  iat,
  sub,
  org,
  accessToken,
  refreshToken,
});

const now = () => Math.floor(Date.now() / 1000);

/** The record that has just come in an answer. */
export const receiveSignIn = (answer: AuthInfo): SignInRecord => ({
  authInfo: toAuthInfo(answer),
  clockLead: now() - answer.iat || 0,
});

/** Whether a record has outlived the time it was given, however wrong the device's clock is. */
export const hasExpired = ({ exp }: Partial<AuthInfo>, clockLead = 0): boolean =>
  exp !== undefined && exp + clockLead < now();
