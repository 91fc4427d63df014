import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import * as AuthActions from '@core/store/auth/auth.actions';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import type { AuthInfo, Organisation, SwitchOrganisationAnswer } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, finalize, map, mergeMap, type Observable, of, share, take, throwError } from 'rxjs';
import { gatewayUrl, withContent } from '../gateway';
import { WINDOW } from '../window';
import { AuthService } from './auth.service';

@Injectable()
export class AuthServiceImpl extends AuthService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly storage = inject(WINDOW).localStorage;

  /** The refresh in progress, which every caller joins. */
  private refreshObservable?: Observable<true>;

  login(email: string, password: string): Observable<AuthInfo> {
    return this.withOrganisation((headers) =>
      this.http.post<AuthInfo>(gatewayUrl`/auth/signin`, { email, password }, { headers, ...withContent() }),
    );
  }

  loginToExternalProvider(provider: string): Observable<string> {
    const lang = this.storage.getItem('nuvik-language') ?? 'fr';
    return this.http.post<string>(
      gatewayUrl`/connector-gateway/${provider}/authenticate`,
      {},
      { params: { lang } },
    );
  }

  refresh(refreshToken: string): Observable<AuthInfo> {
    return this.http.post<AuthInfo>(gatewayUrl`/auth/refresh`, { refreshToken }, withContent());
  }

  loadNewRefreshToken(): Observable<true> {
    this.refreshObservable ??= defer(() => {
      const outcome$ = this.actions$.pipe(
        ofType(AuthActions.refreshSuccess, AuthActions.refreshError, AuthActions.logout),
        take(1),
        mergeMap((action) =>
          action.type === AuthActions.refreshSuccess.type ? of(true as const) : throwError(() => action),
        ),
      );
      queueMicrotask(() => this.store.dispatch(AuthActions.refresh()));
      return outcome$;
    }).pipe(
      finalize(() => (this.refreshObservable = undefined)),
      // A caller that gives up leaves the refresh going, for the next one to join.
      share({ resetOnRefCountZero: false }),
    );
    return this.refreshObservable;
  }

  requestPasswordReset(email: string): Observable<true> {
    return this.withOrganisation((headers) =>
      this.http.post(gatewayUrl`/auth/reset-password`, { email }, { headers }).pipe(done()),
    );
  }

  changePassword(token: string, password: string): Observable<true> {
    return this.http.patch(gatewayUrl`/auth/change-password`, { token, password }).pipe(done());
  }

  confirmAcccount(token: string): Observable<true> {
    return this.http.patch(gatewayUrl`/auth/confirm-account`, { token }).pipe(done());
  }

  changePasswordConfirmAccount(token: string, password: string): Observable<true> {
    return this.http
      .patch(gatewayUrl`/auth/change-password-confirm-account`, { token, password })
      .pipe(done());
  }

  importUserCreatePassword(token: string, password: string): Observable<true> {
    return this.http.patch(gatewayUrl`/auth/confirm-invited-user`, { token, password }).pipe(done());
  }

  retryConfirmAcccount(token: string): Observable<true> {
    return this.http.post(gatewayUrl`/auth/resend-confirm-account`, { token }).pipe(done());
  }

  changeOrganisation({ tag = '' }: Organisation): Observable<SwitchOrganisationAnswer> {
    return this.http.post<SwitchOrganisationAnswer>(
      gatewayUrl`/auth/redirect/organisation/${tag}`,
      '{}',
      withContent(),
    );
  }

  /** Names the current organisation, when there is one. */
  private withOrganisation<Answer>(
    call: (headers: Record<string, string>) => Observable<Answer>,
  ): Observable<Answer> {
    return this.store.select(selectOrganisationTag).pipe(
      take(1),
      mergeMap((tag) => call(tag ? { 'x-organisation': tag } : {})),
    );
  }
}

const done = () => map((): true => true);
