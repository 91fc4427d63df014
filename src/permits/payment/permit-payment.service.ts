import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { type Session, Sessions } from '@core/services/auth/session';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { isLost, isRefusal } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { Underway } from '@core/services/underway';
import { WINDOW } from '@core/services/window';
import { type ParkingPayment, VeskPaymentService } from '@features/parking';
import { PaymentMethodType, type PaymentSubmission, TransactionType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { AsyncSubject, defer, exhaustMap, finalize, type Observable, of, switchMap, tap } from 'rxjs';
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
  /** Without an answer so far: sent again as they are, under the same id, they are charged once. */
  sent: Record<string, { payment: ParkingPayment; confirmation: VendorAction } | undefined>;
  /** What the vendor must still hear of payments that were charged. */
  charged: Record<string, VendorAction | undefined>;
}

/** The gateway has looked at a payment that it may have known, and did not charge it. */
const isTurnedDown = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && isRefusal(failure) && failure.status !== 401;

/**
 * Charges a card for permits, then has the vendor confirm them. What got stuck on the way is remembered, and goes on
 * from there: nobody is charged twice, or for nothing. All goes on when its page is left, and the tab remembers what
 * is open.
 */
@Injectable({ providedIn: 'root' })
export class PermitPaymentService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly gateway = inject(VeskPaymentService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  private readonly storage = inject(WINDOW).sessionStorage;

  private readonly open = signal<OpenPayments>(
    JSON.parse(this.storage.getItem(storageKey) ?? '{"sent":{},"charged":{}}'),
  );
  private readonly running = new Underway();

  /** From the moment when the citizen pays until the vendor has confirmed: what is bought must not change. */
  isOpen(subject: string): boolean {
    return this.confirmationOf(subject) !== undefined;
  }

  isRunning(subject: string): boolean {
    return this.running.has(subject);
  }

  /** Says what got stuck, as the key of a text. */
  noticeOf(subject: string): string | undefined {
    return this.isRunning(subject) ? undefined : this.obstacleOf(subject);
  }

  confirmationOf(subject: string): VendorAction | undefined {
    return this.open().charged[subject] ?? this.open().sent[subject]?.confirmation;
  }

  /** Takes what the checkout dialog submits; emits once the vendor has confirmed. */
  pay(purchase: Purchase, dialog: PaymentDialogHandle): Observable<unknown> {
    const session = this.sessions.hold();
    return this.tell(
      purchase.subject,
      dialog.submit.pipe(
        exhaustMap((submission) => this.charge(purchase, submission, session).pipe(finalize(dialog.close))),
      ),
      session,
    );
  }

  /** Goes on where a payment got stuck. */
  confirm(subject: string): Observable<unknown> {
    const session = this.sessions.hold();
    const sent = this.open().sent[subject];
    const charged$ = sent ? this.send(subject, sent.payment, session, isTurnedDown) : of(undefined);
    return this.tell(subject, this.finish(subject, charged$, session), session);
  }

  private charge(
    { subject, payment, confirmation }: Purchase,
    { token, retainCard }: PaymentSubmission,
    session: Session,
  ): Observable<unknown> {
    const complete = {
      ...payment,
      reference: token,
      retainCard,
      transactionId: this.gateway.generateTransactionId(),
    };
    this.remember({ sent: { [subject]: { payment: complete, confirmation } } });
    const charged$ = this.send(subject, complete, session, (failure) => !isLost(failure));
    return this.finish(subject, charged$, session);
  }

  private send(
    subject: string,
    payment: ParkingPayment,
    session: Session,
    isUnpaid: (failure: unknown) => boolean,
  ): Observable<unknown> {
    const payment$ = defer(() =>
      this.gateway.sendPayment(TransactionType.PARKING_PERMIT, PaymentMethodType.CREDIT_CARD, payment),
    );
    return session.send(payment$).pipe(
      tap({
        next: () => {
          this.remember({
            sent: { [subject]: undefined },
            charged: { [subject]: this.confirmationOf(subject) },
          });
          if (payment.retainCard && session.isCurrent()) this.subscriptions.refreshProfile();
        },
        error: (failure: unknown) => {
          if (isUnpaid(failure)) this.remember({ sent: { [subject]: undefined } });
        },
      }),
    );
  }

  /** Tells the vendor of the charge. */
  private finish(subject: string, charged$: Observable<unknown>, session: Session): Observable<unknown> {
    return charged$.pipe(
      switchMap(() => {
        const confirmation = this.confirmationOf(subject);
        return confirmation ? session.send(sendAction(this.http, confirmation)) : of(undefined);
      }),
      tap(() => this.remember({ charged: { [subject]: undefined } })),
      this.running.mark(subject),
    );
  }

  /** Goes on without its subscriber. The outcome is told to nobody but the citizen himself. */
  private tell(subject: string, order$: Observable<unknown>, session: Session): Observable<unknown> {
    const confirmed = new AsyncSubject<unknown>();
    order$.subscribe({
      next: (answer) => {
        if (session.isCitizenHere()) this.messages.success();
        confirmed.next(answer);
        confirmed.complete();
      },
      error: () => {
        if (session.isCitizenHere())
          this.messages.error(
            this.translate.instant(this.obstacleOf(subject) ?? 'user-parking.paymentFail') as string,
          );
        confirmed.complete();
      },
      complete: () => confirmed.complete(),
    });
    return confirmed;
  }

  private obstacleOf(subject: string): string | undefined {
    const { sent, charged } = this.open();
    if (charged[subject]) return 'user-permit.unconfirmed';
    return sent[subject] && 'user-permit.paymentUnknown';
  }

  private remember({ sent, charged }: Partial<OpenPayments>): void {
    this.open.update((known) => ({
      sent: { ...known.sent, ...sent },
      charged: { ...known.charged, ...charged },
    }));
    this.storage.setItem(storageKey, JSON.stringify(this.open()));
  }
}
