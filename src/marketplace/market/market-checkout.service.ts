import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { computed, inject, Injectable, signal } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { gatewayUrl } from '@core/services/gateway';
import { CartQueue } from '@core/services/market/cart-queue';
import { DonationsService } from '@core/services/market/donations.service';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, patience, type PaymentOutcome } from '@core/services/payment/checkout.service';
import { firstReply } from '@core/services/reply-cache';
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
import { TicketsService } from '../tickets/tickets.service';
import { isPastTicket, isSameCart, isTicket, totalsOf } from './market-rules';

const toast = { timeOut: 6000 };

interface MarketPurchase {
  /** The cart as the citizen saw it. */
  cart: MarketCart;
  /** Keys of texts. */
  title: string;
  failureText: string;
}

type Kind = 'donations' | 'tickets';
/** How much stands in the histories that what is bought goes to. */
type Bought = Partial<Record<Kind, number>>;

interface Checked {
  cart: MarketCart;
  before: Bought;
}

/** `changed`: the server's cart is no longer the one on the page, and nothing was charged. */
type MarketOutcome = PaymentOutcome<Bought> | { state: 'changed' };

/** Found out in the place of the gateway, which would charge for whatever the cart holds. */
const cartChanged = new HttpErrorResponse({ status: 409 });

/** Pays for the server's cart as a whole, and tells the citizen what came of it, on whatever page. */
@Injectable({ providedIn: 'root' })
export class MarketCheckoutService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly queue = inject(CartQueue);
  private readonly checkout = inject(CheckoutService);
  private readonly donations = inject(DonationsService);
  private readonly tickets = inject(TicketsService);
  private readonly profile = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly tellPaymentUnknown = injectPaymentUnknown();

  private readonly isChecking = signal(false);
  readonly isPaying = computed(() => this.isChecking() || this.checkout.isPaying());

  /** Emits the outcome once. Who unsubscribes before the citizen has paid ends it; after that it goes on. */
  pay(purchase: MarketPurchase): Observable<MarketOutcome> {
    return defer(() => {
      if (this.isPaying()) return EMPTY;
      this.isChecking.set(true);
      return this.check(purchase.cart).pipe(finalize(() => this.isChecking.set(false)));
    }).pipe(
      switchMap((checked) => {
        const outcome$ = 'state' in checked ? of(checked) : this.payFor(checked, purchase);
        outcome$.subscribe((outcome) => this.tell(outcome, purchase));
        return outcome$;
      }),
    );
  }

  /** What has to be known before a payment, or why there is none. */
  private check(shown: MarketCart): Observable<Checked | MarketOutcome> {
    const kinds = new Set(shown.items.map((line): Kind => (isTicket(line) ? 'tickets' : 'donations')));
    return this.checkout.settleEarlier({ cart: 'market', wasPaid: this.wasPaid }).pipe(
      switchMap((settled) =>
        settled
          ? of(settled)
          : forkJoin({ cart: this.tickets.getTicketCart(), before: this.countPurchases([...kinds]) }).pipe(
              map((checked) =>
                checked.cart._id && isSameCart(checked.cart, shown)
                  ? checked
                  : ({ state: 'changed' } as const),
              ),
            ),
      ),
      catchError((failure: unknown) => of({ state: 'refused', failure } as const)),
    );
  }

  private payFor({ cart, before }: Checked, { title }: MarketPurchase): Observable<MarketOutcome> {
    return this.checkout
      .pay({
        cart: 'market',
        content: before,
        dialog: { title: this.translate.instant(title), total: totalsOf(cart.items).total },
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
  private charge(shown: MarketCart, submission?: PaymentSubmission): Observable<unknown> {
    const request: MarketCheckoutRequest = {
      cardId: shown._id,
      paymentToken: submission?.token ?? '',
      retainCard: !!submission?.retainCard,
    };
    const session = this.sessions.hold();
    return this.queue.finish(
      this.http.get<MarketCart>(gatewayUrl`/market/cart`).pipe(
        switchMap((cart) =>
          cart._id === shown._id && isSameCart(cart, shown) && !cart.items.some((line) => isPastTicket(line))
            ? session.send(this.http.post(gatewayUrl`/market/cart/purchase`, request))
            : throwError(() => cartChanged),
        ),
        timeout({ first: patience }),
      ),
    );
  }

  /** What was bought stands in the histories; those only grow. */
  private countPurchases(kinds: Kind[]): Observable<Bought> {
    return defer(() => {
      this.clearCaches();
      return forkJoin(Object.fromEntries(kinds.map((kind) => [kind, this.counts[kind]()])));
    });
  }

  private readonly counts: Record<Kind, () => Observable<number>> = {
    donations: () =>
      firstReply(this.donations.getUserDonations()).pipe(
        map((donations) =>
          donations.reduce((total, { transactionHistory = [] }) => total + 1 + transactionHistory.length, 0),
        ),
      ),
    tickets: () =>
      firstReply(this.tickets.getUserTickets()).pipe(
        map((tickets) =>
          tickets
            .flatMap(({ ticketTypes = [] }) => ticketTypes)
            .reduce((total, { quantity }) => total + Number(quantity), 0),
        ),
      ),
  };

  private readonly wasPaid = (before: Bought): Observable<boolean> => {
    const kinds = Object.keys(before) as Kind[];
    return this.countPurchases(kinds).pipe(
      map((now) => kinds.some((kind) => (now[kind] ?? 0) > (before[kind] ?? 0))),
    );
  };

  private clearCaches(): void {
    this.donations.clearCache();
    this.tickets.clearCache();
  }

  private tell(outcome: MarketOutcome, { failureText }: MarketPurchase): void {
    switch (outcome.state) {
      case 'paid':
        this.clearCaches();
        if (outcome.submission?.retainCard) this.profile.refreshProfile();
        if (outcome.isEarlier)
          this.messages.customSuccess(this.translate.instant('pages.market.paidEarlier'), undefined, toast);
        else this.messages.success(undefined, undefined, toast);
        break;
      case 'changed':
        this.messages.info(this.translate.instant('pages.market.cartChanged'), undefined, toast);
        break;
      case 'refused':
        this.messages.failure(outcome.failure, failureText);
        break;
      case 'unknown':
        this.clearCaches();
        this.tellPaymentUnknown();
    }
  }
}
