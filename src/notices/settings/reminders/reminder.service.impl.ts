import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { ReminderService } from '@core/services/reminder/reminder.service';
import { selectProfile } from '@core/store/user/user.selectors';
import { type ReminderPreference, ReminderType, type UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { first, map, type Observable } from 'rxjs';

const parkingReminderOf = ({ preferences }: UserProfile): ReminderPreference | undefined =>
  preferences?.reminders?.find(({ type }) => type === ReminderType.PARKING_EXPIRATION);

@Injectable()
export class ReminderServiceImpl extends ReminderService {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly injector = inject(Injector);
  private readonly dialogs = inject(DialogsService);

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
    openLazyDialog(
      this.injector,
      () =>
        import('./parking-reminder-settings-dialog.component').then(
          (m) => m.ParkingReminderSettingsDialogComponent,
        ),
      {
        panelClass: ['parking-reminder-settings-dialog', 'dialog-narrow'],
        autoFocus: false,
        maxWidth: 'calc(100vw - 40px)',
        data: { profile },
      },
    ).subscribe();
  }

  private openWarning(): void {
    const text = (name: string): string => this.translate.instant(`dialogs.parkingReminder.warning.${name}`);
    this.dialogs
      .confirm({
        title: text('title'),
        icon: { name: 'icon-warning', color: '#f03a47' },
        body: text('body'),
        confirm: text('confirm'),
        cancel: text('cancel'),
      })
      .subscribe((isConfirmed) => {
        if (isConfirmed) this.openSettings();
      });
  }

  private openSettings(): void {
    void this.router.navigate(['/profile/settings'], { queryParams: { tab: 'reminders' } });
  }
}
