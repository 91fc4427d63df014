import { inject, Injectable } from '@angular/core';
import { GaService } from '@core/services/analytics/ga.service';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { Sessions } from '@core/services/auth/session';
import { isLost } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { toCents } from '@core/services/payment/to-cents';
import { PaymentMethodType, type PaymentSubmission, TransactionType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import {
  AsyncSubject,
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  type Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { cardlessPaymentOf, cardPaymentOf, checkoutOf, type Purchase } from './purchase';

/** A parking without a card: first the gateway records it, then the vendor books it. */
export interface Booking {
  /** What the citizen had chosen. */
  choice: Purchase;
  purchase: Purchase;
  transactionId: string;
  /** The first step is done, and only the second is tried again. */
  isRecorded: boolean;
}

/** `unknown`: the answer got lost, and the card may have been charged. */
type CardOutcome = 'paid' | 'closed' | 'failed' | 'unknown';

@Injectable({ providedIn: 'root' })
export class ParkingPurchaseService {
  private readonly sessions = inject(Sessions);
  private readonly permits = inject(VeskPermitsService);
  private readonly veskPayments = inject(VeskPaymentService);
  private readonly payments = inject(PaymentService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly analytics = inject(GaService);
  private readonly translate = inject(TranslateService);

  /** Nobody pays for time that has passed, however long the page stood open; the citizen is told. */
  isOver({ period }: Purchase): boolean {
    const isOver = period.end <= Date.now();
    if (isOver) this.messages.error(this.translate.instant('user-parking.timeOver'));
    return isOver;
  }

  newBooking(choice: Purchase, purchase: Purchase): Booking {
    return { choice, purchase, transactionId: this.veskPayments.generateTransactionId(), isRecorded: false };
  }

  book(booking: Booking): Observable<unknown> {
    const { purchase, transactionId } = booking;
    const record = defer(() => {
      if (booking.isRecorded) return of(undefined);
      const { method, payment } = cardlessPaymentOf(purchase);
      return this.veskPayments
        .sendPayment(TransactionType.PARKING, method, { ...payment, transactionId })
        .pipe(tap(() => (booking.isRecorded = true)));
    });
    return record.pipe(
      switchMap(() => this.permits.addPermit(checkoutOf(purchase), purchase.organisationName)),
    );
  }

  /**
   * Opens the card dialog while the vendor hears of the purchase; no card is charged before the vendor has agreed.
   * A refused card gives the dialog back for another one. Once begun, it goes on without its subscriber, and
   * `atSending` tells the purchase as it stands when the citizen pays.
   */
  payByCard(purchase: Purchase, atSending: () => Purchase): Observable<CardOutcome> {
    const session = this.sessions.hold();
    const ended = new AsyncSubject<CardOutcome>();
    let outcome: CardOutcome = 'closed';
    const dialog = this.payments.openPaymentDialog(
      this.translate.instant('user-parking.payerStationnement'),
      toCents(purchase.price.prixFinal),
    );
    const close = (how: CardOutcome) => {
      outcome = how;
      dialog.close();
    };

    const checkout = new AsyncSubject<unknown>();
    checkout.subscribe({
      error: (failure: unknown) => {
        if (session.isCitizenHere()) this.messages.failure(failure, 'user-parking.paymentFail');
        close('failed');
      },
    });
    this.permits.checkOut(checkoutOf(purchase), purchase.organisationName).subscribe(checkout);

    const charge = (submission: PaymentSubmission) => {
      const paid = atSending();
      if (this.isOver(paid)) {
        close('failed');
        return EMPTY;
      }
      const payment = this.permits.sendBackEndPayment(
        TransactionType.PARKING,
        PaymentMethodType.CREDIT_CARD,
        cardPaymentOf(paid, submission),
        paid,
      );
      return session.send(defer(() => this.veskPayments.sendAlone(payment))).pipe(
        tap(() => {
          this.report(paid);
          if (session.isCitizenHere()) this.celebrate(submission);
          close('paid');
        }),
        catchError((failure: unknown) => {
          const isUnknown = isLost(failure);
          if (isUnknown) close('unknown');
          else dialog.setLoading(false);
          if (session.isCitizenHere()) {
            if (isUnknown) this.messages.error(this.translate.instant('user-parking.paymentUnknown'));
            else this.messages.failure(failure, 'user-parking.paymentFail');
          }
          return EMPTY;
        }),
      );
    };
    dialog.submit
      .pipe(
        exhaustMap((submission) =>
          checkout.pipe(
            catchError(() => EMPTY),
            switchMap(() => charge(submission)),
          ),
        ),
      )
      .subscribe({
        complete: () => {
          ended.next(outcome);
          ended.complete();
        },
      });
    return ended;
  }

  private celebrate({ retainCard }: PaymentSubmission): void {
    if (retainCard) this.subscriptions.refreshProfile();
    this.messages.success(this.translate.instant('user-parking.paymentSuccess'));
  }

  private report({ period, organisationName }: Purchase): void {
    this.analytics.event('Parking_Purchase', {
      event_category: 'Parking',
      event_label: 'Parking purchase success',
      value: 1,
      city: organisationName,
      date_start: new Date(period.start).toISOString(),
    });
  }
}
