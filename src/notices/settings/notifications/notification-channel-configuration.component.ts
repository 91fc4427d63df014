/*
 * Shows the configured channels as choices and saves each choice by itself. A choice travels from
 * the template through the settings service, and the response is dispatched to the store. What
 * appears as chosen is derived from the profile there, so a failed request leaves the chosen list
 * as it was.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { Underway } from '@core/services/underway';
import { selectConfiguredChannels, selectOrganisationTag } from '@core/store/global/global.selectors';
import { updateUserChannelSubscriptions } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import type { NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { type ChannelChoice, ChannelChoicesComponent } from '../channel-choices.component';

/** Which channels the organisation may use; each choice is saved at once. */
@Component({
  selector: 'app-notification-channel-configuration',
  imports: [ChannelChoicesComponent],
  template: `
    <app-channel-choices
      [channels]="channels() ?? []"
      [chosen]="subscribed()"
      [loading]="loading.ids()"
      (choose)="notificationChannelChange($event)"
      (invalidChannelClicked)="invalidChannelClicked.emit($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class NotificationChannelConfigurationComponent {
  readonly invalidChannelClicked = output<NotificationChannel>();

  private readonly store = inject(Store);
  private readonly sessions = inject(Sessions);
  private readonly settings = inject(NotificationSettingsService);
  private readonly messages = inject(MessageService);
  private readonly report = injectReport('Notification');
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);

  protected readonly channels = this.store.selectSignal(selectConfiguredChannels);
  /**
   * Holds the channels whose request is still running. Because it is kept per channel, one can be
   * saved while another waits.
   */
  protected readonly loading = new Underway<NotificationChannel>();
  /**
   * The profile keeps subscriptions per organisation, and the entry of the current one counts
   * here. Without a profile or such an entry the list is empty and nothing is chosen.
   */
  protected readonly subscribed = computed(() => {
    const subscriptions = this.profile()?.channelSubscriptions ?? [];
    return (
      subscriptions.find(({ organisation }) => organisation === this.organisationTag())?.channelTypes ?? []
    );
  });

  protected notificationChannelChange({ channel, enabled }: ChannelChoice): void {
    const user = this.profile()?.id;
    const org = this.organisationTag();
    // A second choice for a channel that is still being saved is dropped, not queued.
    if (!user || !org || this.loading.has(channel)) return;
    // Reported before the request goes out, so the choice is counted even if saving it fails.
    this.report('Channel_Notifications_Checkbox', 'Notifications Channels ', { enable: enabled, channel });
    this.settings
      .patchNotificationChannelSubscription({ channel, user, enabled })
      .pipe(this.loading.mark(channel), this.sessions.hold().whileHere())
      .subscribe({
        next: (response) => {
          // Uses the tag read before the request, so the response is booked under the organisation
          // it was made for, even if the current one has changed since.
          this.store.dispatch(updateUserChannelSubscriptions({ response, org }));
          this.messages.success();
        },
        error: (failure: unknown) => this.messages.failure(failure, 'frontEnd.common.errors.unknown'),
      });
  }
}
