import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { selectNotifications } from '@core/store/notifications/notifications.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';

/** The bell with the number of notices. What a click does is the toolbar's matter. */
@Component({
  selector: 'app-notifications-widget',
  imports: [TranslatePipe],
  template: `
    @let label = 'components.notification-widget.viewNotifications' | translate;
    <button
      type="button"
      class="nuvik-icon-button"
      [title]="label"
      [attr.aria-label]="count() ? label + ' (' + count() + ')' : label"
    >
      <span class="icon-notifications" aria-hidden="true"></span>
      @if (count(); as count) {
        <span class="badge" aria-hidden="true">{{ count }}</span>
      }
    </button>
  `,
  styleUrl: './notifications-widget.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationsWidgetComponent {
  private readonly notifications = inject(Store).selectSignal(selectNotifications);
  protected readonly count = computed(() => this.notifications().length);
}
