import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type RequestState, RequestStateId } from '@models';
import { baseStateOf } from '../request-rules';

const icons = {
  [RequestStateId.NotStarted]: 'icon-minus',
  [RequestStateId.InProgress]: 'icon-refresh',
  [RequestStateId.Pending]: 'icon-pause',
  [RequestStateId.Completed]: 'icon-check',
};

/** A sign for the state that a request is in, in the colour that the organisation gave it. */
@Component({
  selector: 'app-state-indicator',
  template: `
    <span class="sign" aria-hidden="true" [class.sign--ring]="!isUnderWay()" [class]="getStateIcon()"></span>
    <span class="visually-hidden">{{ state().name }}</span>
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
