import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { formatTimeAmPm, type OpenStatus } from './opening-hours';

/** Open or closed, and what is worth knowing about it: when it opens, or that it closes within the hour. */
@Component({
  selector: 'app-business-status',
  imports: [TranslatePipe],
  template: `
    @let now = status();
    <span [class.open]="now.isOpen">
      {{ (now.isOpen ? 'pages.business-detail.open' : 'pages.business-detail.closed') | translate }}</span
    >
    @if (changesSoon()) {
      :
      @if (now.nextChangeTime) {
        {{ (now.isOpen ? 'pages.business-detail.closesAt' : 'pages.business-detail.opensAt') | translate }}
        {{ nextChange() }}
      } @else {
        {{ now.message }}
      }
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--text-muted);
      font-size: var(--text-small);
    }

    span {
      font-weight: 700;
    }

    .open {
      color: var(--green-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessStatusComponent {
  readonly status = input.required<OpenStatus>();

  protected readonly changesSoon = computed(() => {
    const { isOpen, timeUntilClosing } = this.status();
    return !isOpen || (!!timeUntilClosing && timeUntilClosing.totalMinutes <= 60);
  });
  protected readonly nextChange = computed(() => formatTimeAmPm(this.status().nextChangeTime));
}
