import { TestBed } from '@angular/core/testing';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { GeoidService } from '@core/services/location/location.services';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { ReminderService } from '@core/services/reminder/reminder.service';
import { UserService } from '@core/services/user/user.service';
import { authReducer } from '@core/store/auth/auth.reducer';
import { setAvailableAuthProviders, setOrganisation } from '@core/store/global/global.actions';
import { globalReducer } from '@core/store/global/global.reducer';
import type { OrganisationRecord, SsoProvider } from '@models';
import { Actions } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { of } from 'rxjs';
import { ContextService } from './context.service';

describe('ContextService', () => {
  const account = { identifier: 'anna' };
  const openDialog = vi.fn(() => of(account));
  const bounds = { center: { lat: 1, lon: 2 } };
  const enter = (tag: string) =>
    TestBed.inject(Store).dispatch(
      setOrganisation({ organisation: { _id: tag, tag, bounds } as OrganisationRecord }),
    );

  beforeEach(() => {
    openDialog.mockClear();
    const unused = [GeoidService, MessageService, PaymentService, ReminderService, UserService];
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: authReducer, global: globalReducer }),
        Actions,
        { provide: ExternalAuthService, useValue: { openDialog } },
        ...unused.map((provide) => ({ provide, useValue: {} })),
      ],
    });
  });

  it('tells the organisation as it is now, also before there is one', async () => {
    const context = TestBed.inject(ContextService);
    expect(await context.getOrganisation()).toEqual({});
    enter('QORA');
    expect(await context.getOrganisation()).toEqual({ city: 'QORA', ...bounds });
  });

  it.each([
    ['QORA', account, 1],
    ['LORIMONT', undefined, 0],
  ])('links an account of %s once its sign-in providers are known', (tag, expected, dialogs) => {
    const answer = vi.fn();
    TestBed.inject(ContextService).openLinkAccountDialog().subscribe(answer);
    enter(tag);
    expect(answer).not.toHaveBeenCalled();
    const providers = [{ organisation: 'QORA', provider: 'qora-id' } as SsoProvider];
    TestBed.inject(Store).dispatch(setAvailableAuthProviders({ providers }));
    expect(answer.mock.calls).toEqual([[expected]]);
    expect(openDialog).toHaveBeenCalledTimes(dialogs);
  });
});
