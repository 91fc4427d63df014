import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { isWebAddress } from '@core/services/auth/hand-off';
import { AuthService } from '@core/services/auth/auth.service';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import type { AuthInfo, SwitchOrganisationAnswer, TokenCredentials } from '@models';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  fromEvent,
  map,
  mergeMap,
  type Observable,
  of,
  retry,
  switchMap,
  take,
  tap,
  withLatestFrom,
} from 'rxjs';
import { navigateToEntryRoute } from '../global/global.actions';
import { selectIsGenericUrl } from '../global/global.selectors';
import { getProfile } from '../user/user.actions';
import * as AuthActions from './auth.actions';
import { type AuthState, toAuthInfo } from './auth.reducer';
import { selectAuthOrg, selectAuthState, selectIsAuthenticated } from './auth.selectors';
import { untilSignedOut } from './leaving';

@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly authService = inject(AuthService);
  private readonly store = inject(Store);
  private readonly window = inject(WINDOW);
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  init$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      mergeMap((): Observable<Action> => {
        try {
          const authInfo = this.readStoredSignIn();
          return authInfo?.exp && authInfo.iat && authInfo.sub && authInfo.accessToken
            ? of(AuthActions.setAuthInfo({ authInfo }))
            : EMPTY;
        } catch (error) {
          console.error(error);
          return of({ type: 'error' });
        }
      }),
    ),
  );

  initLocalStorageOrgAndOnboarded$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ROOT_EFFECTS_INIT),
        switchMap(() => this.store.select(selectAuthOrg)),
        filter(Boolean),
        tap((org) => {
          this.window.localStorage.setItem('nuvik-org', org);
          this.window.localStorage.setItem('onboarded', 'true');
        }),
      ),
    { dispatch: false },
  );

  login$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.login),
      mergeMap(({ credentials: { username, password } }) =>
        this.authService.login(username, password).pipe(
          mergeMap((answer) => [
            AuthActions.setAuthInfo({ authInfo: toAuthInfo(answer) }),
            AuthActions.loginSuccess(),
          ]),
          catchError((error) => {
            console.error(error);
            return of(AuthActions.loginError({ error }));
          }),
        ),
      ),
    ),
  );

  switchOrganisation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.switchOrganisationAction),
      mergeMap(({ authInfo }) => [
        AuthActions.setAuthInfo({ authInfo: toAuthInfo(authInfo) }),
        AuthActions.switchOrganisationSuccess(),
      ]),
    ),
  );

  switchOrganisationSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.switchOrganisationSuccess),
      mergeMap(() => [navigateToEntryRoute(), getProfile()]),
    ),
  );

  startSwitchOrganisation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.startSwitchOrganisationAction),
      exhaustMap(({ organisation }) =>
        this.authService.changeOrganisation(organisation).pipe(
          withLatestFrom(this.store.select(selectIsGenericUrl)),
          mergeMap(([response, isGenericUrl]): Action[] => {
            if (isGenericUrl) return [AuthActions.startSwitchOrganisationSuccess({ response })];
            const address = handOffAddress(response);
            queueMicrotask(() => this.window.location.replace(address));
            return [AuthActions.logout()];
          }),
          catchError((error) => of(AuthActions.startSwitchOrganisationError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /** Other open tabs follow the switch. They load anew, so the new sign-in record has to be stored by then. */
  rememberCity$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.startSwitchOrganisationAction),
        exhaustMap(({ organisation: { tag, name } }) =>
          this.actions$.pipe(
            ofType(AuthActions.switchOrganisationSuccess, AuthActions.logout),
            take(1),
            filter(({ type }) => type === AuthActions.switchOrganisationSuccess.type),
            switchMap(() =>
              defer(() => of(this.rememberCity(tag, name))).pipe(retry({ count: 5, delay: 50 })),
            ),
            catchError((error) => {
              console.error('Error updating localStorage:', error);
              return EMPTY;
            }),
          ),
        ),
      ),
    { dispatch: false },
  );

  startSwitchOrganisationSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.startSwitchOrganisationSuccess),
      map(({ response }) => AuthActions.switchOrganisationAction({ authInfo: toAuthInfo(response) })),
    ),
  );

  startSwitchOrganisationError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.startSwitchOrganisationError),
      map(({ error }) => {
        console.error(error);
        this.messages.error(firstMessage(error) ?? this.translate.instant('frontEnd.common.errors.unknown'));
        void this.router.navigateByUrl('/login');
        return AuthActions.logout();
      }),
    ),
  );

  refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.refresh),
      withLatestFrom(this.store.select(selectAuthState)),
      mergeMap(([, authInfo]) =>
        defer(() => this.authService.refresh(this.latestRefreshToken(authInfo))).pipe(
          mergeMap((answer) => [
            AuthActions.setAuthInfo({ authInfo: toAuthInfo(answer) }),
            AuthActions.refreshSuccess(),
          ]),
          catchError((error) => of(AuthActions.refreshError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  loginLocalStorage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.setAuthInfo),
        tap(({ authInfo }) =>
          this.window.localStorage.setItem('nuvik-auth', JSON.stringify(toAuthInfo(authInfo))),
        ),
      ),
    { dispatch: false },
  );

  forgetSignIn$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.logout),
        tap(() => this.window.localStorage.removeItem('nuvik-auth')),
      ),
    { dispatch: false },
  );

  /** Signing out in one tab signs out the others: the computer may be a shared one. */
  followSignOut$ = createEffect(() =>
    fromEvent<StorageEvent>(this.window, 'storage').pipe(
      withLatestFrom(this.store.select(selectIsAuthenticated)),
      filter(([{ key, newValue }, isAuthenticated]) => key === 'nuvik-auth' && !newValue && isAuthenticated),
      map(() => {
        void this.router.navigateByUrl('/login');
        return AuthActions.logout();
      }),
    ),
  );

  requestPasswordReset$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.requestPasswordReset),
      switchMap(({ email }) =>
        this.authService.requestPasswordReset(email).pipe(
          map(() => AuthActions.requestPasswordResetSuccess()),
          catchError((error) => of(AuthActions.requestPasswordResetError({ error }))),
        ),
      ),
    ),
  );

  changePassword$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.changePassword),
      this.sendPassword(
        (token, password) => this.authService.changePassword(token, password),
        AuthActions.changePasswordSuccess,
        AuthActions.changePasswordError,
      ),
    ),
  );

  confirmAccount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.confirmAccount),
      switchMap(({ token }) =>
        this.authService.confirmAcccount(token).pipe(
          map(() => AuthActions.confirmAccountSuccess()),
          catchError((error) => of(AuthActions.confirmAccountError({ error }))),
        ),
      ),
    ),
  );

  retryConfirmAccount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.retryConfirmAccount),
      switchMap(({ token }) =>
        this.authService.retryConfirmAcccount(token).pipe(
          map(() => AuthActions.retryConfirmAccountSuccess()),
          catchError((error) => of(AuthActions.retryConfirmAccountError({ error }))),
        ),
      ),
    ),
  );

  changePasswordConfirmAccount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.changePasswordConfirmAccount),
      this.sendPassword(
        (token, password) => this.authService.changePasswordConfirmAccount(token, password),
        AuthActions.changePasswordConfirmAccountSuccess,
        AuthActions.changePasswordConfirmAccountError,
      ),
    ),
  );

  importUserCreatePassword$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.importUserCreatePassword),
      this.sendPassword(
        (token, password) => this.authService.importUserCreatePassword(token, password),
        AuthActions.importUserCreatePasswordSuccess,
        AuthActions.importUserCreatePasswordError,
      ),
    ),
  );

  /** The latest request of its kind is the only one reported. */
  private sendPassword(
    send: (token: string, password: string) => Observable<true>,
    success: () => Action,
    failure: (props: { error: HttpErrorResponse }) => Action,
  ) {
    return switchMap(({ credentials: { token, password } }: { credentials: TokenCredentials }) =>
      send(token, password).pipe(
        map(success),
        catchError((error) => of(failure({ error }))),
      ),
    );
  }

  private readStoredSignIn(): AuthInfo | null {
    return JSON.parse(this.window.localStorage.getItem('nuvik-auth') || 'null');
  }

  /** A refresh in another tab makes this tab's token worthless; the new one is in the storage they share. */
  private latestRefreshToken({ sub, org, refreshToken = '' }: AuthState): string {
    const stored = this.readStoredSignIn();
    return stored && stored.sub === sub && stored.org === org ? stored.refreshToken : refreshToken;
  }

  private rememberCity(tag?: string, name?: string): void {
    const { localStorage } = this.window;
    const record = JSON.stringify({ tag, name, timestamp: new Date().toISOString() });
    localStorage.setItem('selectedCity', record);
    if (localStorage.getItem('selectedCity') !== record) throw new Error('The chosen city was not kept');
  }
}

/** The chosen organisation's own host signs the user in from this address. */
const handOffAddress = ({ url, ...answer }: SwitchOrganisationAnswer): string => {
  if (!isWebAddress(url)) throw new Error(`Not a web address: ${url}`);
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
