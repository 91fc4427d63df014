import { TestBed } from '@angular/core/testing';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { reducers } from '@core/store/app.state';
import { setProfile } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { of, Subject, throwError } from 'rxjs';
import { formatOrgNames } from './my-cities';
import { MyCitiesService } from './my-cities.service';

describe('the changes of my cities', () => {
  const gateway = {
    updateProfileOrganisationsOrder: vi.fn<UserService['updateProfileOrganisationsOrder']>(),
    deleteProfileOrganisation: vi.fn<UserService['deleteProfileOrganisation']>(),
  };
  const messages = { error: vi.fn() };
  let service: MyCitiesService;

  const shown = () =>
    TestBed.inject(Store)
      .selectSignal(selectProfile)()
      ?.preferences?.organisations?.map(({ tag }) => tag);
  const sent = () =>
    gateway.updateProfileOrganisationsOrder.mock.calls.map(([, order]) => order.map(({ tag }) => tag));

  beforeEach(() => {
    vi.resetAllMocks();
    vi.spyOn(console, 'error').mockReturnValue();
    TestBed.configureTestingModule({
      providers: [
        provideStore(reducers),
        provideTranslateService(),
        { provide: UserService, useValue: gateway },
        { provide: MessageService, useValue: messages },
      ],
    });
    const organisations = ['A', 'B', 'HIDDEN', 'C'].map((tag, order) => ({ tag, order }));
    TestBed.inject(Store).dispatch(setProfile({ profile: { _id: 'me', preferences: { organisations } } }));
    service = TestBed.inject(MyCitiesService);
  });

  it('keeps the cities that are not on screen when the others change places', async () => {
    gateway.updateProfileOrganisationsOrder.mockReturnValue(of({}));
    await expect(service.reorder(['C', 'A', 'B'])).resolves.toBe(true);
    expect(gateway.updateProfileOrganisationsOrder).toHaveBeenCalledWith('me', [
      { tag: 'C', order: 0 },
      { tag: 'A', order: 1 },
      { tag: 'B', order: 2 },
      { tag: 'HIDDEN', order: 3 },
    ]);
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

  it('sends no order with a city that is being removed', async () => {
    const answers: Record<string, Subject<unknown>> = { A: new Subject(), B: new Subject() };
    gateway.deleteProfileOrganisation.mockImplementation((_, tag) => answers[tag]);
    gateway.updateProfileOrganisationsOrder.mockReturnValue(of({}));
    const removal = service.remove(['A', 'B']);
    const order = service.reorder(['C', 'B', 'A']);
    await Promise.resolve();
    answers['A'].next({});
    answers['B'].error(new Error('refused'));

    await expect(removal).resolves.toEqual(['A']);
    await order;
    expect(sent()).toEqual([['C', 'B', 'HIDDEN']]);
    expect(shown()).toEqual(['C', 'B', 'HIDDEN']);
  });
});

it.each([
  [['Lorimont'], '<strong>Lorimont</strong>'],
  [['Lorimont', 'Orlac'], '<strong>Lorimont</strong> and <strong>Orlac</strong>'],
  [['Lorimont', 'Orlac', 'Qora'], '<strong>Lorimont, Orlac</strong> and <strong>Qora</strong>'],
])('%s reads as %s', (names, text) => {
  expect(formatOrgNames(names, 'and')).toBe(text);
});
