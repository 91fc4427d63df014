/*
 * Draws the inputs of a vehicle form that its parent creates, owns and submits, so the dialog and
 * the inline form share one layout. Values and errors stay in that form; this component adds
 * labels and chooses the message for a control.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { firstYear, latestYear, type VehicleForm } from '../vehicle-form';

@Component({
  selector: 'app-vehicle-fields',
  imports: [FormErrorComponent, FormInputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <div [formGroup]="form()">
      @for (field of fields; track field.name) {
        <app-form-input
          [formControlName]="field.name"
          [type]="field.name === 'year' ? 'number' : 'text'"
          [label]="'user-vehicule.' + field.label | translate"
          [placeholder]="'user-vehicule.' + field.placeholder | translate"
        >
          <app-form-error>{{ errorOf(field.name) | translate: limits }}</app-form-error>
        </app-form-input>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VehicleFieldsComponent {
  readonly form = input.required<VehicleForm>();

  /**
   * The names must match the controls of the form. `as const` keeps them as literal types, which
   * errorOf() requires.
   */
  protected readonly fields = [
    { name: 'make', label: 'make', placeholder: 'selectMake' },
    { name: 'model', label: 'model', placeholder: 'selectModel' },
    { name: 'year', label: 'year', placeholder: 'selectYear' },
    { name: 'plate', label: 'licensePlate', placeholder: 'selectLicensePlate' },
  ] as const;
  /**
   * Fills the placeholders of the translated messages with the same bounds that the form checks.
   */
  protected readonly limits = { first: firstYear, latest: latestYear() };

  /**
   * Returns a key even for a valid control, so it does not decide whether a message shows.
   */
  protected errorOf(name: keyof VehicleForm['controls']): string {
    const { errors } = this.form().controls[name];
    // Emptiness goes first. Otherwise 1800 as a year gives 'wrongYear', and a text below its
    // minimum length 'tooShort'.
    if (errors?.['required']) return 'common.errors.required';
    return name === 'year' ? 'user-vehicule.wrongYear' : 'user-vehicule.tooShort';
  }
}
