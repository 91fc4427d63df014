import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControlBase } from '../form-control';

/** One choice among the radios that are bound to the same form control. */
@Component({
  selector: 'app-form-radio',
  templateUrl: './form-radio.component.html',
  styleUrl: './form-radio.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormRadioComponent extends FormControlBase<string> {
  readonly val = input.required<unknown>();
  readonly validation = input(false, { transform: booleanAttribute });
  readonly enableMessages = input(true, { transform: booleanAttribute });

  /** A chosen value is reported as text, whatever type `val` has. */
  protected readonly checked = computed(() => {
    const value = this.binding ? this.boundValue() : this.value();
    return (value ?? undefined) !== undefined && String(value) === String(this.val());
  });

  protected get name(): string {
    return String(this.binding?.name ?? this.id);
  }
}
