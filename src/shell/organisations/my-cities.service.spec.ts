import { TestBed } from '@angular/core/testing';
import { MessageService } from '@core/services/message/message.service';
import { ProfileWrites } from '@core/services/user/profile-writes';
import { UserService } from '@core/services/user/user.service';
import { reducers } from '@core/store/app.state';
import { logout, setAuthInfo } from '@core/store/auth/auth.actions';
import { setProfile } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import type { AuthInfo } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, Subject, throwError } from 'rxjs';
import { formatOrgNames } from './my-cities';
import { MyCitiesService } from './my-cities.service';

describe('the changes of my cities', () => {
  const gateway = {
    updateProfileOrganisationsOrder: vi.fn<UserService['updateProfileOrganisationsOrder']>(),
    deleteProfileOrganisation: vi.fn<UserService['deleteProfileOrganisation']>(),
  };
  const messages = { success: vi.fn(), error: vi.fn() };
  /** As the gateway has them, which another device may have changed. */
  let current: string[];
  let service: MyCitiesService;

  const signIn = (user: string, tags: string[]) => {
    const organisations = tags.map((tag, order) => ({ tag, order }));
    const store = TestBed.inject(Store);
    store.dispatch(setAuthInfo({ authInfo: { sub: user } as AuthInfo }));
    store.dispatch(setProfile({ profile: { _id: user, preferences: { organisations } } }));
    current = tags;
  };
  const shown = () =>
    TestBed.inject(Store)
      .selectSignal(selectProfile)()
      ?.preferences?.organisations?.map(({ tag }) => tag);
  const sent = () =>
    gateway.updateProfileOrganisationsOrder.mock.calls.map(([, order]) => order.map(({ tag }) => tag));

  beforeEach(() => {
    vi.resetAllMocks();
    vi.spyOn(console, 'error').mockReturnValue();
    gateway.updateProfileOrganisationsOrder.mockReturnValue(of({}));
    const amend: ProfileWrites['amend'] = (write) =>
      defer(() => write({ _id: 'me', preferences: { organisations: current.map((tag) => ({ tag })) } }));
    TestBed.configureTestingModule({
      providers: [
        provideStore(reducers),
        provideTranslateService(),
        { provide: UserService, useValue: gateway },
        { provide: ProfileWrites, useValue: { amend } },
        { provide: MessageService, useValue: messages },
      ],
    });
    signIn('me', ['A', 'B', 'HIDDEN', 'C']);
    service = TestBed.inject(MyCitiesService);
  });

  it('keeps the cities that are not on screen when the others change places', async () => {
    await expect(service.reorder(['C', 'A', 'B'])).resolves.toBe(true);
    expect(gateway.updateProfileOrganisationsOrder).toHaveBeenCalledWith('me', [
      { tag: 'C', order: 0 },
      { tag: 'A', order: 1 },
      { tag: 'B', order: 2 },
      { tag: 'HIDDEN', order: 3 },
    ]);
  });

  it('neither brings back nor loses what another device has changed', async () => {
    current = ['NEW', 'A', 'C'];
    await service.reorder(['C', 'B', 'A']);
    expect(sent()).toEqual([['C', 'A', 'NEW']]);
    expect(shown()).toEqual(['C', 'A', 'NEW']);
  });

  it('goes back to the order that was saved last when later ones are refused', async () => {
    const first = new Subject();
    gateway.updateProfileOrganisationsOrder
      .mockReturnValueOnce(first)
      .mockReturnValue(throwError(() => new Error('refused')));
    const changes = [
      service.reorder(['B', 'A', 'C']),
      service.reorder(['B', 'C', 'A']),
      service.reorder(['C', 'B', 'A']),
    ];
    expect(shown()).toEqual(['C', 'B', 'A', 'HIDDEN']);
    await Promise.resolve();
    first.next({});
    await expect(Promise.all(changes)).resolves.toEqual([true, false, false]);
    expect(shown()).toEqual(['B', 'A', 'C', 'HIDDEN']);
    expect(messages.error).toHaveBeenCalled();
  });

  it('shows no city again that is removed before its new place is saved', async () => {
    const answers: Record<string, Subject<unknown>> = { A: new Subject(), B: new Subject() };
    gateway.deleteProfileOrganisation.mockImplementation((_, tag) => answers[tag]);
    const removal = service.remove(['A', 'B']);
    const order = service.reorder(['C', 'B', 'A']);
    await Promise.resolve();
    expect(sent()).toEqual([]);
    current = ['B', 'HIDDEN', 'C'];
    answers['A'].next({});
    answers['B'].error(new Error('refused'));

    await expect(removal).resolves.toEqual(['A']);
    await order;
    expect(sent()).toEqual([['C', 'B', 'HIDDEN']]);
    expect(shown()).toEqual(['C', 'B', 'HIDDEN']);
  });

  it('leaves the next citizen alone: neither waits, nor shows or tells anything', async () => {
    const slow = new Subject();
    gateway.updateProfileOrganisationsOrder.mockReturnValueOnce(slow);
    const left = service.reorder(['C', 'B', 'A']);
    await Promise.resolve();
    TestBed.inject(Store).dispatch(logout());
    signIn('next', ['X', 'Y']);

    await expect(service.reorder(['Y', 'X'])).resolves.toBe(true);
    slow.error(new Error('refused'));
    await expect(left).resolves.toBe(false);
    expect(shown()).toEqual(['Y', 'X']);
    expect(messages.error).not.toHaveBeenCalled();
  });
});

it.each([
  [['Lorimont'], '<strong>Lorimont</strong>'],
  [['Lorimont', 'Orlac'], '<strong>Lorimont</strong> and <strong>Orlac</strong>'],
  [['Lorimont', 'Orlac', 'Qora'], '<strong>Lorimont, Orlac</strong> and <strong>Qora</strong>'],
])('%s reads as %s', (names, text) => {
  expect(formatOrgNames(names, 'and')).toBe(text);
});
