/*
 * Offers the delay and the channels of one reminder as a single form control. A value from the
 * outer form arrives in writeValue, which passes the delay on to the inner select control. An edit
 * of either part goes through update, which merges it into the current reminder and hands the
 * whole to choose. Saving is left to the component that owns the outer control.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { selectConfiguredChannels } from '@core/store/global/global.selectors';
import { NotificationChannel, type ReminderPreference, type ReminderType } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormControlBase } from '@shared/forms/form-control';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { type ChannelChoice, ChannelChoicesComponent } from '../channel-choices.component';
import { delaysOf } from './reminder-rules';

/** How long before the event a reminder goes out, and on which channels. */
@Component({
  selector: 'app-form-reminder-configuration',
  imports: [ChannelChoicesComponent, FormSelectComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <app-form-select
      hideLabel
      disableMessages
      [label]="label()"
      [placeholder]="'common.select' | translate"
      [options]="delayOptions()"
      [formControl]="delayAmount"
    />
    @if (channelOptions().length) {
      <app-channel-choices
        [channels]="channelOptions()"
        [chosen]="value()?.channels ?? []"
        [disabled]="channelsDisabled()"
        (choose)="channelSelectionChange($event)"
        (invalidChannelClicked)="invalidChannelClicked.emit($event)"
      />
    } @else {
      <p>{{ 'pages.notificationSettings.tabs.reminders.noChannelsConfigured' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormReminderConfigurationComponent extends FormControlBase<ReminderPreference> {
  readonly reminderType = input.required<ReminderType>();
  readonly label = input.required<string>();
  readonly channelsDisabled = input(false, { transform: booleanAttribute });
  readonly invalidChannelClicked = output<NotificationChannel>();

  private readonly translate = inject(TranslateService);
  private readonly configuredChannels = inject(Store).selectSignal(selectConfiguredChannels);

  /** A reminder comes too often to be read out on the phone. */
  protected readonly channelOptions = computed(() =>
    (this.configuredChannels() ?? []).filter((channel) => channel !== NotificationChannel.VOICE),
  );
  protected readonly delayOptions = computed(() => {
    // Read for its effect alone: instant does not follow the language by itself, so this call
    // makes the labels be worked out again when the language changes.
    this.translate.currentLang();
    // Each entry is a name and a number of seconds. The name finds the translation, the seconds
    // become the value of the option and so the delayAmount.
    return delaysOf(this.reminderType()).map(([name, value]) => ({
      value,
      label: this.translate.instant(`enum.reminderDelayOptions.${name}`) as string,
    }));
  });
  protected readonly delayAmount = new FormControl(0, { nonNullable: true });

  constructor() {
    super();
    // The constructor is an injection context, so takeUntilDestroyed finds the component's
    // DestroyRef without being given one.
    this.delayAmount.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((delayAmount) => this.update({ delayAmount }));
  }

  override writeValue(reminder: ReminderPreference): void {
    super.writeValue(reminder);
    // Without emitEvent: false the new value would come back through valueChanges and pass for a
    // choice of the citizen.
    this.delayAmount.setValue(reminder.delayAmount, { emitEvent: false });
  }

  protected channelSelectionChange({ channel, enabled }: ChannelChoice): void {
    // The channel is taken out first and added again when enabled, so it cannot occur twice:
    // enabling EMAIL in a list that has it leaves one EMAIL. Stored channels that are not among
    // the options stay in the list.
    const others = (this.value()?.channels ?? []).filter((other) => other !== channel);
    this.update({ channels: enabled ? [...others, channel] : others });
  }

  private update(change: Partial<ReminderPreference>): void {
    const reminder = this.value();
    // Until a reminder has been written there is nothing to merge into, and the change is dropped.
    // The copy matters, because the value may be the very object that reminderOf found in the
    // profile.
    if (reminder) this.choose({ ...reminder, ...change });
  }
}
