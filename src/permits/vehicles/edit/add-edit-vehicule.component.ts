/*
 * Edits one vehicle inline, with the shared fields and a tick for the favourite, and leaves each
 * consequence to its parent. The form, the tick and the delete button are all derived from the
 * `vehicle` input; saving emits what was typed, without an id, so the parent has to remember which
 * vehicle it was.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import type { Vehicle } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { typedVehicle, vehicleForm } from '../vehicle-form';
import { VehicleFieldsComponent } from './vehicle-fields.component';

/** On a narrow page: a vehicle to change or delete, or a new one. */
@Component({
  selector: 'app-add-edit-vehicule',
  imports: [FormCheckboxComponent, TranslatePipe, VehicleFieldsComponent],
  template: `
    <form class="box" novalidate (submit)="$event.preventDefault(); save()">
      <app-vehicle-fields [form]="form()" />
      <app-form-checkbox
        disableMessages
        [isChecked]="isFavorite()"
        (change)="isFavorite.set(isTicked($event))"
      >
        {{ 'user-vehicule.favorite' | translate }}
      </app-form-checkbox>
      <div class="dialog-actions">
        @if (isKnown()) {
          <button type="button" class="nuvik-button nuvik-button--red" (click)="deleted.emit()">
            {{ 'user-vehicule.deleteVehicle' | translate }}
          </button>
        }
        <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="cancelled.emit()">
          {{ 'user-vehicule.cancel' | translate }}
        </button>
        <button type="submit" class="nuvik-button">{{ 'user-vehicule.save' | translate }}</button>
      </div>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddEditVehiculeComponent {
  /** Without an id, what the form for a new vehicle begins with. */
  readonly vehicle = input<Vehicle>();

  readonly cancelled = output();
  readonly deleted = output();
  readonly saved = output<Pick<Vehicle, 'make' | 'model' | 'year' | 'plate' | 'favorite'>>();

  /**
   * A template can reach members of its class only, not imports.
   */
  protected readonly isTicked = isTicked;
  /**
   * Another `vehicle` object builds a new form, and what was typed into the old one is lost.
   */
  protected readonly form = computed(() => vehicleForm(1, this.vehicle()));
  /**
   * Can be set by the checkbox, and falls back to the star of the vehicle when the input changes.
   */
  protected readonly isFavorite = linkedSignal(() => this.vehicle()?.favorite === 1);
  /**
   * A missing id, 0 or -1 means that the vendor has not numbered it, so no deletion is offered.
   */
  protected readonly isKnown = computed(() => (this.vehicle()?.id ?? 0) > 0);

  protected save(): void {
    const form = this.form();
    form.markAllAsTouched();
    // The star is kept as 1 or 0, not as a boolean.
    if (form.valid) this.saved.emit({ ...typedVehicle(form), favorite: this.isFavorite() ? 1 : 0 });
  }
}
