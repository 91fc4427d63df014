import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Business } from '@models';
import type { DayHours } from './opening-hours';
import { shareBusiness } from './share-business';

/** Lies on the picture of a shop, which may itself lead somewhere. */
@Component({
  selector: 'app-business-share-button',
  template: `
    <button type="button" aria-label="Share" class="nuvik-icon-button" (click)="share($event)">
      <img alt="" draggable="false" width="22" height="22" src="assets/icons/share.svg" />
    </button>
  `,
  styles: `
    :host {
      position: absolute;
      top: 8px;
      right: 8px;
      z-index: 1;
    }

    button {
      background: var(--surface);
      box-shadow: var(--shadow);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessShareButtonComponent {
  readonly business = input.required<Business>();
  /** Today's hours; without them the shop counts as closed. */
  readonly today = input<DayHours>();

  protected share(event: Event): void {
    event.stopPropagation();
    void shareBusiness(this.business(), this.today());
  }
}
