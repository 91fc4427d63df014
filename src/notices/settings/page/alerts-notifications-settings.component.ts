/*
 * Shows the settings in tabs and keeps the open tab in the address. The query parameter is the one
 * source: choosing a tab navigates, and the changed parameter comes back through the route into
 * tabIndex. A confirmed validation dialog takes the same way to the channels tab.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatTabsModule } from '@angular/material/tabs';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import type { NotificationChannel } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { NotificationSettingsChannelsComponent } from '../channels/notification-settings-channels.component';
import { NotificationSettingsNotificationsComponent } from '../notifications/notification-settings-notifications.component';
import { NotificationSettingsRemindersComponent } from '../reminders/notification-settings-reminders.component';
import { injectValidateChannelDialog } from '../validate-channel-dialog';

/** The names of the tabs in the address, in their order. */
const tabs = ['channels', 'notifications', 'reminders'];

/** How the organisation may reach the citizen, what about, and which reminders go out. */
@Component({
  selector: 'app-alerts-notifications-settings',
  imports: [
    MatTabsModule,
    NotificationSettingsChannelsComponent,
    NotificationSettingsNotificationsComponent,
    NotificationSettingsRemindersComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './alerts-notifications-settings.component.html',
  styleUrl: './alerts-notifications-settings.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertsNotificationsSettingsComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly askToValidate = injectValidateChannelDialog();

  protected readonly isNativeApp = Capacitor.isNativePlatform();
  /**
   * A missing or unknown name gives -1, which Math.max raises to 0, so the first tab opens;
   * reminders gives 2. The route's query map has a value on subscription, as requireSync demands,
   * so the index is a number from the start.
   */
  protected readonly tabIndex = toSignal(
    this.route.queryParamMap.pipe(map((query) => Math.max(0, tabs.indexOf(query.get('tab') ?? '')))),
    { requireSync: true },
  );

  protected tabIndexChange(position: number): void {
    // The tabs also report a change that came from the address.
    if (position === this.tabIndex()) return;
    // The empty path stays on the current route and changes the query alone.
    void this.router.navigate([], { relativeTo: this.route, queryParams: { tab: tabs[position] } });
  }

  protected openValidateChannelDialog(channel: NotificationChannel): void {
    this.askToValidate(channel).subscribe((isConfirmed) => {
      // Position 0 is channels by the order of tabs, so reordering them means changing this
      // number. If that tab is already open, nothing happens.
      if (isConfirmed) this.tabIndexChange(0);
    });
  }
}
