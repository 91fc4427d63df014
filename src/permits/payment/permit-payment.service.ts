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
import { AsyncSubject, defer, EMPTY, exhaustMap, finalize, type Observable, of, switchMap, tap } from 'rxjs';
import { sendAction, type VendorAction } from '../services/permit-endpoint';

/** What is bought, and the call that tells the vendor of its payment. */
interface Purchase {
  /** The basket, or one permit: names the purchase for as long as the vendor has not confirmed it. */
  subject: string;
  payment: Omit<ParkingPayment, 'reference' | 'retainCard'>;
  confirmation: VendorAction;
}

const storageKey = 'PERMIT_PAYMENTS';

/** A payment that has not come to its end. */
interface OpenPayment {
  /** Until it is known to be charged: sent again as it is, under the same id, it is charged once. */
  payment?: ParkingPayment;
  /** What the vendor must still hear. */
  confirmation: VendorAction;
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

  /** By what they pay. */
  private readonly open = signal<Record<string, OpenPayment | undefined>>(
    JSON.parse(this.storage.getItem(storageKey) ?? '{}'),
  );
  private readonly running = new Underway();

  /** From the moment when the citizen pays until the vendor has confirmed: what is bought must not change. */
  isOpen(subject: string): boolean {
    return this.open()[subject] !== undefined;
  }

  isRunning(subject: string): boolean {
    return this.running.has(subject);
  }

  /** Says what got stuck, as the key of a text. */
  noticeOf(subject: string): string | undefined {
    return this.isRunning(subject) ? undefined : this.obstacleOf(subject);
  }

  confirmationOf(subject: string): VendorAction | undefined {
    return this.open()[subject]?.confirmation;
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
    const stuck = this.open()[subject];
    if (!stuck) return EMPTY;
    const session = this.sessions.hold();
    const { payment, confirmation } = stuck;
    const charged$ = payment
      ? this.send(subject, { payment, confirmation }, session, isTurnedDown)
      : of(undefined);
    return this.tell(subject, this.finish(subject, confirmation, charged$, session), session);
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
    const sent = { payment: complete, confirmation };
    this.remember(subject, sent);
    const charged$ = this.send(subject, sent, session, (failure) => !isLost(failure));
    return this.finish(subject, confirmation, charged$, session);
  }

  private send(
    subject: string,
    { payment, confirmation }: Required<OpenPayment>,
    session: Session,
    isUnpaid: (failure: unknown) => boolean,
  ): Observable<unknown> {
    const payment$ = defer(() =>
      this.gateway.sendPayment(TransactionType.PARKING_PERMIT, PaymentMethodType.CREDIT_CARD, payment),
    );
    return session.send(payment$).pipe(
      tap({
        next: () => {
          this.remember(subject, { confirmation });
          if (payment.retainCard && session.isCurrent()) this.subscriptions.refreshProfile();
        },
        error: (failure: unknown) => {
          if (isUnpaid(failure)) this.remember(subject, undefined);
        },
      }),
    );
  }

  /** Tells the vendor of the charge. */
  private finish(
    subject: string,
    confirmation: VendorAction,
    charged$: Observable<unknown>,
    session: Session,
  ): Observable<unknown> {
    return charged$.pipe(
      switchMap(() => session.send(sendAction(this.http, confirmation))),
      tap(() => this.remember(subject, undefined)),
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
    const stuck = this.open()[subject];
    return stuck && (stuck.payment ? 'user-permit.paymentUnknown' : 'user-permit.unconfirmed');
  }

  private remember(subject: string, payment: OpenPayment | undefined): void {
    this.open.update((known) => ({ ...known, [subject]: payment }));
    this.storage.setItem(storageKey, JSON.stringify(this.open()));
  }
}
