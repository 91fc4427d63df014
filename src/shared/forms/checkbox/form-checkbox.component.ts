import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { FormControlBase } from '../form-control';

/**
 * The new state out of what a page hears under `change`: the native notification always, and before it the
 * flag itself when a form is bound.
 */
export const isTicked = (change: boolean | Event): boolean =>
  change instanceof Event ? (change.target as HTMLInputElement).checked : change;

@Component({
  selector: 'app-form-checkbox',
  imports: [MatProgressSpinner],
  templateUrl: './form-checkbox.component.html',
  styleUrl: './form-checkbox.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormCheckboxComponent extends FormControlBase<boolean, Event> {
  readonly isChecked = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly validation = input(true, { transform: booleanAttribute });

  protected readonly ticked = computed(() => this.isChecked() || this.value() === true);

  private readonly injector = inject(Injector);

  constructor() {
    super();
    // Without a form the page holds the state: once it answers a click, its word replaces the clicked state.
    effect(() => {
      this.isChecked();
      this.loading();
      if (!this.binding) this.value.set(undefined);
    });
  }

  protected change(event: Event): void {
    const native = event.target as HTMLInputElement;
    this.choose(native.checked);
    // The page hears the native state first; after that the box itself must not differ from what is drawn.
    afterNextRender(() => (native.checked = this.ticked()), { injector: this.injector });
  }
}
