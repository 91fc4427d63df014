/*
 * Shows a single notice and reports its opening to analytics. The record helper gets two ways to
 * the notice: a search of the notices in the store, and a request to the gateway by id. Its item
 * and load state feed the template, and an effect sends the event once both the notice and the
 * organisation are there.
 */
import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import { GaService } from '@core/services/analytics/ga.service';
import { isRefusal } from '@core/services/failure';
import { ActionSender } from '@core/store/action-sender';
import { selectOrganisation } from '@core/store/global/global.selectors';
import {
  addNotification,
  getNotificationById,
  getNotificationByIdError,
} from '@core/store/notifications/notifications.actions';
import { selectNotifications } from '@core/store/notifications/notifications.selectors';
import type { Notice, Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { map } from 'rxjs';
import { injectOpenedRecord } from '../../opened-record';
import { LocalizedDatePipe } from '../localized-date.pipe';

/** One notice in full: an active one, or one that has ended since it was sent. */
@Component({
  selector: 'app-notification-detail',
  imports: [LoadStateComponent, LocalizedDatePipe, RichTextComponent, RouterLink, TranslatePipe],
  templateUrl: './notification-detail.component.html',
  styleUrl: './notification-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationDetailComponent {
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly analytics = inject(GaService);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly notifications = this.store.selectSignal(selectNotifications);

  private readonly opened = injectOpenedRecord<Notice>({
    // The opened id is text, so the notice's own id is turned into text before the strict
    // comparison; a numeric 42 would otherwise not match "42".
    find: (noticeId) => this.notifications().find(({ id }) => String(id) === noticeId),
    fetch: (id) =>
      this.sender.send(getNotificationById({ id }), addNotification, getNotificationByIdError).pipe(
        map((answer) => {
          // The answer is one of two actions; only the successful one has a `notification` member,
          // which also narrows the type for the lines below.
          if ('notification' in answer) return answer.notification;
          // A refusal becomes null, an answer without a notice, while other errors are thrown on
          // so that they stay failures of the stream.
          if (isRefusal(answer.error)) return null;
          throw answer.error;
        }),
      ),
  });
  protected readonly notification = this.opened.item;
  protected readonly load = this.opened.load;

  constructor() {
    effect(() => {
      const organisation = this.organisation();
      const notice = this.notification();
      this.notifications();
      // The organisation is an empty record until it loads, so its tag shows that it has arrived.
      // Untracked keeps signals read while reporting from becoming dependencies of the effect.
      if (notice && organisation.tag) untracked(() => this.trackNotificationOpened(notice, organisation));
    });
  }

  private trackNotificationOpened({ title, category }: Notice, { name }: Partial<Organisation>): void {
    this.analytics.event('Notification_Opened', {
      event_category: 'Notification Interaction',
      event_label: `Notification Opened: ${title || 'Unknown Title'}`,
      notification_category: category?.name ?? 'No Category',
      city: name ?? 'Unknown City',
    });
  }
}
