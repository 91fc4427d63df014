import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { computed, inject, Injectable, signal } from '@angular/core';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { gatewayUrl } from '@core/services/gateway';
import { CartQueue } from '@core/services/market/cart-queue';
import { DonationsService } from '@core/services/market/donations.service';
import { MarketCartService } from '@core/services/market/market-cart.service';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, type PaymentOutcome } from '@core/services/payment/checkout.service';
import { patience } from '@core/services/payment/paid-memory';
import type { MarketCart, MarketCheckoutRequest, PaymentSubmission } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { injectPaymentUnknown } from '@shared/dialogs/payment-unknown';
import {
  catchError,
  defer,
  EMPTY,
  finalize,
  forkJoin,
  map,
  type Observable,
  of,
  switchMap,
  throwError,
  timeout,
} from 'rxjs';
import { TicketShopsService } from '../tickets/ticket-shops.service';
import { TicketsService } from '../tickets/tickets.service';
import { isSameCart, isTicket, totalsOf } from './market-rules';

const toast = { timeOut: 6000 };

interface MarketPurchase {
  /** The cart as the citizen saw it. */
  cart: MarketCart;
  /** Keys of texts. */
  title: string;
  failureText: string;
}

/** How many tickets there are for a day, and gifts to a cause: the histories tell what was bought by nothing else. */
type Counts = Record<string, number>;

interface Bought {
  /** The lines of the cart. */
  lines: string[];
  /** Of the tickets. */
  day?: string;
  before: Counts;
  after: Counts;
}

/** At the checkout. */
const cartName = 'market';

/**
 * Nothing was charged. `changed`: the server's cart is no longer the one on the page. `dayless`: the citizen has to
 * choose the day of the tickets again.
 */
type MarketOutcome = PaymentOutcome<Bought> | { state: 'changed' | 'dayless' };

const sumUp = (counts: readonly [string, number][]): Counts => {
  const sums: Counts = {};
  for (const [kind, count] of counts) sums[kind] = (sums[kind] ?? 0) + count;
  return sums;
};

/** Found out in the place of the gateway, which would charge for whatever the cart holds. */
const cartChanged = new HttpErrorResponse({ status: 409 });

/** Pays for the server's cart as a whole, and tells the citizen what came of it, on whatever page. */
@Injectable({ providedIn: 'root' })
export class MarketCheckoutService {
  private readonly http = inject(HttpClient);
  private readonly queue = inject(CartQueue);
  private readonly cart = inject(MarketCartService);
  private readonly shops = inject(TicketShopsService);
  private readonly checkout = inject(CheckoutService);
  private readonly donations = inject(DonationsService);
  private readonly tickets = inject(TicketsService);
  private readonly profile = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly tellPaymentUnknown = injectPaymentUnknown();

  private readonly isPreparing = signal(false);
  readonly isPaying = computed(() => this.isPreparing() || this.checkout.isPaying());

  /** Emits the outcome once. Who unsubscribes before the citizen has paid ends it; after that it goes on. */
  pay(purchase: MarketPurchase): Observable<MarketOutcome> {
    return defer(() => {
      if (this.isPaying()) return EMPTY;
      this.isPreparing.set(true);
      return this.prepare(purchase.cart).pipe(finalize(() => this.isPreparing.set(false)));
    }).pipe(
      switchMap((prepared) => {
        const outcome$ = 'state' in prepared ? of(prepared) : this.payFor(prepared, purchase);
        outcome$.subscribe((outcome) => this.tell(outcome, purchase));
        return outcome$;
      }),
    );
  }

  /** What has to be known before a payment, or why there is none. */
  private prepare(shown: MarketCart): Observable<Bought | MarketOutcome> {
    const day = this.shops.dayOf(shown);
    return this.checkout.settleEarlier({ cart: cartName, wasPaid: this.wasPaid }).pipe(
      switchMap((settled): Observable<Bought | MarketOutcome> => {
        if (settled) return of(settled);
        if (!day && shown.items.some(isTicket)) return of({ state: 'dayless' });
        return forkJoin({ cart: this.cart.read(), content: this.describe(shown, day) }).pipe(
          map(({ cart, content }) => (isSameCart(cart, shown) ? content : { state: 'changed' })),
        );
      }),
      catchError((failure: unknown) => of({ state: 'refused', failure } as const)),
    );
  }

