/*
 * Shows an icon, a name and an optional line of detail in a bordered box, with room below for
 * whatever the parent projects into it. It only displays its inputs.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What the request is about, as it was chosen. */
@Component({
  selector: 'app-choice-box',
  template: `
    <span aria-hidden="true" [class]="icon() || 'icon-construction'"></span>
    <div>
      <strong>{{ name() }}</strong>
      @if (detail()) {
        <p>{{ detail() }}</p>
      }
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
      padding: 12px 16px;
      border: 1px solid var(--line);
      border-radius: var(--radius);
      background: var(--surface);
    }

    [class^='icon-'] {
      flex: none;
      color: var(--slate);
      font-size: 1.5rem;
    }

    div {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    p {
      color: var(--text-muted);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceBoxComponent {
  /**
   * Left out or empty, it gives way to 'icon-construction'. The styles match class names that
   * begin with 'icon-'.
   */
  readonly icon = input<string>();
  readonly name = input.required<string>();
  readonly detail = input<string>();
}
