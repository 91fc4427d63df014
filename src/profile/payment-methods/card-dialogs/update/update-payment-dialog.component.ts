/*
 * Offers the card's present name for editing and sends the new one to the store together with the
 * card's id. save then waits for the action that answers the change: a success closes the dialog,
 * while a failure shows a message and keeps the typed name for another try. The loading signal
 * allows one change at a time.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import {
  updateCreditCard,
  updateCreditCardError,
  updateCreditCardSuccess,
} from '@core/store/user/user.actions';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';

export interface UpdatePaymentDialogData {
  dialog: { id: string; cardName: string };
}

/** Renames a saved card. */
@Component({
  selector: 'app-update-payment-dialog',
  imports: [
    DialogTitleComponent,
    FormInputComponent,
    LoadingButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './update-payment-dialog.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UpdatePaymentDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Has to stand above form, which reads the name from it while the fields are initialised in
   * order.
   */
  private readonly card = inject<UpdatePaymentDialogData>(MAT_DIALOG_DATA).dialog;

  protected readonly loading = signal(false);
  /**
   * As the control is nonNullable, a reset would bring back the card's original name rather than
   * null.
   */
  protected readonly form = new FormGroup({
    cardName: new FormControl(this.card.cardName, { nonNullable: true }),
  });

  protected save(): void {
    if (this.loading()) return;
    this.loading.set(true);
    // Carries the id and the name alone, so nothing else about the card is part of the change.
    const change = updateCreditCard({
      id: this.card.id,
      payload: { name: this.form.getRawValue().cardName },
    });
    // The subscription ends with the dialog, so an answer that comes later brings up no message
    // from here.
    this.sender
      .send(change, updateCreditCardSuccess, updateCreditCardError)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        if (outcome.type === updateCreditCardError.type) {
          // Cleared on failure only. After a success it stays set, which blocks another save until
          // the dialog is gone.
          this.loading.set(false);
          this.messages.failure(outcome);
          return;
        }
        this.messages.success();
        this.closeDialog();
      });
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }
}
