/*
 * Pairs each notice with its end in the current language. `notices` chooses the source, `rows`
 * formats it, and `dismiss` records an id that takes a notice out of the emergencies. All of it
 * hangs on signals, so a change of list, language or dismissed ids renews the rows.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { selectActiveNotifications } from '@core/store/notifications/notifications.selectors';
import type { Notice } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { getEndTimeString } from './end-time';

/**
 * Notices as rows: on the notices page those that the page gives it, elsewhere the organisation's emergencies
 * until the citizen closes them.
 */
@Component({
  selector: 'app-notification-banner',
  imports: [RouterLink, TranslatePipe],
  templateUrl: './notification-banner.component.html',
  styleUrl: './notification-banner.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-list]': 'isNotificationsPage()' },
})
export class NotificationBannerComponent {
  readonly isNotificationsPage = input(false, { transform: booleanAttribute });
  readonly notificationsList = input<Notice[]>([]);
  readonly showResume = input(false, { transform: booleanAttribute });

  private readonly active = inject(Store).selectSignal(selectActiveNotifications);
  /** Kept here only: the store's list also counts for the bell. */
  private readonly dismissed = signal<readonly string[]>([]);
  private readonly translate = inject(TranslateService);

  /**
   * May read `notices`, which is declared further down, because a computed runs only once it is
   * read.
   */
  protected readonly rows = computed(() => {
    const language = this.translate.currentLang() ?? 'en';
    return this.notices().map((notice) => ({ notice, end: getEndTimeString(notice.endDate, language) }));
  });

  /**
   * Dismissed ids count for emergencies only; the list that the page gives is shown whole.
   */
  private readonly notices = computed(() =>
    this.isNotificationsPage()
      ? this.notificationsList()
      : this.active().filter(({ id, category }) => category?.isEmergency && !this.dismissed().includes(id)),
  );

  protected dismiss({ id }: Notice): void {
    // A new array, since a signal that gets the same one back notifies nobody.
    this.dismissed.update((ids) => [...ids, id]);
  }
}
