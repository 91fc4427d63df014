import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { logout } from '@core/store/auth/auth.actions';
import {
  selectAccessToken,
  selectIsAuthenticated,
  selectRefreshToken,
} from '@core/store/auth/auth.selectors';
import { selectLanguage } from '@core/store/global/global.selectors';
import { selectProfileGeolocation } from '@core/store/user/user.selectors';
import { environment } from '@environments';
import { Store } from '@ngrx/store';
import {
  catchError,
  filter,
  map,
  mergeMap,
  type Observable,
  of,
  take,
  tap,
  throwError,
  withLatestFrom,
} from 'rxjs';
import { isPlainYes } from '../failure';
import { needsContent } from '../gateway';
import { getApplicationType } from '../read-early';
import { Traffic } from '../traffic';
import { parseAddress } from '../web-address';
import { AuthService, type RefreshFailure } from './auth.service';
import { type Session, Sessions } from './session';
import { endsSignIn } from './sign-in-renewal';
import { SignInStorage } from './sign-in-storage';

/** The only origins that may see who the citizen is and where. */
const trustedOrigins = new Set(
  [
    environment.API_GATEWAY_URL,
    environment.PARKING_API_URL,
    environment.VEHICULE_URL,
    environment.BASKET_URL,
    environment.PERMIT_URL,
    environment.BASKET_URL_QORA,
    environment.PERMIT_URL_QORA,
    environment.PARKING_PAYMENT_URL,
    environment.PARKING_RELEASE_URL,
  ].map((address) => new URL(address).origin),
);

const isForCitizen = ({ url, headers }: HttpRequest<unknown>): boolean =>
  headers.get('x-ignore-auth') !== 'true' && trustedOrigins.has(parseAddress(url)?.origin ?? '');

/**
 * What is done is done, in whatever form the gateway says so: not every yes is JSON. Vendors are read by POST, too. A
 * page in HTML comes from something in front of the gateway, which is out of order.
 */
const plainYes = (request: HttpRequest<unknown>, failure: unknown): HttpResponse<unknown> | undefined =>
  request.method !== 'GET' &&
  request.url.startsWith(environment.API_GATEWAY_URL) &&
  !request.context.get(needsContent) &&
  isPlainYes(failure) &&
  !/^\s*</.test(failure.error?.text)
    ? new HttpResponse({ status: failure.status, body: failure.error?.text })
    : undefined;

const isUnauthorised = (failure: unknown): failure is HttpErrorResponse =>
  failure instanceof HttpErrorResponse && failure.status === 401;

/**
 * Adds the headers that the gateway expects, and turns an expired sign-in into one refresh and one resend.
 *
 * The files of a sign-in's life, in their order:
 *
 *   store/auth/sign-in-record  what the gateway answers, and until when it holds
 *   hand-off                   how another host of the platform passes a sign-in on
 *   store/auth/auth.effects    signing in, changing towns, signing out
 *   sign-in-storage            the record that new tabs begin with
 *   session                    whom requests belong to, and what follows their answers
 *   auth.interceptor           the requests themselves
 *   auth.service.impl          the one renewal that all refused requests wait for
 *   sign-in-renewal            the same among several tabs
 *   store/auth/leaving         what ends with a sign-in
 */
@Injectable()
export class AuthInterceptor implements HttpInterceptor {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly authService = inject(AuthService);
  private readonly storage = inject(SignInStorage);
  private readonly sessions = inject(Sessions);
  private readonly traffic = inject(Traffic);
  private readonly isAuthenticated = this.store.selectSignal(selectIsAuthenticated);
  private readonly accessToken = this.store.selectSignal(selectAccessToken);
  private readonly refreshToken = this.store.selectSignal(selectRefreshToken);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const session = this.sessions.of(request);
    let refusedToken: string | undefined;
    const send = () =>
      this.getAuthRequest(request, session).pipe(
        tap(() => (refusedToken = this.accessToken())),
        mergeMap((authRequest) => next.handle(authRequest)),
        tap((event) => {
          if (event instanceof HttpResponse && event.body === null && request.context.get(needsContent))
            throw new HttpErrorResponse({ status: event.status, url: request.url });
        }),
        catchError((failure: unknown) => {
          const yes = plainYes(request, failure);
          return yes ? of(yes) : throwError(() => failure);
        }),
      );

    const attempt = (isLast = false): Observable<HttpEvent<unknown>> =>
      send().pipe(
        catchError((failure: unknown) => {
          if (!isUnauthorised(failure) || !session.isCurrent() || !this.needsSignIn(request))
            return throwError(() => failure);
          const isCurrent = refusedToken === this.accessToken();
          if (isLast || !this.refreshToken()) {
            if (isCurrent) this.signOut();
            return throwError(() => failure);
          }
          const earlierToken = this.storage.read()?.authInfo.accessToken;
          // The refresh that another request asked for may have ended before this refusal came.
          return (isCurrent ? this.refresh(failure, session) : of(true)).pipe(
            mergeMap(() => {
              // The citizen left while the sign-in was renewed.
              if (!session.isCurrent()) return throwError(() => failure);
              // What another tab got before this refusal may be refused just as well.
              const isUntried = earlierToken !== refusedToken && earlierToken === this.accessToken();
              return attempt(!isUntried);
            }),
          );
        }),
      );
    return this.traffic.track(attempt());
  }

  getAuthRequest(
    request: HttpRequest<unknown>,
    session = this.sessions.of(request),
  ): Observable<HttpRequest<unknown>> {
    const hasSignIn = () => (session.isCurrent() ? this.isAuthenticated() : !!session.accessToken);
    return (hasSignIn() && isForCitizen(request) ? this.signedRequest(request, session) : of(request)).pipe(
      withLatestFrom(this.store.select(selectLanguage)),
      map(([signed, language]) => {
        const headers = signed.headers.set('X-Application', getApplicationType());
        return signed.clone({ headers: language ? headers.set('Accept-Language', language) : headers });
      }),
    );
  }

  private signedRequest(request: HttpRequest<unknown>, session: Session): Observable<HttpRequest<unknown>> {
    return this.store.select(selectLanguage).pipe(
      filter(Boolean),
      take(1),
      withLatestFrom(this.store.select(selectProfileGeolocation)),
      map(([, position]) => {
        if (request.headers.has('Authorization')) return request;
        const isCurrent = session.isCurrent();
        const headers = request.headers.set('Authorization', `Bearer ${session.accessToken}`);
        return request.clone({
          headers:
            position && isCurrent ? headers.set('Geolocation', `${position.lat},${position.lng}`) : headers,
        });
      }),
    );
  }

  /** Wrong credentials, a refused refresh, and calls that do without the sign-in are their callers' affair. */
  private needsSignIn(request: HttpRequest<unknown>): boolean {
    const name = request.url.slice(request.url.lastIndexOf('/') + 1);
    return (
      name !== 'signin' &&
      name !== 'refresh' &&
      isForCitizen(request) &&
      !request.headers.has('Authorization') &&
      !!this.accessToken()
    );
  }

  private refresh(cause: HttpErrorResponse, session: Session): Observable<true> {
    return this.authService.loadNewRefreshToken().pipe(
      catchError((failure: RefreshFailure) => {
        if (failure.type === logout.type) return throwError(() => cause);
        // In another town the citizen has a sign-in of its own.
        if (endsSignIn(failure.error) && session.isCurrent()) this.signOut();
        return throwError(() => failure.error);
      }),
    );
  }

  private signOut(): void {
    this.store.dispatch(logout());
    void this.router.navigateByUrl('/login');
  }
}
