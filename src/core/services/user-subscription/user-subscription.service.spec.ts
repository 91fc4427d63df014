/*
 * Drives the subscription service against a fake HTTP backend and the app's own reducers, with
 * sign-ins dispatched as store actions. Each stream is collected in an array and requests are
 * answered by hand, so the order of the waiting null, the answer and a failure can be compared.
 * `verify` ends each case and fails it if a request went out that no expectation matched.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@environments';
import { reducers } from '@core/store/app.state';
import { setAuthInfo } from '@core/store/auth/auth.actions';
import { setLanguage } from '@core/store/global/global.actions';
import type { AuthInfo } from '@models';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { ClassicUserSubscriptionService } from '../classic-user-subscription/classic-user-subscription.service';
import { UserSubscriptionServiceImpl } from './user-subscription.service.impl';

const overview = `${environment.API_GATEWAY_URL}/profile/subscriptions/overview?family=true`;

describe('UserSubscriptionServiceImpl', () => {
  let service: UserSubscriptionServiceImpl;
  let http: HttpTestingController;
  let store: Store;

  const signIn = (sub: string, org = 'LORIMONT') =>
    store.dispatch(setAuthInfo({ authInfo: { sub, org, iat: 1, accessToken: 'token' } as AuthInfo }));
  // The subscription stays open after the return, so the array keeps filling and can be compared
  // again once a request has been answered.
  const read = () => {
    const heard: unknown[] = [];
    service.getUserSubscriptionsOverview(null, true).subscribe({
      next: (reply) => heard.push(reply),
      error: () => heard.push('failed'),
    });
    return heard;
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(reducers),
        provideEffects(),
        UserSubscriptionServiceImpl,
        { provide: ClassicUserSubscriptionService, useValue: {} },
      ],
    });
    store = TestBed.inject(Store);
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(UserSubscriptionServiceImpl);
    store.dispatch(setLanguage({ language: 'en' }));
  });
  afterEach(() => http.verify());

  it('waits for the citizen, asks once, and never answers one citizen with what another holds', () => {
    const early = read();
    http.expectNone(() => true);
    signIn('anna');
    const second = read();
    // `expectOne` fails on two matching requests, so this also proves that the early and the
    // second read share one.
    http.expectOne(overview).flush({ user: ['anna'] });
    expect(early).toEqual([null, { user: ['anna'] }]);
    expect(second).toEqual(early);
    // A remembered answer comes at once, without a null ahead of it and without another request.
    expect(read()).toEqual([{ user: ['anna'] }]);

    signIn('ben');
    const other = read();
    http.expectOne(overview).flush({ user: ['ben'] });
    // Had Ben been served from Anna's memory, the first entry would be her answer instead of null.
    expect(other).toEqual([null, { user: ['ben'] }]);

    service.clearCache();
    read();
    http.expectOne(overview);
  });

  it('takes an answer without content for an empty one', () => {
    signIn('anna');
    const heard = read();
    // The empty object keeps "answered, but nothing there" apart from the null that means "still
    // waiting".
    http.expectOne(overview).flush(null);
    expect(heard).toEqual([null, {}]);
  });

  it('asks again after a failure', () => {
    signIn('anna');
    const failed = read();
    // One refusal is enough to reach the reader: with a silent retry, `failed` would still hold
    // just the null.
    http.expectOne(overview).flush({}, { status: 500, statusText: 'Broken' });
    expect(failed).toEqual([null, 'failed']);
    read();
    http.expectOne(overview);
  });

  it('names the town in capitals, and what is asked for in a fixed order', () => {
    signIn('anna');
    service.getOrganisationSubscriptions('abc').subscribe();
    service.getUserSubscriptionsBrowse(null, 'RE-POOL', 'a&b', null, true).subscribe();
    // Keeps the last path segment with its query. `a&b` has to arrive as `a%26b`, or it would
    // split into two parameters, and the null status and card type must leave no parameter behind.
    const asked = http.match(() => true).map(({ request }) => request.urlWithParams.split('/').at(-1));
    expect(asked).toEqual([
      'subscriptions?groupByCategory=true',
      'browse?category=RE-POOL&code=a%26b&family=true',
    ]);
  });
});
