/*
 * Checks what becomes of gateway requests when their token is refused, when other tabs change the
 * stored sign-in, and when the citizen signs out or changes towns. The real interceptor, service,
 * reducers and effects run against a fake HTTP backend, while `localStorage` plays the part shared
 * with other tabs. A test sends requests, refuses them with 401, lets pending work settle, then
 * answers the refresh and the resent requests. Each test starts signed in with the token `old`,
 * and any request left unexpected at its end makes it fail.
 */
import {
  HTTP_INTERCEPTORS,
  HttpClient,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { metaReducers, reducers } from '@core/store/app.state';
import { logout, setAuthInfo } from '@core/store/auth/auth.actions';
import { AuthEffects } from '@core/store/auth/auth.effects';
import { selectAccessToken } from '@core/store/auth/auth.selectors';
import { setLanguage } from '@core/store/global/global.actions';
import { setProfile, updateUserGeolocation } from '@core/store/user/user.actions';
import { environment } from '@environments';
import type { AuthInfo } from '@models';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { retry } from 'rxjs';
import { withContent } from '../gateway';
import { MessageService } from '../message/message.service';
import { AuthInterceptor } from './auth.interceptor';
import { AuthService } from './auth.service';
import { AuthServiceImpl } from './auth.service.impl';
import { Sessions } from './session';

const gateway = environment.API_GATEWAY_URL;
/**
 * The refresh token is derived from the access token, so `record('old')` holds `refresh-old` and a
 * request body shows whose record was spent. `changes` come last and can override even that. The
 * large `exp` keeps a record from counting as expired.
 */
const record = (accessToken: string, changes: Partial<AuthInfo> = {}): AuthInfo => ({
  exp: 4_000_000_000,
  iat: 1,
  sub: 'camille',
  org: 'LORIMONT',
  accessToken,
  refreshToken: `refresh-${accessToken}`,
  ...changes,
});
const unauthorised = { status: 401, statusText: 'Unauthorized' };
/**
 * Waits for one zero-delay timer, by which time the promise callbacks already queued have run.
 * That is shorter than the 20 ms `SignInRenewal` waits once it holds a lock, so an expected
 * refresh after it relies on running without locks.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

describe('signed-in requests', () => {
  let http: HttpClient;
  let server: HttpTestingController;
  let store: Store;

  beforeEach(() => {
    // Has to come before the store is set up, so that no record of an earlier test is there to be
    // found.
    localStorage.clear();
    // `withInterceptorsFromDi` is what makes the client use the class registered under
    // `HTTP_INTERCEPTORS`, and the testing provider has to follow `provideHttpClient` to replace
    // its backend.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
        { provide: AuthService, useClass: AuthServiceImpl },
        { provide: MessageService, useValue: {} },
        provideRouter([{ path: 'login', children: [] }]),
        provideTranslateService(),
        provideStore(reducers, { metaReducers }),
        provideEffects(AuthEffects),
      ],
    });
    http = TestBed.inject(HttpClient);
    server = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
    store.dispatch(setLanguage({ language: 'fr' }));
    // This also puts the record into `localStorage`: the tests of failed refreshes find it there
    // without having stored it themselves.
    store.dispatch(setAuthInfo({ authInfo: record('old') }));
  });

  afterEach(() => {
    // Restores the clock even if a test with fake timers failed halfway; otherwise `settle` would
    // hang in the tests after it.
    vi.useRealTimers();
    // Turns a surplus request into a failure, so tests need not state that no second refresh or
    // resend went out.
    server.verify();
  });

  /** Sends requests and collects what each of them ended with. */
  const send = (paths: string[]) => {
    // The array is returned while still empty and fills as answers and errors arrive, in order of
    // arrival and not of sending.
    const outcomes: unknown[] = [];
    for (const path of paths) {
      http.get(gateway + path).subscribe({ next: (a) => outcomes.push(a), error: (e) => outcomes.push(e) });
    }
    return outcomes;
  };

  it('share one refresh after simultaneous refusals, and are each resent once with the new token', async () => {
    const paths = ['/a', '/b', '/c', '/d', '/e'];
    const outcomes = send(paths);
    for (const path of paths) server.expectOne(gateway + path).flush(null, unauthorised);
    await settle();
    // `expectOne` throws on two matches as well as on none, so this line proves that five refusals
    // led to a single refresh.
    const refresh = server.expectOne(`${gateway}/auth/refresh`);
    expect(refresh.request.body).toEqual({ refreshToken: 'refresh-old' });
    refresh.flush(record('new'));
    await settle();

    for (const path of paths) {
      const resent = server.expectOne(gateway + path);
      expect(resent.request.headers.get('Authorization')).toBe('Bearer new');
      resent.flush(path);
    }
    expect(outcomes).toEqual(paths);
    expect(JSON.parse(localStorage.getItem('nuvik-auth') ?? '')).toEqual(record('new'));
  });

  it('are only resent when the refusal comes after the refresh, and join one whose first caller left', async () => {
    const late = send(['/late']);
    const abandoned = http.get(`${gateway}/a`).subscribe();
    const lateRequest = server.expectOne(`${gateway}/late`);
    server.expectOne(`${gateway}/a`).flush(null, unauthorised);
    await settle();
    // The caller that started the refresh leaves while it is under way. `/b` must join that same
    // request: a cancelled one followed by a new one would give `expectOne` two matches below.
    abandoned.unsubscribe();
    const joining = send(['/b']);
    server.expectOne(`${gateway}/b`).flush(null, unauthorised);
    await settle();
    server.expectOne(`${gateway}/auth/refresh`).flush(record('new'));
    await settle();
    server.expectOne(`${gateway}/b`).flush('b');

    // This request went out with `old` and is refused only now that `new` is there. It is resent
    // at once, without a refresh and so without a `settle` in between.
    lateRequest.flush(null, unauthorised);
    server.expectOne(`${gateway}/late`).flush('late');
    expect([...late, ...joining]).toEqual(['late', 'b']);
  });

  const refuse = async (path: string) => {
    server.expectOne(gateway + path).flush(null, unauthorised);
    await settle();
  };
  // Writing in the same window raises no storage event, so this tab's store still holds `old` and
  // meets the other record only when it reads the storage.
  const storeFromOtherTab = (changes?: Partial<AuthInfo>) =>
    localStorage.setItem('nuvik-auth', JSON.stringify(record('other-tab', changes)));

  it('take the record that another tab got meanwhile, and refresh only when that is refused too', async () => {
    const outcomes = send(['/a', '/b']);
    storeFromOtherTab();
    await refuse('/a');
    const resent = server.expectOne(`${gateway}/a`);
    expect(resent.request.headers.get('Authorization')).toBe('Bearer other-tab');
    resent.flush('a');

    // The first refusal still concerns `old`, so `/b` is merely resent with `other-tab`. The
    // second concerns `other-tab` itself, which is also what the storage holds, and that leaves
    // only a refresh.
    await refuse('/b');
    await refuse('/b');
    const refresh = server.expectOne(`${gateway}/auth/refresh`);
    expect(refresh.request.body).toEqual({ refreshToken: 'refresh-other-tab' });
    refresh.flush(record('new'));
    await settle();
    server.expectOne(`${gateway}/b`).flush('b');
    expect(outcomes).toEqual(['a', 'b']);
  });

  // The expired record still belongs to the same citizen and town, so its refresh token is the one
  // to spend. For another `sub` or `org`, `readFor` finds nothing and the tab falls back on its
  // own `refresh-old`.
  it.each([
    ['an expired record', { exp: 2 }, 'refresh-other-tab'],
    ["another citizen's record", { sub: 'marc' }, 'refresh-old'],
    ["another town's record", { org: 'ORLAC' }, 'refresh-old'],
  ])('do not go on with %s of another tab', async (_, changes, refreshToken) => {
    send(['/a']);
    storeFromOtherTab(changes);
    await refuse('/a');
    const refresh = server.expectOne(`${gateway}/auth/refresh`);
    expect(refresh.request.body).toEqual({ refreshToken });
    refresh.flush(record('new'));
    await settle();
    server.expectOne(`${gateway}/a`).flush('a');
  });

  it('find the record of the tab that was faster where tabs cannot take turns', async () => {
    const outcomes = send(['/a']);
    await refuse('/a');
    // After this refusal the renewal looks into the storage every 100 ms, ten times at most. The
    // first look finds only `refresh-old`, the token just refused; a later one finds the record
    // stored on the next line.
    await refuse('/auth/refresh');
    storeFromOtherTab();
    // `match` gives an empty list while nothing has been sent, so the wait goes on; `expectOne`
    // would throw and end it.
    const resent = await vi.waitUntil(() => server.match(`${gateway}/a`)[0]);
    expect(resent.request.headers.get('Authorization')).toBe('Bearer other-tab');
    resent.flush('a');
    expect(outcomes).toEqual(['a']);
  });

  it('fail when they are answered by nothing, if the program needs the content', () => {
    const outcomes: string[] = [];
    // Both requests get the same empty answer. Plain options accept it, and `withContent()` turns
    // it into an error.
    for (const options of [{}, withContent()]) {
      const answer = { next: () => outcomes.push('done'), error: () => outcomes.push('failed') };
      http.patch(`${gateway}/profile`, {}, options).subscribe(answer);
      server.expectOne(`${gateway}/profile`).flush(null);
    }
    expect(outcomes).toEqual(['done', 'failed']);
  });

  it.each([
    { status: 0, signsOut: false },
    { status: 400, signsOut: true },
    { status: 401, signsOut: true },
    { status: 403, signsOut: true },
    { status: 429, signsOut: false },
    { status: 503, signsOut: false },
  ])('pass a failed refresh on; status $status signs out: $signsOut', async ({ status, signsOut }) => {
    // `settle` would never resolve under fake timers, so the clock is moved by hand. The 5000 ms
    // cover the search for another tab's record after 400, 401 or 403, whose last look comes at
    // 900 ms.
    vi.useFakeTimers();
    const outcomes = send(['/a']);
    server.expectOne(`${gateway}/a`).flush(null, unauthorised);
    await vi.advanceTimersByTimeAsync(0);
    const refresh = server.expectOne(`${gateway}/auth/refresh`);
    // Status 0 is how `HttpClient` reports that no answer came, which the test backend produces
    // with `error` and not with `flush`.
    if (status) refresh.flush(null, { status, statusText: 'Failed' });
    else refresh.error(new ProgressEvent('error'));
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();

    // The caller gets the failure of the refresh, recognisable by its address, and not the 401
    // that `/a` met first.
    expect(outcomes).toEqual([expect.objectContaining({ status, url: `${gateway}/auth/refresh` })]);
    expect(localStorage.getItem('nuvik-auth') === null).toBe(signsOut);
    expect(TestBed.inject(Router).url).toBe(signsOut ? '/login' : '/');
  });

  it('sign out when they are refused with a record that is fresh from the gateway', async () => {
    const outcomes = send(['/a']);
    await refuse('/a');
    server.expectOne(`${gateway}/auth/refresh`).flush(record('new'));
    await settle();
    // The refused token came straight from a refresh, so no further one is tried, unlike with a
    // record taken from another tab. The caller gets the 401 of `/a` itself.
    await refuse('/a');
    expect(outcomes).toEqual([expect.objectContaining({ status: 401, url: `${gateway}/a` })]);
    expect(localStorage.getItem('nuvik-auth')).toBeNull();
  });

  it('sign out when they are refused and nothing can renew the sign-in', async () => {
    // The explicit `undefined` overrides the derived refresh token. No refresh is expected here,
    // so sending one would fail the final check.
    store.dispatch(setAuthInfo({ authInfo: record('only', { refreshToken: undefined }) }));
    const outcomes = send(['/a']);
    await refuse('/a');
    expect(outcomes).toEqual([expect.objectContaining({ status: 401 })]);
    expect(localStorage.getItem('nuvik-auth')).toBeNull();
    expect(TestBed.inject(Router).url).toBe('/login');
  });

  it('fail when the user signs out meanwhile, and a late answer does not sign in again', async () => {
    const outcomes = send(['/a']);
    server.expectOne(`${gateway}/a`).flush(null, unauthorised);
    await settle();
    const refresh = server.expectOne(`${gateway}/auth/refresh`);
    store.dispatch(logout());
    await settle();

    // Signing out cancels the refresh on its way, so its answer can no longer put a record into
    // the store, and the waiting request ends with one outcome.
    expect(refresh.cancelled).toBe(true);
    expect(outcomes).toHaveLength(1);
    expect(TestBed.runInInjectionContext(() => store.selectSignal(selectAccessToken))()).toBeUndefined();
  });

  // The second entries are functions because the table is built before `beforeEach` assigns
  // `store`. They are meant to run after a sign-out, so nothing needs doing for nobody.
  const nextSessions: [string, () => void][] = [
    ['nobody', () => undefined],
    ['another citizen', () => store.dispatch(setAuthInfo({ authInfo: record('marc', { sub: 'marc' }) }))],
    ['another town', () => store.dispatch(setAuthInfo({ authInfo: record('orlac', { org: 'ORLAC' }) }))],
  ];

  it.each(nextSessions)('stay in the name of who began them when %s follows', async (_, follow) => {
    const outcomes = send(['/pay']);
    const session = TestBed.inject(Sessions).hold();
    const url = `${gateway}/profile`;
    store.dispatch(logout());
    follow();
    // The session that sent `/pay` is over, so the refusal goes to the caller at once, with
    // neither a refresh nor a resend in the name of whoever follows.
    await refuse('/pay');
    expect(outcomes).toEqual([expect.objectContaining({ status: 401 })]);

    // `retry` subscribes again after `send` has already put the former sender back. The repeat
    // still carries `old` because the request's context remembers the session from its first
    // sending.
    session.send(http.get(url).pipe(retry(1))).subscribe({ error: (failure) => outcomes.push(failure) });
    const sent = server.expectOne(url);
    expect(sent.request.headers.get('Authorization')).toBe('Bearer old');
    sent.flush(null, unauthorised);
    const repeated = server.expectOne(url);
    expect(repeated.request.headers.get('Authorization')).toBe('Bearer old');
    repeated.flush(null, unauthorised);
    expect(outcomes).toHaveLength(2);
  });

  it('leave the sign-in to the next town alone when the renewal of the earlier one is refused', async () => {
    const outcomes = send(['/a']);
    await refuse('/a');
    store.dispatch(setAuthInfo({ authInfo: record('orlac', { org: 'ORLAC' }) }));
    // A change of town leaves the refresh running, unlike a sign-out; flushing a cancelled request
    // would throw.
    await refuse('/auth/refresh');
    // The search for a newer record can take 900 ms before the failure comes through, close to the
    // default limit of one second, hence the longer one.
    await vi.waitUntil(() => outcomes.length, 3000);
    expect(JSON.parse(localStorage.getItem('nuvik-auth') ?? 'null')?.org).toBe('ORLAC');
  });

  it('go on with the new token when the citizen has signed out and in again', () => {
    const session = TestBed.inject(Sessions).hold();
    store.dispatch(logout());
    store.dispatch(setAuthInfo({ authInfo: record('again') }));
    // Sessions are kept by citizen and town, so signing in again as `camille` in `LORIMONT` finds
    // the same object and gives it the token `again`.
    expect(session.isCurrent()).toBe(true);
    expect(session.accessToken).toBe('again');
  });

  it.each(nextSessions)('renew no sign-in that gave way to %s in another tab', async (name, _) => {
    const others = { nobody: null, 'another citizen': { sub: 'marc' }, 'another town': { org: 'ORLAC' } };
    const other = others[name as keyof typeof others];
    if (other) storeFromOtherTab(other);
    else localStorage.removeItem('nuvik-auth');
    const stored = localStorage.getItem('nuvik-auth');
    send(['/a']);
    await refuse('/a');
    server.expectOne(`${gateway}/auth/refresh`).flush(record('new'));
    await settle();
    server.expectOne(`${gateway}/a`).flush('a');
    // The tab goes on with its renewed token, yet the stored text stays exactly as the other tab
    // left it, be it a different record or none.
    expect(localStorage.getItem('nuvik-auth')).toBe(stored);
  });

  // The columns after the name are the changes to the other tab's record, the access token left in
  // the storage, and whether this tab stays signed in. `{}` means an unchanged citizen and town,
  // `undefined` no record.
  it.each([
    ['nobody', undefined, null, false],
    ['the same citizen', {}, 'other-tab', true],
    ['another citizen', { sub: 'marc' }, 'other-tab', false],
  ])('hear late of a sign-out after which %s signed in', async (_, changes, stored, staysSignedIn) => {
    if (changes) storeFromOtherTab(changes);
    else localStorage.removeItem('nuvik-auth');
    // The event is raised by hand, since a window hears nothing of its own writes. It reports a
    // removal, but the storage may hold a newer record by now, and that decides the result.
    window.dispatchEvent(new StorageEvent('storage', { key: 'nuvik-auth', newValue: null }));
    await settle();
    expect(JSON.parse(localStorage.getItem('nuvik-auth') ?? 'null')?.accessToken ?? null).toBe(stored);
    expect(!!TestBed.inject(Sessions).current().citizen).toBe(staysSignedIn);
  });

  // `null` stands for an absent header. The position travels only where the program adds its own
  // token, while language and application go with all four requests, even to the foreign host.
  it.each([
    ['the gateway', `${gateway}/x`, {}, { Authorization: 'Bearer old', Geolocation: '46.8,-71.2' }],
    ['a foreign host', 'https://elsewhere.example/x', {}, { Authorization: null, Geolocation: null }],
    [
      'a signature of its own',
      `${gateway}/x`,
      { Authorization: 'Own' },
      { Authorization: 'Own', Geolocation: null },
    ],
    ['anonymity', `${gateway}/x`, { 'x-ignore-auth': 'true' }, { Authorization: null, Geolocation: null }],
  ])('carry the right headers for %s', (_, url, headers, expected) => {
    store.dispatch(setProfile({ profile: { _id: 'camille' } }));
    store.dispatch(updateUserGeolocation({ location: { lat: 46.8, lng: -71.2 } }));
    http.get(url, { headers }).subscribe();
    const { request } = server.expectOne(url);
    for (const [name, value] of Object.entries(expected)) expect(request.headers.get(name)).toBe(value);
    expect(request.headers.get('Accept-Language')).toBe('fr');
    expect(request.headers.get('X-Application')).toBe('user');
  });

  it('leave a refusal to callers that sign for themselves, to the sign-in, and to visitors', async () => {
    const refused: string[] = [];
    // Hides the outer `refuse`: this one also sends the request and does not settle, so the error
    // has to reach the caller during `flush` to keep the order checked below.
    const refuse = (path: string, headers = {}) => {
      http.get(gateway + path, { headers }).subscribe({ error: () => refused.push(path) });
      server.expectOne(gateway + path).flush(null, unauthorised);
    };
    refuse('/own', { Authorization: 'Own' });
    refuse('/anonymous', { 'x-ignore-auth': 'true' });
    refuse('/auth/signin');
    store.dispatch(logout());
    await settle();
    refuse('/public');
    expect(refused).toEqual(['/own', '/anonymous', '/auth/signin', '/public']);
  });
});
