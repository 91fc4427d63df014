import { TestBed } from '@angular/core/testing';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { ProfileWrites } from '@core/services/user/profile-writes';
import { UserService } from '@core/services/user/user.service';
import type { ProfileAnswer, ProfileChanges } from '@models';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { defer, of, Subject } from 'rxjs';
import { ActionSender } from '../action-sender';
import { reducers } from '../app.state';
import { logout } from '../auth/auth.actions';
import {
  getProfile,
  setProfile,
  updateNoticeCategorySubscriptions,
  updateProfile,
  updateProfileError,
  updateProfileSuccess,
} from './user.actions';
import { UserEffects } from './user.effects';
import { selectNoticeCategories, selectProfile, selectSecEmailState } from './user.selectors';

describe('UserEffects', () => {
  const sent: ProfileChanges[] = [];
  const patchNoticeCategories = vi.fn((categories: string[]) => of(categories));
  /** The notices that the citizen follows, as the gateway has them. */
  let current: string[];
  // Belongs to the request started last, so `answer` always settles that one.
  let answers: Subject<ProfileAnswer>;
  let store: Store;

  beforeEach(() => {
    sent.length = 0;
    const answer = () => (answers = new Subject());
    const userService = {
      getProfile: answer,
      // `defer` records the change on subscription, so `sent` lists what has really gone out and
      // not what still waits.
      updateProfile: (changes: ProfileChanges) => defer(() => (sent.push(changes), answer())),
    };
    // Hands the write a profile with `current` as it is at the call, so a test must set `current`
    // before it dispatches.
    const amend: ProfileWrites['amend'] = (write) => write({ _id: 'anna', noticeCategories: current });
    TestBed.configureTestingModule({
      providers: [
        provideStore(reducers),
        provideEffects(UserEffects),
        { provide: UserService, useValue: userService },
        { provide: PaymentService, useValue: {} },
        { provide: ProfileWrites, useValue: { amend } },
        { provide: NotificationSettingsService, useValue: { patchNoticeCategories } },
      ],
    });
    store = TestBed.inject(Store);
  });

  // Reads the signal once, so each call gives the state at that moment.
  const read = <Value>(selector: (state: object) => Value) =>
    TestBed.runInInjectionContext(() => store.selectSignal(selector))();
  const answer = (profile: ProfileAnswer) => {
    answers.next(profile);
    // Completion, not the value, makes concatMap start the next change, which then puts its own
    // Subject in `answers`.
    answers.complete();
  };
  const signOut = () => store.dispatch(logout());

  // Berthe's change is open and Chloé's waits when the user signs out. The late answer must not
  // bring a profile back, Chloé's change must not be sent, and Denis's change shows that the
  // effect still listens afterwards.
  it('sends each change of the profile in its turn, and none after sign-out', () => {
    for (const firstName of ['Anna', 'Berthe', 'Chloé'])
      store.dispatch(updateProfile({ payload: { firstName } }));
    expect(sent).toEqual([{ firstName: 'Anna' }]);
    answer({ _id: 'anna', firstName: 'Anna' });
    expect(sent).toEqual([{ firstName: 'Anna' }, { firstName: 'Berthe' }]);

    signOut();
    answer({ _id: 'anna', firstName: 'Berthe' });
    expect(read(selectProfile)).toBeUndefined();
    store.dispatch(updateProfile({ payload: { firstName: 'Denis' } }));
    expect(sent.slice(2)).toEqual([{ firstName: 'Denis' }]);
  });

  it('tells each sender the outcome of its own change', () => {
    const outcomes: string[] = [];
    const send = (firstName: string) =>
      TestBed.inject(ActionSender)
        .send(updateProfile({ payload: { firstName } }), updateProfileSuccess, updateProfileError)
        .subscribe({
          next: ({ type }) => outcomes.push(`${firstName}: ${type}`),
          complete: () => outcomes.push(`${firstName}: end`),
        });
    // Has no sender listening. Its success comes first and must not be taken for Anna's, hence the
    // empty outcomes after the first answer.
    store.dispatch(updateProfile({ payload: { preferences: { language: 'fr' } } }));
    send('Anna');
    send('Berthe');
    send('Chloé');
    answer({ _id: 'anna' });
    expect(outcomes).toEqual([]);
    answers.error(new Error('refused'));
    expect(outcomes).toEqual([`Anna: ${updateProfileError.type}`, 'Anna: end']);
    answer({ _id: 'anna' });
    store.dispatch(logout());
    // Chloé's change is open at sign-out, so its sender gets an end without any outcome.
    expect(outcomes.slice(2)).toEqual([`Berthe: ${updateProfileSuccess.type}`, 'Berthe: end', 'Chloé: end']);
  });

  // Compared with the store, the request drops water and adds council. Applied to the gateway's
  // water, roads, culture, that gives roads, culture, council. Snow was not switched here, so its
  // removal elsewhere stands, and culture, unknown to the store, is kept.
  it('switches only those notices that the citizen has switched here', () => {
    store.dispatch(setProfile({ profile: { _id: 'anna', noticeCategories: ['water', 'snow', 'roads'] } }));
    current = ['water', 'roads', 'culture'];
    store.dispatch(updateNoticeCategorySubscriptions({ categories: ['snow', 'roads', 'council'] }));
    expect(patchNoticeCategories).toHaveBeenCalledWith(['roads', 'culture', 'council']);
    expect(read(selectNoticeCategories)).toEqual(['roads', 'culture', 'council']);
  });

  it('knows the secondary e-mail again after each sign-in, and a change of it until it is confirmed', () => {
    const load = (secEmail: string) => {
      store.dispatch(getProfile());
      answer({ _id: 'anna', secEmail });
    };
    load('old@example.com');
    signOut();
    load('old@example.com');
    expect(read(selectSecEmailState)).toEqual({ initialEmail: 'old@example.com', changePending: false });

    store.dispatch(updateProfile({ payload: { secEmail: 'new@example.com' } }));
    answer({ _id: 'anna', secEmail: 'old@example.com' });
    load('old@example.com');
    // Matches only part of the state, because `expires` depends on the clock.
    expect(read(selectSecEmailState)).toMatchObject({ targetEmail: 'new@example.com', changePending: true });
    load('new@example.com');
    // toEqual ignores keys that are undefined, so the cleared `targetEmail` and `expires` do not
    // count as a difference.
    expect(read(selectSecEmailState)).toEqual({ initialEmail: 'new@example.com', changePending: false });
  });
});
