import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type RequestState, RequestStateId } from '@models';
import { baseStateOf } from '../request-rules';

const icons = {
  [RequestStateId.NotStarted]: 'icon-minus',
  [RequestStateId.InProgress]: 'icon-refresh',
  [RequestStateId.Pending]: 'icon-pause',
  [RequestStateId.Completed]: 'icon-check',
};

/** The state that a request is in. Organisations tell several apart that share a sign, so its name stands beside it. */
@Component({
  selector: 'app-state-indicator',
  template: `
    <span class="sign" aria-hidden="true" [class.sign--ring]="!isUnderWay()" [class]="getStateIcon()"></span>
    <span class="name">{{ state().name }}</span>
  `,
  styleUrl: './state-indicator.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[title]': 'state().name', '[style.color]': 'state().color' },
})
export class StateIndicatorComponent {
  readonly state = input.required<RequestState>();

  private readonly baseState = computed(() => baseStateOf(this.state()));
  protected readonly isUnderWay = computed(() => this.baseState() === RequestStateId.InProgress);
  /** A state that stands for none of the known ones keeps an empty ring. */
  protected readonly getStateIcon = computed(() => {
    const id = this.baseState();
    return id ? icons[id] : '';
  });
}
