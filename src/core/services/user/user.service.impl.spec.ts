import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { clearAuthState, setAuthInfo } from '@core/store/auth/auth.actions';
import { authReducer } from '@core/store/auth/auth.reducer';
import type { AuthInfo } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { catchError, concat, map, of } from 'rxjs';
import { UserServiceImpl } from './user.service.impl';

describe('UserServiceImpl', () => {
  let http: HttpTestingController;
  let service: UserServiceImpl;
  let store: Store;

  const signIn = (sub: string) => store.dispatch(setAuthInfo({ authInfo: { sub } as AuthInfo }));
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
    expect(late.cancelled).toBe(true);

    signIn('anna');
    answerProfile('anna');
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
    refuseProfile();
    http.expectNone(() => true);

    signIn('ben');
    refuseProfile();
    refuseProfile();
    store.dispatch(clearAuthState());
    signIn('ben');
    answerProfile('ben');
    expect(events).toEqual(['failed', 'failed', 'ben']);
  });

  it('sends an update once, for the user who is signed in when it can go out', () => {
    service.updateProfile({ firstName: 'Anna' }).subscribe();
    http.expectNone(() => true);
    signIn('anna');
    signIn('ben');
    const [update, ...others] = http.match(() => true);
    expect(update.request.url).toMatch(/\/profile\/anna$/);
    expect(others).toEqual([]);
  });
});
