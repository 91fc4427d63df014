import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What a kind of collection is known by: its icon on a rounded triangle in its colour. */
@Component({
  selector: 'app-collection-sign',
  template: `
    <svg viewBox="0 0 48 40" width="48" height="40" aria-hidden="true">
      <path
        d="M24 6 6 34h36z"
        stroke-width="12"
        stroke-linejoin="round"
        [attr.fill]="color()"
        [attr.stroke]="color()"
      />
    </svg>
    <span [class]="icon()" aria-hidden="true"></span>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;

      > * {
        grid-area: 1 / 1;
      }
    }

    span {
      padding-top: 4px;
      font-size: 1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionSignComponent {
  readonly color = input.required<string>();
  readonly icon = input.required<string>();
}
