import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { StatusColour } from '../permit-rules';

/** A status in its colour: the dot shows it as it is, the words in a shade that can be read. */
@Component({
  selector: 'app-permit-status',
  template: '<ng-content />',
  styleUrl: './permit-status.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'colour()' },
})
export class PermitStatusComponent {
  readonly colour = input.required<StatusColour>();
}
