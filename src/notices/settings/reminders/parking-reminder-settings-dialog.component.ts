/*
 * Changes the delay of the parking reminder in a dialog. It starts from the profile in the dialog
 * data, uses the same reminder form as the settings page but with the channels disabled, and sends
 * the result as an updateProfile action. The answer to a save, the way to the reminders tab and
 * the title's close event all end in close, which gives no result to the opener.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { updateProfile, updateProfileError, updateProfileSuccess } from '@core/store/user/user.actions';
import { ReminderType, type UserProfile } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FormReminderConfigurationComponent } from './form-reminder-configuration.component';
import { reminderOf } from './reminder-rules';

/** Changes how long before the end of a parking the citizen is reminded; the settings page has the rest. */
@Component({
  selector: 'app-parking-reminder-settings-dialog',
  imports: [
    DialogTitleComponent,
    FormReminderConfigurationComponent,
    LoadingButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `
    <app-dialog-title [title]="'dialogs.parkingReminder.change.title' | translate" (close)="close()" />
    @let about = 'dialogs.parkingReminder.change.body' | translate;
    <p class="about">{{ about }}</p>
    <app-form-reminder-configuration
      channelsDisabled
      [reminderType]="type"
      [label]="about"
      [formControl]="parking"
    />
    <div class="dialog-actions">
      <button
        type="button"
        class="nuvik-button nuvik-button--blue-inversed"
        [disabled]="loading()"
        (click)="goToReminders()"
      >
        {{ 'dialogs.parkingReminder.change.changeReminders' | translate }}
      </button>
      <button
        type="button"
        class="nuvik-button nuvik-button--blue"
        [appLoadingButton]="loading()"
        (click)="saveReminderPreferences()"
      >
        {{ 'common.confirm' | translate }}
      </button>
    </div>
  `,
  styles: `
    .about {
      margin-bottom: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ParkingReminderSettingsDialogComponent {
  private readonly dialogRef = inject<MatDialogRef<ParkingReminderSettingsDialogComponent>>(MatDialogRef);
  private readonly router = inject(Router);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Must stay above parking, whose first value reads it. Fields are set from top to bottom, so in
   * the other order reminderOf would search for undefined.
   */
  protected readonly type = ReminderType.PARKING_EXPIRATION;
  /**
   * Read once when the dialog is created, so later changes of the profile do not reach it. If the
   * profile has no parking reminder, the control starts with the first delay on offer and no
   * channels.
   */
  protected readonly parking = new FormControl(
    reminderOf(inject<{ profile: UserProfile }>(MAT_DIALOG_DATA).profile, this.type),
    { nonNullable: true },
  );
  protected readonly loading = signal(false);

  /**
   * Closing the dialog before the answer arrives ends the subscription, and then neither message
   * is shown.
   */
  protected saveReminderPreferences(): void {
    if (this.loading()) return;
    this.loading.set(true);
    // The whole reminder is sent, not just the delay. If it had a delay of 300 and EMAIL, and 600
    // is chosen, then 600 goes out together with EMAIL. The card reminder is not part of the list.
    const reminders = [this.parking.value];
    this.sender
      .send(
        updateProfile({ payload: { preferences: { reminders } } }),
        updateProfileSuccess,
        updateProfileError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        if (type === updateProfileSuccess.type) this.messages.success();
        else this.messages.error(this.translate.instant('frontEnd.common.errors.unknown'));
        // Closes after a failure as well, which is why loading is not set back to false.
        this.close();
      });
  }

  protected goToReminders(): void {
    // The tab name has to be one that the settings page lists, since that page opens its first tab
    // for an unknown one.
    void this.router.navigate(['/profile/settings'], { queryParams: { tab: 'reminders' } });
    this.close();
  }

  protected close(): void {
    this.dialogRef.close();
  }
}
