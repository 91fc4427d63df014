import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';

/** Names a widget and leads to the page that has more of its kind. */
@Component({
  selector: 'app-widget-heading',
  imports: [RouterLink],
  template: `
    <h2>
      <a [routerLink]="route()" (click)="follow.emit()">
        <ng-content /><span class="icon-caret-right" aria-hidden="true"></span>
      </a>
    </h2>
    @if (subtitle()) {
      <p>{{ subtitle() }}</p>
    }
  `,
  styles: `
    @use 'mixins';

    :host {
      display: block;
      margin-bottom: 16px;
    }

    h2 {
      font-size: 1.25rem;
    }

    a {
      @include mixins.touch-area;

      display: inline-flex;
      align-items: center;
      gap: 8px;
      min-height: 24px;
      text-decoration: none;

      &:hover {
        text-decoration: underline;
        text-underline-offset: 4px;
      }
    }

    span {
      font-size: 0.875rem;
    }

    p {
      margin-top: 2px;
      color: var(--text-muted);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WidgetHeadingComponent {
  readonly route = input.required<string>();
  readonly subtitle = input('');
  readonly follow = output();
}
