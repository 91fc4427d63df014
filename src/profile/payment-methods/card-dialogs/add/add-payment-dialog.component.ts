/*
 * Takes the token that the card form delivers, sends it to the store as a new card and waits for
 * the success or error action that answers it. The dialog is locked in two steps: keepOpen stops
 * the backdrop and the Escape key as soon as the tokenising starts, and save sets loading when the
 * token is there. A failure lifts both, while a success closes the dialog with loading still set.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { addCreditCard, addCreditCardError, addCreditCardSuccess } from '@core/store/user/user.actions';
import { selectCreditCards } from '@core/store/user/user.selectors';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { filter, take } from 'rxjs';
import {
  mostSavedCards,
  PaymentFormComponent,
  type PaymentTokenEvent,
} from '../../card-form/payment-form.component';

/**
 * Stays undefined as long as the card list is, which differs from false: the filter in
 * userHasMaxCards waits for a real answer. A list of exactly mostSavedCards cards already gives
 * true.
 */
const selectHasMaxCards = createSelector(
  selectCreditCards,
  (cards) => cards && cards.length >= mostSavedCards,
);

/** Saves a new card, unless the citizen already has as many as the platform keeps. */
@Component({
  selector: 'app-add-payment-dialog',
  imports: [DialogTitleComponent, PaymentFormComponent, TranslatePipe],
  templateUrl: './add-payment-dialog.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPaymentDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly report = injectReport('Payment');

  protected readonly loading = signal(false);
  /** As it was at the opening: the third card must not bring up the warning that belongs to a fourth. */
  protected readonly userHasMaxCards = toSignal(
    this.store.select(selectHasMaxCards).pipe(
      filter((hasMax) => hasMax !== undefined),
      take(1),
    ),
    { initialValue: false },
  );

  protected keepOpen(tokenising: boolean): void {
    // A false does not unlock, because the token may already be on its way to being saved. The
    // lock is lifted when a save fails.
    if (tokenising) this.dialogRef.disableClose = true;
  }

  protected save({ token, cardName }: PaymentTokenEvent): void {
    // A second token that arrives during a save is dropped, so the same dialog cannot save two
    // cards at once.
    if (this.loading()) return;
    this.loading.set(true);
    this.sender
      .send(addCreditCard({ payload: { token, name: cardName } }), addCreditCardSuccess, addCreditCardError)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // Both outcomes arrive as ordinary values, so the failure is told apart by its type and
        // not by an error callback.
        if (outcome.type === addCreditCardError.type) {
          this.loading.set(false);
          this.dialogRef.disableClose = false;
          // Prefers the message that came with the failure and falls back to the general text when
          // there is none.
          const text = firstMessage(outcome) ?? this.translate.instant('forms.addPayment.error');
          this.messages.error(text, undefined, { timeOut: 10_000 });
          return;
        }
        // Reported only once the store has confirmed the card, so failed tries are not counted as
        // completions.
        this.report('Save_Card_Completion', 'Save Card Completion');
        this.messages.success();
        this.closeDialog();
      });
  }

  protected closeDialog(): void {
    // Works while disableClose is set, since that flag concerns the backdrop and the Escape key
    // and not this call.
    this.dialogRef.close();
  }
}
