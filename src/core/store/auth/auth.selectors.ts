import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { AuthState } from './auth.reducer';
import { hasExpired } from './sign-in-record';

export const selectAuthState = createFeatureSelector<AuthState>('auth');

/**
 * Judged when the record is set. A record that expires later keeps counting as signed in: the next request
 * refreshes it, and the watches on this value do not load everything again.
 */
export const selectIsAuthenticated = createSelector(
  selectAuthState,
  (auth) => !hasExpired(auth, auth.clockLead) && !!auth.accessToken && !!auth.iat && !!auth.sub,
);
/** The organisation that the user is signed in to; nothing while signed out. */
export const selectSignedInOrg = createSelector(
  selectIsAuthenticated,
  (state: object) => selectAuthState(state).org,
  (isAuthenticated, org) => (isAuthenticated && org ? org : undefined),
);
export const selectAuthSub = createSelector(selectAuthState, (auth) => auth.sub);
export const selectAuthOrg = createSelector(selectAuthState, (auth) => auth.org);
export const selectAccessToken = createSelector(selectAuthState, (auth) => auth.accessToken);
export const selectRefreshToken = createSelector(selectAuthState, (auth) => auth.refreshToken);
