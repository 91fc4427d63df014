import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** In place of a list without entries: an icon, and the words inside. */
@Component({
  selector: 'app-empty-state',
  template: `
    <span [class]="icon()" aria-hidden="true"></span>
    <div><ng-content /></div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'empty-state' },
})
export class EmptyStateComponent {
  readonly icon = input.required<string>();
}
