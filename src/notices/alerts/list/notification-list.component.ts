/*
 * Lists the current notices grouped by day, with titles in the user's language, and reports the
 * visit to analytics. Notices, their loaded flag and the organisation's name come from the store,
 * and a separate service tells whether the notices are missing. Those flags form the source that
 * drives the load state, whose reload dispatches the request for notices again. The page view is
 * reported at construction, the count of recent notices from an effect that follows the list.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { getNotifications } from '@core/store/notifications/notifications.actions';
import {
  selectNotifications,
  selectNotificationsLoaded,
} from '@core/store/notifications/notifications.selectors';
import { NotificationBannerComponent } from '@features/shell';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type LoadSource, LoadStateComponent } from '@shared/load-state/load-state.component';
import { countRecent, groupByDay } from '../notice-days';

/** What the organisation tells its citizens at the moment, day by day. */
@Component({
  selector: 'app-notification-list',
  imports: [LoadStateComponent, NotificationBannerComponent, RouterLink, TranslatePipe],
  templateUrl: './notification-list.component.html',
  styleUrl: './notification-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationListComponent {
  private readonly store = inject(Store);
  private readonly organisationName = this.store.selectSignal(selectOrganisationName);
  private readonly reportPage = injectReport('Page View');
  private readonly reportNotices = injectReport('Notifications');
  private readonly language = inject(TranslateService).currentLang;

  private readonly notifications = this.store.selectSignal(selectNotifications);
  private readonly isLoaded = this.store.selectSignal(selectNotificationsLoaded);
  private readonly isMissing = inject(NotificationSettingsService).noticesMissing;
  protected readonly source: LoadSource = {
    isLoading: () => !this.isLoaded(),
    hasValue: () => this.isLoaded(),
    // Counts as an error only after loading has ended, so a missing flag does not show while the
    // notices are still on their way.
    error: () => this.isLoaded() && this.isMissing(),
    reload: () => this.store.dispatch(getNotifications()),
  };
  protected readonly days = computed(() => {
    // Reading the language here makes the titles recompute when it changes; English stands in
    // until one is set. One formatter serves all the days of a run.
    const format = new Intl.DateTimeFormat(this.language() ?? 'en', {
      year: 'numeric',
      month: 'long',
      day: 'numeric',
    });
    return groupByDay(this.notifications()).map(({ startDate, notifications }) => ({
      notifications,
      title: format.format(new Date(startDate)),
    }));
  });

  constructor() {
    this.reportPage('Page_List_Notification', 'Notifications page loaded', this.city());
    effect(() => {
      const recentNotifications = countRecent(this.notifications());
      // city() reads the organisation's name; untracked, a later change of name alone does not
      // send the report again.
      untracked(() =>
        this.reportNotices('List_Recent_Notifications', 'List of Recent Notifications', {
          ...this.city(),
          recentNotifications,
        }),
      );
    });
  }

  private city() {
    // With `||` an empty name also gives 'unknown city', which `??` would let through.
    return { city: this.organisationName() || 'unknown city' };
  }
}
