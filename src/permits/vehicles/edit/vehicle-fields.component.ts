import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import type { VehicleForm } from '../vehicle-form';

@Component({
  selector: 'app-vehicle-fields',
  imports: [FormInputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <div [formGroup]="form()">
      @for (field of fields; track field.name) {
        <app-form-input
          [formControlName]="field.name"
          [type]="field.name === 'year' ? 'number' : 'text'"
          [label]="'user-vehicule.' + field.label | translate"
          [placeholder]="'user-vehicule.' + field.placeholder | translate"
          disableMessages
        />
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VehicleFieldsComponent {
  readonly form = input.required<VehicleForm>();

  protected readonly fields = [
    { name: 'make', label: 'make', placeholder: 'selectMake' },
    { name: 'model', label: 'model', placeholder: 'selectModel' },
    { name: 'year', label: 'year', placeholder: 'selectYear' },
    { name: 'plate', label: 'licensePlate', placeholder: 'selectLicensePlate' },
  ];
}
