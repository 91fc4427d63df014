import { HttpErrorResponse } from '@angular/common/http';
import { computed, inject, Injectable } from '@angular/core';
import type { PaymentSubmission } from '@models';
import {
  AsyncSubject,
  catchError,
  defaultIfEmpty,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  finalize,
  map,
  type Observable,
  of,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { type Session, Sessions } from '../auth/session';
import { isRefusal, wasSent } from '../failure';
import { MessageService } from '../message/message.service';
import { Underway } from '../underway';
import { WINDOW } from '../window';
import { forgetWhenOld, isRecent, paidPrefix, patience } from './paid-memory';
import { PaymentService } from './payment.service';

/*
 * The files of a payment's life, in their order:
 *
 *   subscription-checkout.service, market-checkout.service, parking-purchase.service
 *                      what is bought, how to find out whether it was paid, and what the citizen reads
 *   checkout.service   one payment at a time, what is in doubt, and what was paid a moment ago
 *   paid-memory        for how long that is kept
 *   payment.service    the dialog that takes the card, and the saved cards
 *
 * Permits go their own way, in permit-payment.service, and keep a memory of their own orders: the gateway charges for
 * them before the vendor gets the order. One that is paid has to be ordered, however late, so it is never just forgotten.
 */

export interface Purchase<Content> {
  /** Names the cart that is paid: an open question about an earlier payment is settled for the same cart only. */
  cart: string;
  /** What is bought. It outlives the page and its tab, as JSON, until it is known whether it was paid. */
  content: Content;
  /** Asks for a card; a purchase without it is sent as it is. */
  dialog?: { title: string; total: number };
  /** The last step before the charge: where it fails, nothing was charged. */
  check?(): Observable<unknown>;
  charge(submission?: PaymentSubmission): Observable<unknown>;
  /** Looks at what the gateway holds: did the payment go through whose answer never came? */
  wasPaid(content: Content): Observable<boolean>;
}

/**
 * `unknown`: the card may have been charged. The next payment of the same cart looks again before it begins, and
 * tells as `isEarlier` that there is nothing left to pay.
 */
export type PaymentOutcome<Content> =
  | { state: 'paid'; content: Content; submission?: PaymentSubmission; isEarlier?: boolean }
  | { state: 'refused'; failure: unknown }
  | { state: 'unknown' }
  | { state: 'closed' };

/** Whoever stood between may have lost the answer of a gateway that is still at work. */
const answersOfOthers = [502, 503, 504];

/** A look at what the gateway holds is done by then, or counts as failed. */
const timeToLook = 30_000;

const look = <Answer>(session: Session, reading: () => Observable<Answer>): Observable<Answer> =>
  session.send(defer(reading)).pipe(take(1), timeout(timeToLook));

interface Unsettled<Content> {
  content: Content;
  /**
   * When it was sent, or given up after a long wait, in milliseconds; 0 once the gateway has answered, and is no
   * longer at work on it.
   */
  sentAt: number;
  /** When the gateway said so, while the citizen was elsewhere. */
  paidAt?: number;
}

interface Paid<Content> {
  cart: string;
  content: Content;
  paidAt: number;
}

/** Nobody is at work on the request any more. */
const hasAnswered = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status > 0 && !answersOfOthers.includes(failure.status);

export const isDeclined = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status === 402;

const keyOf = (cart: string, { key }: Session): string => `UNSETTLED_PAYMENT ${cart} ${key}`;

const paidKeyOf = ({ key }: Session): string => paidPrefix + key;

/** Pays for a cart, once: a citizen makes one payment at a time, whichever page asks. */
@Injectable({ providedIn: 'root' })
export class CheckoutService {
  private readonly payments = inject(PaymentService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  /** Another tab asks too: phones close the program, citizens close the tab of a payment that takes long. */
  private readonly storage = inject(WINDOW).localStorage;

  /** By session: who signs in next does not wait for the payment of who left. */
  private readonly running = new Underway();
  /** From the citizen's press until the outcome is known. */
  readonly isPaying = computed(() => this.running.has(this.sessions.current().key));

  /**
   * Emits the outcome once. Who unsubscribes before the citizen has paid ends it, and no dialog opens any more;
   * after that it goes on. An outcome that comes after the citizen has signed out or changed towns waits for the
   * next payment of that cart. The dialog closes by itself.
   */
  pay<Content>(purchase: Purchase<Content>): Observable<PaymentOutcome<Content>> {
    const session = this.sessions.hold();
    if (this.running.has(session.key)) return EMPTY;
    const outcome = new AsyncSubject<PaymentOutcome<Content>>();
    const leaving = new AsyncSubject<void>();
    const key = keyOf(purchase.cart, session);

    const isElsewhere = () => session.isCitizenHere() && !session.isCurrent();

    const { content } = purchase;
    const remember = (sentAt: number, paidAt?: number) =>
      this.storage.setItem(key, JSON.stringify({ content, sentAt, paidAt } satisfies Unsettled<Content>));

    const send = (submission?: PaymentSubmission): Observable<PaymentOutcome<Content>> => {
      remember(Date.now());
      const paid = { state: 'paid', content, submission } as const;
      return session.send(purchase.charge(submission)).pipe(
        timeout(patience),
        take(1),
        // The cart is out of reach from another town, the answer is still the citizen's to know.
        tap({
          next: () => {
            remember(0, Date.now());
            this.rememberPaid(purchase.cart, content, session);
            if (isElsewhere()) this.messages.success();
          },
          error: (failure: unknown) => isElsewhere() && isRefusal(failure) && this.messages.failure(failure),
        }),
        map(() => ({ outcome: paid, isSettled: true })),
        catchError((failure: unknown) => {
          const refused = { state: 'refused', failure } as const;
          if (isDeclined(failure) || !wasSent(failure)) return of({ outcome: refused, isSettled: true });
          remember(hasAnswered(failure) ? 0 : Date.now());
          // The next payment looks. By now the histories would be read in the name of whoever is here.
          if (!session.isCurrent()) return EMPTY;
          const unpaid = hasAnswered(failure) ? refused : ({ state: 'unknown' } as const);
          // Browsers repeat a request whose connection broke: the refusal may be that of the repetition.
          return look(session, () => purchase.wasPaid(content)).pipe(
            map((wasPaid) => ({ outcome: wasPaid ? paid : unpaid, isSettled: wasPaid })),
            catchError(() => of({ outcome: { state: 'unknown' } as const, isSettled: false })),
          );
        }),
        filter(() => session.isCurrent()),
        tap(({ isSettled }) => isSettled && this.storage.removeItem(key)),
        map(({ outcome: result }) => result),
      );
    };

    const checkAndSend = (submission?: PaymentSubmission): Observable<PaymentOutcome<Content>> =>
      look<unknown>(session, () => purchase.check?.() ?? of(undefined)).pipe(
        map(() => undefined),
        catchError((failure: unknown) => of({ state: 'refused', failure } as const)),
        switchMap((refused) => (refused ? of(refused) : send(submission))),
      );

    const unlessPaid = (pay: () => Observable<PaymentOutcome<Content>>) =>
      this.settleEarlier(purchase, session).pipe(switchMap((settled) => (settled ? of(settled) : pay())));

    const chargeCard = ({ title, total }: { title: string; total: number }) =>
      defer(() => {
        const dialog = this.payments.openPaymentDialog(title, total);
        const closing = leaving.subscribe(() => dialog.close());
        return dialog.submit.pipe(
          tap(() => closing.unsubscribe()),
          // A slow gateway may have ended the earlier payment while the citizen typed.
          exhaustMap((submission) => unlessPaid(() => checkAndSend(submission))),
          take(1),
          tap(() => dialog.close()),
          defaultIfEmpty({ state: 'closed' } as const),
        );
      });

    const { dialog } = purchase;
    unlessPaid(() => (dialog ? chargeCard(dialog) : checkAndSend()))
      .pipe(this.running.mark(session.key))
      .subscribe(outcome);
    return outcome.pipe(
      finalize(() => {
        leaving.next();
        leaving.complete();
      }),
    );
  }

  /**
   * Finds out about an earlier payment of the cart whose answer never came; emits undefined when nothing stands in
   * the way of a new one. While the gateway may still be at work on it, something does.
   * Every payment begins with it; a cart that the server keeps may have to be read after it.
   */
  settleEarlier<Content>(
    { cart, wasPaid }: Pick<Purchase<Content>, 'cart' | 'wasPaid'>,
    session = this.sessions.hold(),
  ): Observable<PaymentOutcome<Content> | undefined> {
    const key = keyOf(cart, session);
    const stored = this.storage.getItem(key);
    if (!stored) return of(undefined);
    const { content, sentAt, paidAt } = JSON.parse(stored) as Unsettled<Content>;
    const unpaid = () => (isRecent(sentAt) ? ({ state: 'unknown' } as const) : undefined);
    // Later the histories tell, and whether it still matters: a parking may be over.
    return look(session, () => (paidAt && isRecent(paidAt) ? of(true) : wasPaid(content))).pipe(
      map((isPaid) => (isPaid ? ({ state: 'paid', content, isEarlier: true } as const) : unpaid())),
      catchError(() => of({ state: 'unknown' } as const)),
      filter(() => session.isCurrent()),
      tap((settled) => settled?.state === 'paid' && this.storage.removeItem(key)),
    );
  }

  /**
   * What was paid a moment ago, in whatever tab, from the carts whose names begin so. The histories may not show it
   * yet: whoever looks at what the citizen holds counts it in, else it is sold twice.
   */
  recentlyPaid<Content>(cart: string, session = this.sessions.hold()): Content[] {
    return this.readPaid(session)
      .filter((paid) => paid.cart.startsWith(cart))
      .map(({ content }) => content as Content);
  }

  /** Each payment here does it; what is paid in another way has to say so. */
  rememberPaid(cart: string, content: unknown, session: Session): void {
    this.keepPaid([...this.readPaid(session), { cart, content, paidAt: Date.now() }], session);
  }

  /** For what the citizen has given back. */
  forgetPaid(cart: string): void {
    const session = this.sessions.hold();
    this.keepPaid(
      this.readPaid(session).filter((paid) => paid.cart !== cart),
      session,
    );
  }

  private readPaid(session: Session): Paid<unknown>[] {
    const stored = JSON.parse(this.storage.getItem(paidKeyOf(session)) ?? '[]') as Paid<unknown>[];
    return stored.filter(({ paidAt }) => isRecent(paidAt));
  }

  private keepPaid(paid: Paid<unknown>[], session: Session): void {
    this.storage.setItem(paidKeyOf(session), JSON.stringify(paid));
    forgetWhenOld(this.storage, paidKeyOf(session));
  }
}
