/*
 * Checks how `UserServiceImpl` ties its requests to whoever is signed in, using a fake HTTP
 * backend and a store that holds the auth state alone. Sign-ins and sign-outs are dispatched, and
 * answers are released by hand, so each case decides what happens while a request is still open.
 * `verify` then demands that each request was matched, even one that is left unanswered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { clearAuthState, setAuthInfo } from '@core/store/auth/auth.actions';
import { authReducer } from '@core/store/auth/auth.reducer';
import type { AuthInfo, UserPreferences } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { catchError, concat, map, of } from 'rxjs';
import { UserServiceImpl } from './user.service.impl';

describe('UserServiceImpl', () => {
  let http: HttpTestingController;
  let service: UserServiceImpl;
  let store: Store;

  const signIn = (sub: string) => store.dispatch(setAuthInfo({ authInfo: { sub } as AuthInfo }));
  // Matching the end of the address leaves out `/profile/anna`, where updates go.
  const answerProfile = (_id: string) => http.expectOne(({ url }) => url.endsWith('/profile')).flush({ _id });
  const refuseProfile = () =>
    http
      .expectOne(({ url }) => url.endsWith('/profile'))
      .flush(null, { status: 500, statusText: 'Server Error' });

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer }),
        UserServiceImpl,
      ],
    });
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(UserServiceImpl);
    store = TestBed.inject(Store);
  });

  afterEach(() => http.verify());

  it('delivers the profile of each user who signs in, and none of a user who left', () => {
    const profiles: string[] = [];
    service.getProfile().subscribe(({ _id }) => profiles.push(_id));
    signIn('anna');
    answerProfile('anna');
    store.dispatch(clearAuthState());

    signIn('ben');
    const late = http.expectOne(({ url }) => url.endsWith('/profile'));
    store.dispatch(clearAuthState());
    // Signing out unsubscribes from the open read, which aborts the request, so Ben's profile can
    // no longer arrive.
    expect(late.cancelled).toBe(true);

    signIn('anna');
    answerProfile('anna');
    // Anna appears twice because the sign-outs in between changed the user id; her return counts
    // as a new sign-in.
    expect(profiles).toEqual(['anna', 'anna']);
  });

  it('serves the next sign-in after a profile that could not be read', () => {
    const events: string[] = [];
    service
      .getProfile()
      .pipe(
        map(({ _id }) => _id),
        catchError((_failure, later$) => concat(of('failed'), later$)),
      )
      .subscribe((event) => events.push(event));
    signIn('anna');
    refuseProfile();
    // The read is repeated once before it gives up, so it takes two refusals to produce one
    // 'failed'.
    refuseProfile();
    // The new subscription hears 'anna' again at once. It must not ask for her, or a broken
    // gateway would be called in a loop.
    http.expectNone(() => true);

    signIn('ben');
    refuseProfile();
    refuseProfile();
    store.dispatch(clearAuthState());
    // Ben's failure is forgotten once he has signed out, so the same id is asked for again.
    signIn('ben');
    answerProfile('ben');
    expect(events).toEqual(['failed', 'failed', 'ben']);
  });

  it('drops a profile that was read while a write was under way, and reads it again', () => {
    const names: unknown[] = [];
    service.getProfile().subscribe(({ firstName }) => names.push(firstName));
    signIn('anna');
    const early = http.expectOne(({ method }) => method === 'GET');
    service.updateProfile({ firstName: 'New' }).subscribe();
    const write = http.expectOne(({ method }) => method === 'PATCH');
    // This answer may predate the write, so it is dropped. The next read waits until the PATCH has
    // ended, which is why no request is open yet.
    early.flush({ _id: 'anna', firstName: 'Old' });
    http.expectNone(() => true);
    write.flush({ _id: 'anna', firstName: 'New' });
    http.expectOne(({ method }) => method === 'GET').flush({ _id: 'anna', firstName: 'New' });
    expect(names).toEqual(['New']);
  });

  it('does not let the next citizen wait for what the former one still saves', () => {
    const names: string[] = [];
    service.getProfile().subscribe(({ _id }) => names.push(_id));
    signIn('anna');
    answerProfile('anna');
    service.updateProfile({ firstName: 'New' }).subscribe();
    signIn('ben');
    answerProfile('ben');
    expect(names).toEqual(['anna', 'ben']);
    // Anna's update is still open here. Matching it shows that Ben's read did not wait for it, and
    // satisfies `verify`.
    http.expectOne(({ method }) => method === 'PATCH');
  });

  it('merges changed preferences into those of the gateway', () => {
    const reminder = (type: string, delayAmount: number) => ({ type, delayAmount, channels: [] });
    signIn('anna');
    service
      .updateProfile({
        preferences: {
          language: 'fr',
          areas: [{ organisation: 'ORLAC', area: 'south' }],
          reminders: [reminder('PARKING', 2)],
        } as UserPreferences,
      })
      .subscribe();
    const organisations = [{ tag: 'KESTRIN', order: 0 }];
    const areas = ['ORLAC', 'KESTRIN'].map((organisation) => ({ organisation, area: 'north' }));
    const reminders = [reminder('PARKING', 1), reminder('CARD', 1)];
    http
      .expectOne(({ method }) => method === 'GET')
      .flush({ _id: 'anna', preferences: { language: 'en', organisations, areas, reminders } });
    // The changes are laid over what the GET returned. Language goes from 'en' to 'fr', and the
    // untouched organisations stay. Areas are matched by organisation, so ORLAC turns 'south' in
    // its place while KESTRIN keeps 'north'. Reminders are matched by type: the new PARKING with
    // delay 2 replaces the one with delay 1 and moves behind CARD.
    expect(http.expectOne(({ method }) => method === 'PATCH').request.body).toEqual({
      preferences: {
        language: 'fr',
        organisations,
        areas: [{ organisation: 'ORLAC', area: 'south' }, areas[1]],
        reminders: [reminder('CARD', 1), reminder('PARKING', 2)],
      },
    });
  });

  it('sends an update once, for the user who is signed in when it can go out', () => {
    service.updateProfile({ firstName: 'Anna' }).subscribe();
    http.expectNone(() => true);
    signIn('anna');
    signIn('ben');
    // The update waited for Anna and went out under her id; Ben's sign-in neither repeats nor
    // redirects it.
    const [update, ...others] = http.match(() => true);
    expect(update.request.url).toMatch(/\/profile\/anna$/);
    expect(others).toEqual([]);
  });
});
