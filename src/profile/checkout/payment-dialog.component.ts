/*
 * Lets the citizen pick a saved card or enter a new one, and turns either into one
 * PaymentSubmission. Both ways end in pay, which sets loading and emits; from then on the card,
 * the view and the submission are fixed until the opener sets loading back to false. The first
 * card list from the store decides which view comes up and which card is preselected.
 */
import { CurrencyPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectCreditCards } from '@core/store/user/user.selectors';
import type { CreditCard, PaymentSubmission } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { filter, take } from 'rxjs';
import { isExpiredCard } from '../payment-methods/card-expiry';
import { PaymentFormComponent, PaymentFormMode } from '../payment-methods/card-form/payment-form.component';
import { PaymentCardComponent } from '../payment-methods/tile/payment-card.component';

export interface PaymentDialogData {
  title: string;
  /** In Canadian dollars. */
  total: number;
}

enum PaymentDialogView {
  CHOOSE_CARD = 'chooseCard',
  NEW_CARD = 'newCard',
}

/** These organisations ask for the CVV each time, which no saved card has. */
const cvvRequiredOrgTags = ['CORVANE', 'KESTRIN', 'LORIMONT', 'ORLAC'];

/** Asks how the citizen pays and hands that to its opener, who charges the card and closes the dialog. */
@Component({
  selector: 'app-payment-dialog',
  imports: [
    CurrencyPipe,
    DialogTitleComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    MatProgressSpinner,
    PaymentCardComponent,
    PaymentFormComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-dialog.component.html',
  styleUrl: './payment-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentDialogComponent {
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly submit = output<PaymentSubmission>();
  /**
   * Public because the opener resets it after a failed payment; inside, only pay sets it.
   */
  readonly loading = signal(false);

  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly data = inject<PaymentDialogData>(MAT_DIALOG_DATA);
  protected readonly views = PaymentDialogView;
  protected readonly payNow = PaymentFormMode.payNow;
  /**
   * Read once while the dialog is built, so a later change of the tag has no effect. The
   * comparison is exact, including upper case.
   */
  protected readonly isCvvRequiredOrgTag = cvvRequiredOrgTags.includes(
    this.store.selectSignal(selectOrganisationTag)() ?? '',
  );

  /** As they were at the opening: a card that the payment itself saves must not change the dialog. */
  protected readonly cards = toSignal(this.store.select(selectCreditCards).pipe(filter(Boolean), take(1)));
  /**
   * Starts with the last favourite that has not expired, or with none. choose overwrites it, and
   * the choice lasts because cards does not change after its first list.
   */
  protected readonly selectedCard = linkedSignal<CreditCard | undefined>(() =>
    this.cards()?.findLast((card) => card.favorite && !isExpiredCard(card)),
  );
  /**
   * An empty list and one that has not arrived yet both lead to NEW_CARD. When a list with cards
   * arrives, the view is worked out again and becomes CHOOSE_CARD.
   */
  protected readonly view = linkedSignal(() =>
    this.cards()?.length ? PaymentDialogView.CHOOSE_CARD : PaymentDialogView.NEW_CARD,
  );

  protected show(view: PaymentDialogView): void {
    if (this.loading()) return;
    this.view.set(view);
    // The button that was pressed goes with its view.
    this.element.nativeElement.closest<HTMLElement>('[role=dialog]')?.focus();
  }

  protected choose(card: CreditCard): void {
    if (!this.loading()) this.selectedCard.set(card);
  }

  /**
   * Does nothing without a selected card. retainCard is false because this card is already saved.
   */
  protected payWithSavedCard(): void {
    const card = this.selectedCard();
    if (card) this.pay({ token: card.token, cardType: card.cardType, retainCard: false });
  }

  protected pay({ token, cardType, retainCard }: PaymentSubmission): void {
    if (this.loading()) return;
    // Set before the emit, so that a second click finds the dialog locked and cannot pay twice.
    this.loading.set(true);
    // Builds a new object, so that only these three fields reach the opener, whatever else the
    // caller's object carries.
    this.submit.emit({ token, cardType, retainCard });
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }
}
