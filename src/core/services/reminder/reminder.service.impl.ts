import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { selectProfile } from '@core/store/user/user.selectors';
import { type NotificationChannel, ReminderType } from '@models';
import { createSelector, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { first, map, type Observable } from 'rxjs';
import { openLazyDialog } from '../lazy-dialog';
import { CONFIRM_DIALOG, ReminderService } from './reminder.service';

/** The reminder before a parking ends, once a profile is there; without channels when none is set. */
const selectParkingReminder = createSelector(
  selectProfile,
  (profile): { channels?: NotificationChannel[] } | undefined =>
    profile && {
      channels: profile.preferences?.reminders?.find(({ type }) => type === ReminderType.PARKING_EXPIRATION)
        ?.channels,
    },
);

@Injectable()
export class ReminderServiceImpl extends ReminderService {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly injector = inject(Injector);
  private readonly loadDialog = inject(CONFIRM_DIALOG);

  userHasActiveParkingReminderChannel(): Observable<boolean> {
    return this.readReminder().pipe(map(({ channels }) => !!channels?.length));
  }

  openParkingReminderWarningOrSettingsDialogs(): void {
    this.readReminder().subscribe(({ channels }) => {
      if (channels?.length === 0) this.openWarning();
      else this.openSettings();
    });
  }

  private readReminder(): Observable<{ channels?: NotificationChannel[] }> {
    return this.store.select(selectParkingReminder).pipe(first(Boolean));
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
