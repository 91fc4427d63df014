import type { AuthInfo } from '@models';
import { createReducer, on } from '@ngrx/store';
import * as AuthActions from './auth.actions';

/** The sign-in record of the current user; empty while nobody is signed in. */
export type AuthState = Partial<AuthInfo>;

/** Exactly the members of a sign-in record, whatever else the answer that carries them holds. */
export const toAuthInfo = ({ exp, iat, sub, org, accessToken, refreshToken }: AuthInfo): AuthInfo => ({
  exp,
  iat,
  sub,
  org,
  accessToken,
  refreshToken,
});

export const authReducer = createReducer<AuthState>(
  {},
  on(AuthActions.clearAuthState, AuthActions.logout, () => ({})),
  on(AuthActions.setAuthInfo, (_, { authInfo }) => toAuthInfo(authInfo)),
);
