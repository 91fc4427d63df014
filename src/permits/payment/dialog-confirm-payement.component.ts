import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';

/** Tells where a permit is paid in person. The university's own words, in French only. */
@Component({
  selector: 'app-dialog-confirm-payement',
  imports: [DialogTitleComponent, IrrevocableDirective, TranslatePipe],
  template: `
    <app-dialog-title title="En personne / au comptoir" lang="fr" (close)="cancelClick()" />
    <p class="dialog-body" lang="fr">
      Vous avez demandé à payer en personne. Veuillez vous présenter à notre bureau, le K4-0019-3, Dravelin
      pour payer votre permis. Vous pouvez payer par carte de débit, carte de crédit, espèces ou chèque.
    </p>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="cancelClick()">
        {{ 'user-permit.cancel' | translate }}
      </button>
      <button type="button" class="nuvik-button" appIrrevocable (click)="paymentClick()">
        {{ 'user-permit.confirm' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogConfirmPayementComponent {
  private readonly dialogRef = inject<MatDialogRef<DialogConfirmPayementComponent, boolean>>(MatDialogRef);

  protected cancelClick(): void {
    this.dialogRef.close(false);
  }

  protected paymentClick(): void {
    this.dialogRef.close(true);
  }
}
