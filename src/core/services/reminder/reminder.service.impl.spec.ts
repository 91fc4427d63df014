import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { setProfile } from '@core/store/user/user.actions';
import { userReducer } from '@core/store/user/user.reducer';
import { NotificationChannel, ReminderType } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { ReminderServiceImpl } from './reminder.service.impl';
import { CONFIRM_DIALOG } from './reminder.service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class QuestionComponent {
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- as the real dialog
  readonly onSubmit = output<boolean>();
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
});
