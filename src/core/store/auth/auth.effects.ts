import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '@core/services/auth/auth.service';
import { handOffAddress, handOver } from '@core/services/auth/hand-off';
import { Sessions } from '@core/services/auth/session';
import { signInKey } from '@core/services/auth/sign-in-key';
import { endsSignIn, SignInRenewal } from '@core/services/auth/sign-in-renewal';
import { SignInStorage } from '@core/services/auth/sign-in-storage';
import { closeDialogs } from '@core/services/lazy-dialog';
import { MessageService } from '@core/services/message/message.service';
import { forgetAllWhenOld } from '@core/services/payment/paid-memory';
import { parseAddress } from '@core/services/web-address';
import { WINDOW } from '@core/services/window';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  finalize,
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
import { selectAuthOrg, selectAuthState, selectIsAuthenticated } from './auth.selectors';
import { untilSignedOut } from './leaving';
import { receiveSignIn, toAuthInfo } from './sign-in-record';

@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly authService = inject(AuthService);
  private readonly renewal = inject(SignInRenewal);
  private readonly signInStorage = inject(SignInStorage);
  private readonly sessions = inject(Sessions);
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly window = inject(WINDOW);
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);

  init$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      mergeMap((): Observable<Action> => {
        try {
          const record = this.signInStorage.read();
          const { exp, iat, sub, accessToken } = record?.authInfo ?? {};
          return record && exp && iat && sub && accessToken ? of(AuthActions.setAuthInfo(record)) : EMPTY;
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
          mergeMap((answer) => [AuthActions.setAuthInfo(receiveSignIn(answer)), AuthActions.loginSuccess()]),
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
        AuthActions.setAuthInfo(receiveSignIn(authInfo)),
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
          mergeMap(([response, isGenericUrl]): Action[] | Observable<Action> => {
            // Whoever has signed in in another tab since stays signed in.
            if (!this.signInStorage.isOwn()) return this.leave();
            // A sign-in for another town may still be in use on the host of the chosen one.
            const isHere = parseAddress(response.url)?.origin === this.window.location.origin;
            if (isGenericUrl || isHere) return [AuthActions.startSwitchOrganisationSuccess({ response })];
            // In this order: what follows a sign-out is dropped.
            return [
              AuthActions.leaveForOrganisation({ address: handOffAddress(response) }),
              AuthActions.logout(),
            ];
          }),
          catchError((error) => of(AuthActions.startSwitchOrganisationError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  leaveForOrganisation$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.leaveForOrganisation),
        tap(({ address }) => handOver(this.window, address)),
      ),
    { dispatch: false },
  );

  /** Other open tabs follow the switch. They load anew, so the new sign-in record has to be stored by then. */
  rememberCity$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.startSwitchOrganisationAction),
        exhaustMap(({ organisation: { tag, name } }) =>
          this.actions$.pipe(
            ofType(
              AuthActions.switchOrganisationSuccess,
              AuthActions.startSwitchOrganisationError,
              AuthActions.logout,
            ),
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

  /** After an outage the citizen goes on in the town where he is. */
  startSwitchOrganisationError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.startSwitchOrganisationError),
      filter(({ error }) => endsSignIn(error)),
      mergeMap(() => this.leave()),
    ),
  );

  reportFailedSwitch$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.startSwitchOrganisationError),
        tap(({ error }) => {
          console.error(error);
          this.messages.failure(error, 'frontEnd.common.errors.unknown');
        }),
      ),
    { dispatch: false },
  );

  refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.refresh),
      withLatestFrom(this.store.select(selectAuthState)),
      mergeMap(([, authInfo]) => {
        const session = this.sessions.hold();
        return this.renewal.renew(authInfo).pipe(
          mergeMap((record) => [
            // The citizen may have changed towns meanwhile.
            ...(session.isCurrent() ? [AuthActions.setAuthInfo({ ...record, isRenewal: true })] : []),
            AuthActions.refreshSuccess(),
          ]),
          catchError((error) => of(AuthActions.refreshError({ error }))),
        );
      }),
      untilSignedOut(this.actions$),
    ),
  );

  loginLocalStorage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.setAuthInfo),
        tap((record) =>
          record.isRenewal ? this.signInStorage.renew(record) : this.signInStorage.write(record),
        ),
      ),
    { dispatch: false },
  );

  /** Nothing of the citizen's stays behind, in storage or over the next page. */
  leaveNothing$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.logout),
        tap(() => {
          this.signInStorage.clear();
          void closeDialogs(this.injector);
        }),
      ),
    { dispatch: false },
  );

  /** The page that paid may have been closed before it could forget. */
  forgetPurchases$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ROOT_EFFECTS_INIT, AuthActions.logout),
        tap(() => forgetAllWhenOld(this.window.localStorage)),
      ),
    { dispatch: false },
  );

  /** Signing out in one tab signs out the others: the computer may be a shared one. */
  followSignOut$ = createEffect(() =>
    fromEvent<StorageEvent>(this.window, 'storage').pipe(
      withLatestFrom(this.store.select(selectIsAuthenticated)),
      filter(([{ key, newValue }, isAuthenticated]) => key === signInKey && !newValue && isAuthenticated),
      // A background tab may hear of it when the same citizen has long signed in again.
      filter(() => !this.signInStorage.isOwn()),
      mergeMap(() => this.leave()),
    ),
  );

  /**
   * A page that was left may be kept alive for the way back to it, and hears of nothing meanwhile. It gives up the
   * sign-in and what it shows at once: loading anew may take a while.
   */
  startAnew$ = createEffect(() =>
    fromEvent<PageTransitionEvent>(this.window, 'pageshow').pipe(
      withLatestFrom(this.store.select(selectIsAuthenticated)),
      filter(
        ([{ persisted }, isAuthenticated]) => persisted && isAuthenticated && !this.signInStorage.isOwn(),
      ),
      tap(() => (this.window.document.body.style.display = 'none')),
      mergeMap(() => this.leave(() => this.window.location.reload())),
    ),
  );

  /** Signs out and goes on elsewhere: to the login page, if nothing else is said. */
  private leave(goOn: () => void = () => void this.router.navigateByUrl('/login')): Observable<Action> {
    return of(AuthActions.logout()).pipe(finalize(goOn));
  }

  private rememberCity(tag?: string, name?: string): void {
    const { localStorage } = this.window;
    const record = JSON.stringify({ tag, name, timestamp: new Date().toISOString() });
    localStorage.setItem('selectedCity', record);
    if (localStorage.getItem('selectedCity') !== record) throw new Error('The chosen city was not kept');
  }
}
