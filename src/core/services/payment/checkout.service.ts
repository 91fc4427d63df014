import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { selectAuthOrg, selectAuthSub } from '@core/store/auth/auth.selectors';
import type { PaymentSubmission } from '@models';
import { createSelector, Store } from '@ngrx/store';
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
import { isRefusal } from '../failure';
import { WINDOW } from '../window';
import { MessageService } from '../message/message.service';
import { PaymentService } from './payment.service';

export interface Purchase<Content> {
  /** Names the cart that is paid: an open question about an earlier payment is settled for the same cart only. */
  cart: string;
  /** What is bought. It outlives a reload of the page, as JSON, until it is known whether it was paid. */
  content: Content;
  /** Asks for a card; a purchase without it is sent as it is. */
  dialog?: { title: string; total: number };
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

/** Beyond this nobody waits for the answer to a charge: it counts as lost. */
export const patience = 90_000;

const hasAnswered = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status > 0 && !answersOfOthers.includes(failure.status);

/** A payment is made in the name of a citizen, at a town. */
const selectPayer = createSelector(selectAuthSub, selectAuthOrg, (user, town) => `${user} ${town}`);

/** Pays for a cart, once: one payment runs at a time, whichever page asks. */
@Injectable({ providedIn: 'root' })
export class CheckoutService {
  private readonly payments = inject(PaymentService);
  private readonly messages = inject(MessageService);
  private readonly user = inject(Store).selectSignal(selectAuthSub);
  private readonly payer = inject(Store).selectSignal(selectPayer);
  private readonly storage = inject(WINDOW).sessionStorage;

  private readonly running = signal(false);
  /** From the citizen's press until the outcome is known. */
  readonly isPaying = this.running.asReadonly();

  /**
   * Emits the outcome once. The payment goes on without its subscriber; an outcome that comes after the citizen
   * has signed out or changed towns waits for the next payment of that cart. The dialog closes by itself.
   */
  pay<Content>(purchase: Purchase<Content>): Observable<PaymentOutcome<Content>> {
    if (this.running()) return EMPTY;
    this.running.set(true);
    const outcome = new AsyncSubject<PaymentOutcome<Content>>();
    const payer = this.payer();
    const key = this.keyOf(purchase.cart);

    const user = this.user();
    const isElsewhere = () => this.user() === user && this.payer() !== payer;

    const send = (submission?: PaymentSubmission): Observable<PaymentOutcome<Content>> => {
      this.storage.setItem(key, JSON.stringify(purchase.content));
      const paid = { state: 'paid', content: purchase.content, submission } as const;
      return purchase.charge(submission).pipe(
        timeout(patience),
        take(1),
        // The cart is out of reach from another town, the answer is still the citizen's to know.
        tap({
          next: () => isElsewhere() && this.messages.success(),
          error: (failure: unknown) => isElsewhere() && isRefusal(failure) && this.messages.failure(failure),
        }),
        map(() => ({ outcome: paid, isSettled: true })),
        catchError((failure: unknown) => {
          const refused = { state: 'refused', failure } as const;
          if (isRefusal(failure)) return of({ outcome: refused, isSettled: true });
          const unpaid = hasAnswered(failure) ? refused : ({ state: 'unknown' } as const);
          return defer(() => purchase.wasPaid(purchase.content)).pipe(
            take(1),
            map((wasPaid) => ({ outcome: wasPaid ? paid : unpaid, isSettled: wasPaid })),
            catchError(() => of({ outcome: { state: 'unknown' } as const, isSettled: false })),
          );
        }),
        filter(() => this.payer() === payer),
        tap(({ isSettled }) => isSettled && this.storage.removeItem(key)),
        map(({ outcome: result }) => result),
      );
    };

    const unlessPaid = (pay: () => Observable<PaymentOutcome<Content>>) =>
      this.settleEarlier(purchase).pipe(switchMap((settled) => (settled ? of(settled) : pay())));

    const chargeCard = ({ title, total }: { title: string; total: number }) =>
      defer(() => {
        const dialog = this.payments.openPaymentDialog(title, total);
        return dialog.submit.pipe(
          // A slow gateway may have ended the earlier payment while the citizen typed.
          exhaustMap((submission) => unlessPaid(() => send(submission))),
          take(1),
          tap(() => dialog.close()),
          defaultIfEmpty({ state: 'closed' } as const),
        );
      });

    const { dialog } = purchase;
    unlessPaid(() => (dialog ? chargeCard(dialog) : send()))
      .pipe(finalize(() => this.running.set(false)))
      .subscribe(outcome);
    return outcome;
  }

  /**
   * Finds out about an earlier payment of the cart whose answer never came; emits undefined when there is none.
   * Every payment begins with it; a cart that the server keeps may have to be read after it.
   */
  settleEarlier<Content>({
    cart,
    wasPaid,
  }: Pick<Purchase<Content>, 'cart' | 'wasPaid'>): Observable<PaymentOutcome<Content> | undefined> {
    const payer = this.payer();
    const key = this.keyOf(cart);
    const unsettled = this.storage.getItem(key);
    if (!unsettled) return of(undefined);
    const content = JSON.parse(unsettled) as Content;
    return defer(() => wasPaid(content)).pipe(
      take(1),
      map((isPaid) => (isPaid ? ({ state: 'paid', content, isEarlier: true } as const) : undefined)),
      catchError(() => of({ state: 'unknown' } as const)),
      filter(() => this.payer() === payer),
      tap((settled) => settled?.state === 'paid' && this.storage.removeItem(key)),
    );
  }

  private keyOf(cart: string): string {
    return `UNSETTLED_PAYMENT ${cart} ${this.payer()}`;
  }
}
