import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { isRefusal } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { WINDOW } from '@core/services/window';
import { type ParkingPayment, VeskPaymentService } from '@features/parking';
import { PaymentMethodType, type PaymentSubmission, TransactionType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { AsyncSubject, exhaustMap, finalize, type Observable, of, switchMap, tap } from 'rxjs';
import { sendAction, type VendorAction } from '../services/permit-endpoint';

/** What is bought, and the call that tells the vendor of its payment. */
interface Purchase {
  /** The basket, or one permit: names the purchase for as long as the vendor has not confirmed it. */
  subject: string;
  payment: Omit<ParkingPayment, 'reference' | 'retainCard'>;
  confirmation: VendorAction;
}

const storageKey = 'PERMIT_PAYMENTS';

/** Payments that have not come to their end, by what they pay. */
interface OpenPayments {
  /** Ids of payments without an answer: sent again under the same id, they are charged once. */
  sent: Record<string, string | undefined>;
  /** What the vendor must still hear of payments that were charged. */
  charged: Record<string, VendorAction | undefined>;
}

/** Nobody can tell whether a payment went through whose answer is lost. */
const isLost = (failure: unknown): boolean => failure instanceof HttpErrorResponse && !isRefusal(failure);

/**
 * Charges a card for permits, then has the vendor confirm them. A charge whose confirmation failed is remembered,
 * so that only the confirmation is repeated. All goes on when its page is left, and the tab remembers what is open.
 */
@Injectable({ providedIn: 'root' })
export class PermitPaymentService {
  private readonly http = inject(HttpClient);
  private readonly gateway = inject(VeskPaymentService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  private readonly storage = inject(WINDOW).sessionStorage;

  private readonly open = signal<OpenPayments>(
    JSON.parse(this.storage.getItem(storageKey) ?? '{"sent":{},"charged":{}}'),
  );

  isCharged(subject: string): boolean {
    return this.confirmationOf(subject) !== undefined;
  }

  confirmationOf(subject: string): VendorAction | undefined {
    return this.open().charged[subject];
  }

  /** Takes what the checkout dialog submits; emits once the vendor has confirmed. */
  pay(purchase: Purchase, dialog: PaymentDialogHandle): Observable<unknown> {
    const confirmed = new AsyncSubject<unknown>();
    dialog.submit
      .pipe(exhaustMap((submission) => this.charge(purchase, submission).pipe(finalize(dialog.close))))
      .subscribe({
        next: (answer) => {
          confirmed.next(answer);
          confirmed.complete();
        },
        error: (failure: unknown) => {
          this.explain(purchase.subject, failure);
          confirmed.complete();
        },
        complete: () => confirmed.complete(),
      });
    return confirmed;
  }

  /** Repeats the confirmation alone. */
  confirm(subject: string): Observable<unknown> {
    const confirmed = new AsyncSubject<unknown>();
    const confirmation = this.confirmationOf(subject);
    const answer$ = confirmation ? sendAction(this.http, confirmation) : of(undefined);
    answer$.pipe(tap(() => this.remember({ charged: { [subject]: undefined } }))).subscribe({
      next: (answer) => {
        this.messages.success();
        confirmed.next(answer);
      },
      error: (failure: unknown) => {
        this.explain(subject, failure);
        confirmed.complete();
      },
      complete: () => confirmed.complete(),
    });
    return confirmed;
  }

  private charge(
    { subject, payment, confirmation }: Purchase,
    { token, retainCard }: PaymentSubmission,
  ): Observable<unknown> {
    const purchase = `${subject} ${payment.totalAmount}`;
    const transactionId = this.open().sent[purchase] ?? this.gateway.generateTransactionId();
    this.remember({ sent: { [purchase]: transactionId } });
    return this.gateway
      .sendPayment(TransactionType.PARKING_PERMIT, PaymentMethodType.CREDIT_CARD, {
        ...payment,
        reference: token,
        retainCard,
        transactionId,
      })
      .pipe(
        tap({
          next: () => {
            this.remember({ sent: { [purchase]: undefined }, charged: { [subject]: confirmation } });
            if (retainCard) this.subscriptions.refreshProfile();
          },
          error: (failure: unknown) => {
            if (isRefusal(failure)) this.remember({ sent: { [purchase]: undefined } });
          },
        }),
        switchMap(() => this.confirm(subject)),
      );
  }

  private remember({ sent, charged }: Partial<OpenPayments>): void {
    this.open.update((known) => ({
      sent: { ...known.sent, ...sent },
      charged: { ...known.charged, ...charged },
    }));
    this.storage.setItem(storageKey, JSON.stringify(this.open()));
  }

  private explain(subject: string, failure: unknown): void {
    const unclear = isLost(failure) ? 'user-permit.paymentUnknown' : 'user-parking.paymentFail';
    this.messages.error(
      this.translate.instant(this.isCharged(subject) ? 'user-permit.unconfirmed' : unclear),
    );
  }
}
