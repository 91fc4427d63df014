/*
 * Puts up one box for each configured channel, in the order in which the store lists them. Until
 * both the profile and the channels are there, a spinner takes their place. The boxes are given no
 * inputs: the e-mail and SMS ones, for example, read the profile from the store themselves. A
 * channel that matches no case is passed over silently, so a new one needs its own case here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { selectConfiguredChannels } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EmailChannelComponent } from './email-channel.component';
import { PushChannelComponent } from './push-channel.component';
import { SmsChannelComponent } from './sms-channel.component';
import { VoiceChannelComponent } from './voice-channel.component';

/** Where the citizen makes the organisation's channels usable, a box for each. */
@Component({
  selector: 'app-notification-settings-channels',
  imports: [
    EmailChannelComponent,
    MatProgressSpinner,
    PushChannelComponent,
    SmsChannelComponent,
    TranslatePipe,
    VoiceChannelComponent,
  ],
  template: `
    <h2>{{ 'pages.notificationSettings.channel.heading' | translate }}</h2>
    <p class="lead">{{ 'pages.notificationSettings.channel.preference' | translate }}</p>
    @if (profile() && channels()) {
      @for (channel of channels(); track channel) {
        @switch (channel) {
          @case (all.EMAIL) {
            <app-email-channel />
          }
          @case (all.SMS) {
            <app-sms-channel />
          }
          @case (all.VOICE) {
            <app-voice-channel />
          }
          @case (all.PUSH) {
            <app-push-channel />
          }
        }
      }
    } @else {
      <div class="spinner-area">
        <mat-spinner diameter="32" [attr.aria-label]="'common.loading' | translate" />
      </div>
    }
  `,
  styleUrl: '../settings-tab.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationSettingsChannelsComponent {
  private readonly store = inject(Store);
  /**
   * A template sees only members of its class, so the enum is held here for the cases to compare
   * with.
   */
  protected readonly all = NotificationChannel;
  /**
   * Used here only to hold the boxes back until there is a profile.
   */
  protected readonly profile = this.store.selectSignal(selectProfile);
  /**
   * An empty list counts as loaded and leaves just the heading and the lead. Channels are tracked
   * by their value, so each should occur once.
   */
  protected readonly channels = this.store.selectSignal(selectConfiguredChannels);
}
