import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { selectProfile } from '@core/store/user/user.selectors';
import { type ReminderPreference, ReminderType, type UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { first, map, type Observable } from 'rxjs';
import { openLazyDialog } from '../lazy-dialog';
import { CONFIRM_DIALOG, PARKING_REMINDER_DIALOG, ReminderService } from './reminder.service';

const parkingReminderOf = ({ preferences }: UserProfile): ReminderPreference | undefined =>
  preferences?.reminders?.find(({ type }) => type === ReminderType.PARKING_EXPIRATION);

@Injectable()
export class ReminderServiceImpl extends ReminderService {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly injector = inject(Injector);
  private readonly loadDialog = inject(CONFIRM_DIALOG);
  private readonly loadReminderDialog = inject(PARKING_REMINDER_DIALOG);

  userHasActiveParkingReminderChannel(): Observable<boolean> {
    return this.readProfile().pipe(map((profile) => !!parkingReminderOf(profile)?.channels.length));
  }

  openParkingReminderWarningOrSettingsDialogs(): void {
    this.readProfile().subscribe((profile) => {
      if (parkingReminderOf(profile)?.channels.length === 0) this.openWarning();
      else this.openReminder(profile);
    });
  }

  private readProfile(): Observable<UserProfile> {
    return this.store.select(selectProfile).pipe(first(Boolean));
  }

  private openReminder(profile: UserProfile): void {
    openLazyDialog(this.injector, this.loadReminderDialog, {
      panelClass: ['parking-reminder-settings-dialog', 'dialog-narrow'],
      autoFocus: false,
      maxWidth: 'calc(100vw - 40px)',
      data: { profile },
    }).subscribe();
  }

  private openWarning(): void {
    const text = (name: string): string => this.translate.instant(`dialogs.parkingReminder.warning.${name}`);
    openLazyDialog(this.injector, this.loadDialog, {
      panelClass: 'confirm-dialog',
      autoFocus: false,
      width: '100%',
      maxWidth: '580px',
      data: {
        title: text('title'),
        icon: { name: 'icon-warning', color: '#f03a47' },
        body: text('body'),
        buttons: {
          cancel: { text: text('cancel'), class: 'nuvik-button nuvik-button--blue-inversed' },
          confirm: { text: text('confirm'), class: 'nuvik-button nuvik-button--blue' },
        },
      },
    }).subscribe((dialog) => {
      dialog.componentInstance.onSubmit.subscribe((isConfirmed) => {
        dialog.close();
        if (isConfirmed) this.openSettings();
      });
    });
  }

  private openSettings(): void {
    void this.router.navigate(['/profile/settings'], { queryParams: { tab: 'reminders' } });
  }
}
