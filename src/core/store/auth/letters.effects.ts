import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AuthService } from '@core/services/auth/auth.service';
import type { TokenCredentials } from '@models';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { catchError, map, type Observable, of, switchMap } from 'rxjs';
import * as AuthActions from './auth.actions';

/** Asks for the platform's letters about passwords and accounts, and redeems the tokens that their links bring. */
@Injectable()
export class LettersEffects {
  private readonly actions$ = inject(Actions);
  private readonly authService = inject(AuthService);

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
}