  private payFor(content: Bought, { cart, title }: MarketPurchase): Observable<MarketOutcome> {
    return this.checkout
      .pay({
        cart: cartName,
        content,
        dialog: { title: this.translate.instant(title), total: totalsOf(cart.items).total },
        check: () => this.check(cart, content.day),
        charge: (submission) => this.charge(cart, submission),
        wasPaid: this.wasPaid,
      })
      .pipe(
        map((outcome) =>
          outcome.state === 'refused' && outcome.failure === cartChanged ? { state: 'changed' } : outcome,
        ),
      );
  }

  /** Other pages and devices fill and empty the same cart, also while the citizen types the card's number. */
  private check(shown: MarketCart, day?: string): Observable<unknown> {
    return this.cart
      .read()
      .pipe(
        switchMap((cart) =>
          isSameCart(cart, shown) && this.shops.dayOf(cart) === day
            ? of(cart)
            : throwError(() => cartChanged),
        ),
      );
  }

  private charge({ _id: cardId }: MarketCart, submission?: PaymentSubmission): Observable<unknown> {
    const request: MarketCheckoutRequest = {
      cardId,
      paymentToken: submission?.token ?? '',
      retainCard: !!submission?.retainCard,
    };
    return this.queue.finish(
      this.http.post(gatewayUrl`/market/cart/purchase`, request).pipe(timeout(patience)),
    );
  }

  private describe({ items }: MarketCart, day?: string): Observable<Bought> {
    const bought = sumUp(
      items.map((line) => [(isTicket(line) ? day : line.item?._id) ?? '', line.quantity ?? 1]),
    );
    const kinds = Object.keys(bought);
    return this.countPurchases(kinds, day).pipe(
      map((listed) => {
        const paid = this.checkout.recentlyPaid<Bought>(cartName);
        const countOf = (kind: string) =>
          Math.max(listed[kind] ?? 0, ...paid.map(({ after }) => after[kind] ?? 0));
        const before = Object.fromEntries(kinds.map((kind) => [kind, countOf(kind)]));
        // The first gift to a cause brings an entry of its own, and the payment within.
        const entries = kinds
          .filter((kind) => kind !== day && !before[kind])
          .map((kind): [string, number] => [kind, 1]);
        return {
          lines: items.map(({ _id }) => _id),
          day,
          before,
          after: sumUp([...Object.entries(before), ...Object.entries(bought), ...entries]),
        };
      }),
    );
  }

  /** What was bought stands in the histories; those only grow. */
  private countPurchases(kinds: readonly string[], day?: string): Observable<Counts> {
    return forkJoin([
      day ? this.tickets.getUserTickets() : of([]),
      kinds.some((kind) => kind !== day) ? this.donations.getUserDonations() : of([]),
    ]).pipe(
      map(([tickets, donations]) =>
        sumUp([
          ...tickets.flatMap(({ date, ticketTypes = [] }) =>
            ticketTypes.map(({ quantity }): [string, number] => [date, Number(quantity)]),
          ),
          ...donations.map(({ _id, transactionHistory = [] }): [string, number] => [
            _id,
            1 + transactionHistory.length,
          ]),
        ]),
      ),
    );
  }

  private readonly wasPaid = ({ before, day }: Bought): Observable<boolean> => {
    const kinds = Object.keys(before);
    return this.countPurchases(kinds, day).pipe(
      map((now) => kinds.some((kind) => (now[kind] ?? 0) > (before[kind] ?? 0))),
    );
  };

  private tell(outcome: MarketOutcome, { failureText }: MarketPurchase): void {
    switch (outcome.state) {
      case 'paid':
        this.cart.takeOut(outcome.content.lines);
        if (outcome.submission?.retainCard) this.profile.refreshProfile();
        if (outcome.isEarlier)
          this.messages.customSuccess(this.translate.instant('pages.market.paidEarlier'), undefined, toast);
        else this.messages.success(undefined, undefined, toast);
        break;
      case 'changed':
        this.messages.info(this.translate.instant('pages.market.cartChanged'), undefined, toast);
        break;
      case 'dayless':
        this.messages.info(this.translate.instant('pages.tickets.chooseDayAgain'), undefined, toast);
        break;
      case 'refused':
        this.messages.failure(outcome.failure, failureText);
        break;
      case 'unknown':
        this.tellPaymentUnknown();
    }
  }
}
