import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialog } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { setProfile } from '@core/store/user/user.actions';
import { userReducer } from '@core/store/user/user.reducer';
import { NotificationChannel, ReminderType, type UserProfile } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { ReminderServiceImpl } from './reminder.service.impl';
import { CONFIRM_DIALOG, PARKING_REMINDER_DIALOG } from './reminder.service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class QuestionComponent {
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- as the real dialog
  readonly onSubmit = output<boolean>();
}

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class ReminderComponent {
  readonly data = inject<{ profile: UserProfile }>(MAT_DIALOG_DATA);
}

describe('ReminderServiceImpl', () => {
  const navigate = vi.fn();
  const settings = [['/profile/settings'], { queryParams: { tab: 'reminders' } }];

  beforeEach(() => {
    navigate.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideStore({ user: userReducer }),
        ReminderServiceImpl,
        { provide: Router, useValue: { navigate } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        { provide: CONFIRM_DIALOG, useValue: () => Promise.resolve(QuestionComponent) },
        { provide: PARKING_REMINDER_DIALOG, useValue: () => Promise.resolve(ReminderComponent) },
      ],
    });
  });

  const signIn = (channels?: NotificationChannel[]) => {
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
    expect(answer).not.toHaveBeenCalled();
    signIn(channels);
    expect(answer.mock.calls).toEqual([[isActive]]);
  });

  it.each([
    [true, [settings]],
    [false, []],
  ])('warns of a reminder without channels; confirmed: %s', async (isConfirmed, navigations) => {
    signIn([]);
    TestBed.inject(ReminderServiceImpl).openParkingReminderWarningOrSettingsDialogs();
    const dialog = await vi.waitUntil(() => TestBed.inject(MatDialog).openDialogs[0]);
    (dialog.componentInstance as QuestionComponent).onSubmit.emit(isConfirmed);
    await vi.waitUntil(() => TestBed.inject(MatDialog).openDialogs.length === 0);
    expect(navigate.mock.calls).toEqual(navigations);
  });

  it.each([undefined, [NotificationChannel.EMAIL]])(
    'opens the reminder with the channels %j',
    async (channels) => {
      signIn(channels);
      TestBed.inject(ReminderServiceImpl).openParkingReminderWarningOrSettingsDialogs();
      const dialog = await vi.waitUntil(() => TestBed.inject(MatDialog).openDialogs[0]);
      expect((dialog.componentInstance as ReminderComponent).data.profile.id).toBe('1');
      expect(navigate).not.toHaveBeenCalled();
      dialog.close();
    },
  );
});
