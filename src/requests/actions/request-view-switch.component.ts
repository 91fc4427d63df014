/*
 * Draws one button per tab and marks the active one, both by class and by its pressed state for
 * screen readers.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { RequestsTab } from '../request-rules';

/** Between everybody's public requests and the citizen's own. */
@Component({
  selector: 'app-request-view-switch',
  imports: [TranslatePipe],
  template: `
    @for (tab of tabs; track tab) {
      <button
        type="button"
        [class.active]="tab === activeTab()"
        [attr.aria-pressed]="tab === activeTab()"
        (click)="activeTab.set(tab)"
      >
        {{ 'user-requests.request-view-switch.' + tab + '-requests' | translate }}
      </button>
    }
  `,
  styleUrl: './request-view-switch.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group' },
})
export class RequestViewSwitchComponent {
  /**
   * As a model it can be bound both ways: a click sets it here and the parent is told. Unbound, it
   * starts at "public".
   */
  readonly activeTab = model<RequestsTab>('public');

  /**
   * Each value is also part of a translation key, as in
   * "user-requests.request-view-switch.my-requests", so a new tab needs its text too.
   */
  protected readonly tabs: RequestsTab[] = ['public', 'my'];
}
