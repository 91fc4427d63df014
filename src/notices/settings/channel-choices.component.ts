/*
 * Offers a checkbox for each channel that can be shown to this citizen. The rows are computed from
 * the given channels, the profile in the store and the push permission. The component saves
 * nothing itself: a permitted change goes out through one output, a refused one through another,
 * and the parent hands the chosen channels back in.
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
import { Capacitor } from '@capacitor/core';
import { selectProfile } from '@core/store/user/user.selectors';
import { Icon, NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { channelIcons, isChannelValidated, phoneOfChannel } from './channel-rules';
import { injectPushPermission } from './push-permission';

export interface ChannelChoice {
  channel: NotificationChannel;
  enabled: boolean;
}

/** Channels to tick. One that cannot reach the citizen yet stays unticked and is reported instead. */
@Component({
  selector: 'app-channel-choices',
  imports: [FormCheckboxComponent, TranslatePipe],
  templateUrl: './channel-choices.component.html',
  styleUrl: './channel-choices.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChannelChoicesComponent {
  readonly channels = input.required<readonly NotificationChannel[]>();
  readonly chosen = input.required<readonly NotificationChannel[]>();
  /** Those whose last choice is still being saved. */
  readonly loading = input<readonly NotificationChannel[]>([]);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly choose = output<ChannelChoice>();
  readonly invalidChannelClicked = output<NotificationChannel>();

  private readonly profile = inject(Store).selectSignal(selectProfile);
  private readonly permission = injectPushPermission();

  protected readonly isTicked = isTicked;
  protected readonly infoIcon = Icon.INFO;
  protected readonly rows = computed(() => {
    const profile = this.profile();
    // Until the profile is loaded nothing can be said about any channel, so there are no rows.
    if (!profile) return [];
    // A channel needs an icon to be listed, and push also needs a device type in the profile: with
    // EMAIL and PUSH given and no device, only EMAIL remains. Push counts as validated by the
    // channel rules, so a missing permission on a phone does not block the tick but marks the row
    // as silent.
    return this.channels()
      .filter((channel) => channelIcons[channel])
      .filter((channel) => channel !== NotificationChannel.PUSH || profile.device?.deviceType)
      .map((channel) => ({
        channel,
        icon: channelIcons[channel],
        phone: phoneOfChannel(profile, channel),
        isValidated: isChannelValidated(profile, channel),
        isSilent:
          channel === NotificationChannel.PUSH &&
          Capacitor.isNativePlatform() &&
          !this.permission.isGranted(),
      }));
  });

  protected change(
    { channel, isValidated }: { channel: NotificationChannel; isValidated: boolean },
    enabled: boolean,
    box: FormCheckboxComponent,
  ): void {
    // Unticking is let through for an unvalidated channel too, so a citizen can drop one that no
    // longer works.
    if (isValidated || !enabled) return this.choose.emit({ channel, enabled });
    // The click has already ticked the box, while the chosen channels stay as they were. No input
    // changes that could untick it, so it is set back by hand.
    box.writeValue(false);
    this.invalidChannelClicked.emit(channel);
  }
}
