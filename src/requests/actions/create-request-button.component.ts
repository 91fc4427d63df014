/*
 * Draws the button that starts a new request and tells the parent when it is clicked. It opens
 * nothing itself, so what follows a click is up to the parent.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-create-request-button',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="nuvik-button nuvik-button--fullwidth" (click)="createRequest.emit()">
      <span class="icon-plus" aria-hidden="true"></span>
      {{ 'user-requests.actions.create-request' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: block;

      @media (max-width: 768px) {
        width: 100%;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreateRequestButtonComponent {
  /**
   * Carries no value; it is purely a signal to act.
   */
  readonly createRequest = output();
}
