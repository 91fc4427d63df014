/*
 * Edits the parking and card reminders and saves the changed ones with one button. Each reminder
 * has its own form control, and whether that is pristine decides two things: whether a new profile
 * may overwrite it, and whether save sends it. After a successful save the controls that were sent
 * become pristine and follow the profile again.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { updateProfile, updateProfileError, updateProfileSuccess } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { type NotificationChannel, type ReminderPreference, ReminderType } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { filter } from 'rxjs';
import { FormReminderConfigurationComponent } from './form-reminder-configuration.component';
import { reminderOf } from './reminder-rules';

/**
 * Gathers what one section of the template needs. The name becomes part of the translation keys,
 * so parking leads to the header under reminders.parking. The delay of 0 and the empty channel
 * list hold until the first profile arrives; the control is still pristine then and is reset.
 */
const reminder = (type: ReminderType, name: string) => ({
  type,
  header: `pages.notificationSettings.tabs.reminders.${name}.header`,
  subheader: `pages.notificationSettings.tabs.reminders.${name}.subheader`,
  control: new FormControl<ReminderPreference>({ delayAmount: 0, channels: [], type }, { nonNullable: true }),
});

/** The reminders that go out before a parking or a card runs out. */
@Component({
  selector: 'app-notification-settings-reminders',
  imports: [FormReminderConfigurationComponent, LoadingButtonComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <div role="status">
      @if (dirty()) {
        <p class="unsaved">{{ 'common.dontForgetToSaveChanges' | translate }}</p>
      }
    </div>
    @for (reminder of reminders; track reminder.type) {
      <section class="box" role="group" [attr.aria-labelledby]="reminder.type">
        <h2 [id]="reminder.type">{{ reminder.header | translate }}</h2>
        <p class="about">{{ reminder.subheader | translate }}</p>
        <app-form-reminder-configuration
          [reminderType]="reminder.type"
          [label]="reminder.subheader | translate"
          [formControl]="reminder.control"
          (invalidChannelClicked)="invalidChannelClicked.emit($event)"
        />
      </section>
    }
    <button type="button" class="save nuvik-button" [appLoadingButton]="loading()" (click)="save()">
      {{ 'common.save' | translate }}
    </button>
  `,
  styleUrl: '../settings-tab.scss',
  styles: `
    .about {
      margin-bottom: 16px;
      color: var(--text-muted);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationSettingsRemindersComponent {
  readonly invalidChannelClicked = output<NotificationChannel>();

  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly reminders = [
    reminder(ReminderType.PARKING_EXPIRATION, 'parking'),
    reminder(ReminderType.CARD_EXPIRATION, 'cards'),
  ];
  protected readonly loading = signal(false);

  constructor() {
    inject(Store)
      .select(selectProfile)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((profile) => {
        // Runs for each profile the store gives out, not just the first. A control with unsaved
        // edits is passed over, so a change of the profile elsewhere does not wipe them. The reset
        // leaves the control pristine, so the next profile can fill it too.
        for (const { control, type } of this.reminders)
          if (control.pristine) control.reset(reminderOf(profile, type));
      });
  }

  /**
   * A method and not a computed, since the state of a form control is not a signal and a computed
   * would keep its first answer.
   */
  protected dirty(): boolean {
    return this.reminders.some(({ control }) => control.dirty);
  }

  protected save(): void {
    if (this.loading()) return;
    this.loading.set(true);
    // A reminder that was never set stays so: an empty one would count as switched off.
    const sent = this.reminders.filter(({ control }) => control.dirty).map(({ control }) => control.value);
    this.sender
      .send(
        updateProfile({ payload: { preferences: { reminders: sent } } }),
        updateProfileSuccess,
        updateProfileError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((answer) => {
        this.loading.set(false);
        // Leaving here keeps the controls dirty, so the edits stay and go along with the next
        // save.
        if ('error' in answer) return this.messages.failure(answer.error, 'frontEnd.common.errors.unknown');
        // What was changed since the request stays unsaved.
        for (const { control } of this.reminders) if (sent.includes(control.value)) control.markAsPristine();
        this.messages.customSuccess(this.translate.instant('frontEnd.messages.reminderPreferencesUpdated'));
      });
  }
}
