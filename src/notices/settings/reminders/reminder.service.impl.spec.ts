/*
 * Checks whether the service finds a channel on the parking reminder, and whether it warns or
 * opens the reminder dialog. The store runs with the real reducers and signIn fills it, while
 * router, translation and dialogs are mocks. Those mocks are shared by the cases, so their calls
 * must be cleared before they are counted.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { authReducer } from '@core/store/auth/auth.reducer';
import { setProfile } from '@core/store/user/user.actions';
import { userReducer } from '@core/store/user/user.reducer';
import { NotificationChannel, ReminderType } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { of } from 'rxjs';
import { ReminderServiceImpl } from './reminder.service.impl';

describe('ReminderServiceImpl', () => {
  const navigate = vi.fn();
  const open = vi.fn();
  const confirm = vi.fn();
  // The arguments of one navigate call, written as an entry of mock.calls.
  const settings = [['/profile/settings'], { queryParams: { tab: 'reminders' } }];

  beforeEach(() => {
    navigate.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: authReducer, user: userReducer }),
        ReminderServiceImpl,
        { provide: Router, useValue: { navigate } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        { provide: MatDialog, useValue: { open } },
        { provide: DialogsService, useValue: { confirm } },
      ],
    });
  });

  const signIn = (channels?: NotificationChannel[]) => {
    // Without channels the profile has no reminders at all, while an empty array is truthy and
    // gives a reminder with no channels. The tests below expect a dialog for the first and a
    // warning for the second.
    const reminders = channels && [{ type: ReminderType.PARKING_EXPIRATION, delayAmount: 300, channels }];
    TestBed.inject(Store).dispatch(setProfile({ profile: { _id: '1', preferences: { reminders } } }));
  };

  it.each([
    [undefined, false],
    [[], false],
    [[NotificationChannel.EMAIL], true],
  ])('with the channels %j of the parking reminder', (channels, isActive) => {
    const answer = vi.fn();
    TestBed.inject(ReminderServiceImpl).userHasActiveParkingReminderChannel().subscribe(answer);
    // With no profile yet the service must stay silent and not answer false.
    expect(answer).not.toHaveBeenCalled();
    signIn(channels);
    // Comparing the whole list of calls also rules out a second answer.
    expect(answer.mock.calls).toEqual([[isActive]]);
  });

  it.each([
    [true, [settings]],
    [false, []],
  ])('warns of a reminder without channels; confirmed: %s', (isConfirmed, navigations) => {
    signIn([]);
    confirm.mockReturnValue(of(isConfirmed));
    TestBed.inject(ReminderServiceImpl).openParkingReminderWarningOrSettingsDialogs();
    expect(navigate.mock.calls).toEqual(navigations);
  });

  it.each([undefined, [NotificationChannel.EMAIL]])(
    'opens the reminder with the channels %j',
    async (channels) => {
      signIn(channels);
      // The shared setup clears navigate but not open, so calls from an earlier case would spoil
      // the count below.
      open.mockClear();
      TestBed.inject(ReminderServiceImpl).openParkingReminderWarningOrSettingsDialogs();
      // The dialog need not be open when the method returns, so the test waits for the call.
      await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
      // The profile went in with _id and is expected here with id, so the conversion on the way is
      // checked too.
      expect(open.mock.calls[0][1].data.profile.id).toBe('1');
      expect(navigate).not.toHaveBeenCalled();
    },
  );
});
