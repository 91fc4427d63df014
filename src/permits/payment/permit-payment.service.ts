import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { type ParkingPayment, VeskPaymentService } from '@features/parking';
import { PaymentMethodType, type PaymentSubmission, TransactionType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { AsyncSubject, exhaustMap, finalize, type Observable, of, switchMap, tap } from 'rxjs';

/** What is bought, and the call that tells the vendor of its payment. */
interface Purchase {
  /** The basket, or one permit: names the purchase for as long as the vendor has not confirmed it. */
  subject: string;
  payment: Omit<ParkingPayment, 'reference' | 'retainCard'>;
  confirmation: Observable<unknown>;
}

/** Nobody can tell whether a payment went through whose answer is lost. */
const isLost = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && (failure.status === 0 || failure.status >= 500);

/**
 * Charges a card for permits, then has the vendor confirm them. A charge whose confirmation failed is remembered,
 * so that only the confirmation is repeated. All goes on when its page is left.
 */
@Injectable({ providedIn: 'root' })
export class PermitPaymentService {
  private readonly gateway = inject(VeskPaymentService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  private readonly unconfirmed = signal<ReadonlyMap<string, Observable<unknown>>>(new Map());

  /** Payments of unknown outcome: sent again under the same id, they are charged once. */
  private readonly lost = new Map<string, string>();

  isCharged(subject: string): boolean {
    return this.unconfirmed().has(subject);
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
    (this.unconfirmed().get(subject) ?? of(undefined)).pipe(tap(() => this.forget(subject))).subscribe({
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
    const transactionId = this.lost.get(purchase) ?? this.gateway.generateTransactionId();
    return this.gateway
      .sendPayment(TransactionType.PARKING_PERMIT, PaymentMethodType.CREDIT_CARD, {
        ...payment,
        reference: token,
        retainCard,
        transactionId,
      })
      .pipe(
        tap({
          next: () => this.lost.delete(purchase),
          error: (failure: unknown) => {
            if (isLost(failure)) this.lost.set(purchase, transactionId);
          },
        }),
        tap(() => {
          this.unconfirmed.update((others) => new Map(others).set(subject, confirmation));
          if (retainCard) this.subscriptions.refreshProfile();
        }),
        switchMap(() => this.confirm(subject)),
      );
  }

  private forget(subject: string): void {
    this.unconfirmed.update((all) => new Map([...all].filter(([other]) => other !== subject)));
  }

  private explain(subject: string, failure: unknown): void {
    const unclear = isLost(failure) ? 'user-permit.paymentUnknown' : 'user-parking.paymentFail';
    this.messages.error(
      this.translate.instant(this.isCharged(subject) ? 'user-permit.unconfirmed' : unclear),
    );
  }
}
