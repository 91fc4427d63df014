import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { FormRadioComponent } from '@shared/forms/radio/form-radio.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import type { SinglePermit } from '../permit-records';
import { instalmentCounts } from '../permit-rules';
import { PermitBasketService } from '../services/permit-basket.service';

/** Over how many pay cheques the price is spread. */
@Component({
  selector: 'app-dialog-prelevement',
  imports: [
    DecimalPipe,
    DialogTitleComponent,
    FormRadioComponent,
    IrrevocableDirective,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `
    <app-dialog-title title="Prélèvement sur le salaire" lang="fr" (close)="cancelClick()" />
    <fieldset class="dialog-body" lang="fr" [formGroup]="form">
      <legend>
        Veuillez sélectionner le nombre de versements que vous souhaitez effectuer sur votre salaire
      </legend>
      @for (count of counts; track count) {
        <app-form-radio formControlName="value" [val]="count" [enableMessages]="false">
          <strong>{{ count }} versements</strong>
          {{ price / +count | number: '1.2-2' : ('user-permit.moneyLocale' | translate) }}$ à chaque chèques
          de paie
        </app-form-radio>
      }
    </fieldset>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="cancelClick()">
        {{ 'user-permit.cancel' | translate }}
      </button>
      <button type="button" class="nuvik-button" appIrrevocable [disabled]="!value()" (click)="closeClick()">
        {{ 'user-permit.confirm' | translate }}
      </button>
    </div>
  `,
  styles: `
    fieldset {
      display: grid;
      gap: 12px;
      padding: 0;
      border: 0;
    }

    legend {
      padding: 0;
      margin-bottom: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogPrelevementComponent {
  private readonly dialogRef = inject<MatDialogRef<DialogPrelevementComponent, true>>(MatDialogRef);
  private readonly basket = inject(PermitBasketService);
  private readonly permit = inject<SinglePermit | null>(MAT_DIALOG_DATA);

  protected readonly price = this.permit?.price ?? this.basket.price();
  protected readonly counts = instalmentCounts((this.permit ?? this.basket.basket()[0])?.periode);
  protected readonly form = new FormGroup({ value: new FormControl('', { nonNullable: true }) });
  protected readonly value = toSignal(this.form.controls.value.valueChanges, { initialValue: '' });

  protected closeClick(): void {
    this.basket.prelevement = this.value();
    this.dialogRef.close(true);
  }

  protected cancelClick(): void {
    this.dialogRef.close();
  }
}
