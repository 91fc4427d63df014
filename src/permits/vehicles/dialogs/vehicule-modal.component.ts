/*
 * Confirms a deletion or collects a new vehicle, as the `value` from its opener says. Its answer
 * is the dialog's result, 'Save' with a vehicle or 'Cancel'; a dismissal from outside gives
 * undefined, so openers have to test the event.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import type { Vehicle } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { VehicleFieldsComponent } from '../edit/vehicle-fields.component';
import { typedVehicle, vehicleForm } from '../vehicle-form';

export enum VehicleView {
  Delete = 2,
  Add = 3,
}

export interface VehicleDialogData {
  value: VehicleView;
  /** The one to delete, or what the form for a new one begins with. */
  vehicle?: Vehicle;
}

export type VehicleDialogResult =
  { event: 'Cancel' } | { event: 'Save'; data: Pick<Vehicle, 'make' | 'model' | 'year' | 'plate' | 'id'> };

/** Asks for a new vehicle, or whether one is to go. What follows is up to its opener. */
@Component({
  selector: 'app-vehicule-modal',
  imports: [DialogTitleComponent, IrrevocableDirective, TranslatePipe, VehicleFieldsComponent],
  templateUrl: './vehicule-modal.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VehiculeModalComponent {
  private readonly dialogRef =
    inject<MatDialogRef<VehiculeModalComponent, VehicleDialogResult>>(MatDialogRef);
  private readonly report = injectReport('Vehicules');
  private readonly data = inject<VehicleDialogData>(MAT_DIALOG_DATA);

  protected readonly isDeletion = this.data.value === VehicleView.Delete;
  /**
   * Make, model and plate need two characters here, while the inline form is content with one.
   */
  protected readonly vehiculeForm = vehicleForm(2, this.data.vehicle);

  protected cancel(): void {
    this.dialogRef.close({ event: 'Cancel' });
  }

  protected confirmDeletion(): void {
    const { vehicle } = this.data;
    // The data may lack a vehicle by its type; without one there is nothing to confirm, and the
    // dialog stays open.
    if (!vehicle) return;
    this.dialogRef.close({ event: 'Save', data: vehicle });
    this.report('Vehicules_Deleted', 'Vehicules Deleted');
  }

  protected save(): void {
    // Untouched fields count as touched from here on, so their errors can show as well.
    this.vehiculeForm.markAllAsTouched();
    // The id -1 fills the result type for a vehicle without a number. An invalid form keeps the
    // dialog open.
    if (this.vehiculeForm.valid)
      this.dialogRef.close({ event: 'Save', data: { id: -1, ...typedVehicle(this.vehiculeForm) } });
  }
}
