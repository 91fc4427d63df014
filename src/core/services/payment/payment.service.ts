import type {
  CreditCard,
  CreditCardChanges,
  NewCreditCard,
  PaymentSubmission,
  UpdatedCreditCard,
} from '@models';
import type { Observable } from 'rxjs';

/**
 * Through this handle a caller follows the checkout dialog, whose code loads when it first opens. After a
 * submission the dialog waits: its caller charges the card and closes it, whether that went well or not.
 */
export interface PaymentDialogHandle {
  /** As it was at the opening; `setLoading` changes the dialog's own. */
  readonly loading: boolean;
  /** Emits once for each time the citizen pays, and completes when the dialog closes. */
  readonly submit: Observable<PaymentSubmission>;
  /** Emits once, also when the dialog could not open. */
  readonly afterClosed: Observable<void>;
  /** False gives the dialog back to the citizen after a payment that failed. */
  setLoading(loading: boolean): void;
  close(): void;
}

/** Saved cards, and the checkout dialog, which charges nothing itself: its caller does. */
export abstract class PaymentService {
  abstract createCreditCard(card: NewCreditCard): Observable<CreditCard>;
  abstract updateCreditCard(changes: CreditCardChanges, id: string): Observable<UpdatedCreditCard>;
  abstract deleteCreditCard(id: string): Observable<unknown>;
  /** While a checkout is open or opening, another call answers one that is closed already. */
  abstract openPaymentDialog(title: string, total: number): PaymentDialogHandle;
  /** As `openPaymentDialog`, but unless the citizen pays in time it closes with the permit basket's reservation. */
  abstract openPaymentCounterDialog(title: string, total: number): PaymentDialogHandle;
}
