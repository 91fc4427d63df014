import type {
  CreditCard,
  CreditCardChanges,
  NewCreditCard,
  PaymentSubmission,
  UpdatedCreditCard,
} from '@models';
import type { Observable } from 'rxjs';

/** Through this handle a caller follows the checkout dialog, whose code loads when it first opens. */
export interface PaymentDialogHandle {
  readonly loading: boolean;
  readonly submit: Observable<PaymentSubmission>;
  readonly afterClosed: Observable<void>;
  /** Gives the dialog back to the citizen after a payment that failed. */
  setLoading(loading: boolean): void;
  close(): void;
}

/** Saved cards, and the checkout dialog, which charges nothing itself: its caller does. */
export abstract class PaymentService {
  abstract createCreditCard(card: NewCreditCard): Observable<CreditCard>;
  abstract updateCreditCard(changes: CreditCardChanges, id: string): Observable<UpdatedCreditCard>;
  abstract deleteCreditCard(id: string): Observable<unknown>;
  abstract openPaymentDialog(title: string, total: number): PaymentDialogHandle;
  /** As `openPaymentDialog`, for as long as the permit basket is reserved. */
  abstract openPaymentCounterDialog(title: string, total: number): PaymentDialogHandle;
}
