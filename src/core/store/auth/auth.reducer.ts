import type { AuthInfo } from '@models';
import { createReducer, on } from '@ngrx/store';
import * as AuthActions from './auth.actions';
import { type SignInRecord, toAuthInfo } from './sign-in-record';

/** The sign-in record of the current user; empty while nobody is signed in. */
export type AuthState = Partial<AuthInfo> & Pick<SignInRecord, 'clockLead'>;

export const authReducer = createReducer<AuthState>(
  {},
  on(AuthActions.clearAuthState, AuthActions.logout, () => ({})),
  on(AuthActions.setAuthInfo, (_, { authInfo, clockLead }) => ({ ...toAuthInfo(authInfo), clockLead })),
);
