/*
 * Draws a button with an icon and a text, both chosen by the parent, and reports presses without a
 * value.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** The one thing that a page invites to. */
@Component({
  selector: 'app-cta-button',
  template: `
    <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="btnCommand.emit()">
      <span aria-hidden="true" [class]="btnIcon()"></span>
      {{ btnText() }}
    </button>
  `,
  styles: `
    button {
      border-color: var(--green);
      background: var(--surface);
      color: var(--text);
    }

    span {
      color: var(--green-strong);
      font-size: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CtaButtonComponent {
  readonly btnText = input.required<string>();
  /**
   * Used as the class of a span hidden from screen readers, so the meaning must be in btnText.
   */
  readonly btnIcon = input('');
  readonly btnCommand = output();
}
