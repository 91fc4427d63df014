/*
 * Sets the contract for signing in, renewing tokens, handling passwords, confirming accounts and
 * changing organisation; callers inject the abstract class, and an implementation is provided in
 * its place.
 */
import type { logout, refreshError } from '@core/store/auth/auth.actions';
import type { AuthInfo, Organisation, SwitchOrganisationAnswer } from '@models';
import type { Observable } from 'rxjs';

/** What `loadNewRefreshToken` fails with. */
export type RefreshFailure = ReturnType<typeof refreshError | typeof logout>;

/** The sign-in API, and the one token refresh that all waiting requests share. */
export abstract class AuthService {
  abstract login(email: string, password: string): Observable<AuthInfo>;
  abstract loginToExternalProvider(provider: string): Observable<string>;
  abstract refresh(refreshToken: string): Observable<AuthInfo>;
  /**
   * Emits a bare `true` and not the record, so a caller has to look up the new token elsewhere,
   * whereas `refresh` is given the token to spend and hands the new record to its subscriber.
   */
  abstract loadNewRefreshToken(): Observable<true>;
  abstract requestPasswordReset(email: string): Observable<true>;
  abstract changePassword(token: string, password: string): Observable<true>;
  abstract confirmAcccount(token: string): Observable<true>;
  abstract changePasswordConfirmAccount(token: string, password: string): Observable<true>;
  abstract importUserCreatePassword(token: string, password: string): Observable<true>;
  abstract retryConfirmAcccount(token: string): Observable<true>;
  abstract changeOrganisation(organisation: Organisation): Observable<SwitchOrganisationAnswer>;
}
