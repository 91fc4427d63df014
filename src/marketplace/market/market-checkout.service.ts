import { HttpClient } from '@angular/common/http';
import { computed, inject, Injectable, signal } from '@angular/core';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { gatewayUrl } from '@core/services/gateway';
import { DonationsService } from '@core/services/market/donations.service';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, type PaymentOutcome } from '@core/services/payment/checkout.service';
import { firstReply } from '@core/services/reply-cache';
import type { MarketCart, MarketCheckoutRequest, PaymentSubmission } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import {
  AsyncSubject,
  catchError,
  defer,
  finalize,
  forkJoin,
  map,
  type Observable,
  of,
  switchMap,
} from 'rxjs';
import { TicketChoiceService } from '../tickets/ticket-choice.service';
import { TicketsService } from '../tickets/tickets.service';
import { isSameCart } from './market-rules';

const toast = { timeOut: 6000 };

export interface MarketPurchase {
  /** The cart as the citizen saw it. */
  cart: MarketCart;
  total: number;
  /** Keys of texts. */
  title: string;
  failureText: string;
}

/** `changed`: the server's cart is no longer the one on the page, and nothing was charged. */
export type MarketOutcome = PaymentOutcome<number> | { state: 'changed' };

/** Pays for the server's cart as a whole, and tells the citizen what came of it, on whatever page. */
@Injectable({ providedIn: 'root' })
export class MarketCheckoutService {
  private readonly http = inject(HttpClient);
  private readonly checkout = inject(CheckoutService);
  private readonly donations = inject(DonationsService);
  private readonly tickets = inject(TicketsService);
  private readonly choice = inject(TicketChoiceService);
  private readonly profile = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly dialogs = inject(DialogsService);
  private readonly translate = inject(TranslateService);

  private readonly isChecking = signal(false);
  readonly isPaying = computed(() => this.isChecking() || this.checkout.isPaying());

  /** Emits the outcome once; the payment goes on without its page. */
  pay(purchase: MarketPurchase): Observable<MarketOutcome> {
    const outcome$ = new AsyncSubject<MarketOutcome>();
    if (this.isPaying()) return outcome$;
    this.isChecking.set(true);
    this.settleEarlier()
      .pipe(
        switchMap((settled) => (settled ? of(settled) : this.payAfterCheck(purchase))),
        catchError((failure: unknown) => of({ state: 'refused', failure } as const)),
        finalize(() => this.isChecking.set(false)),
      )
      .subscribe(outcome$);
    outcome$.subscribe((outcome) => this.tell(outcome, purchase));
    return outcome$;
  }

  private settleEarlier(): Observable<PaymentOutcome<number> | undefined> {
    return this.checkout.settleEarlier({ cart: 'market', wasPaid: this.wasPaid });
  }

  private payAfterCheck({ cart: shown, total, title }: MarketPurchase): Observable<MarketOutcome> {
    return forkJoin([this.donations.getDonationCart(), this.countPurchases()]).pipe(
      switchMap(([cart, purchases]): Observable<MarketOutcome> => {
        if (!cart._id || !isSameCart(cart, shown)) return of({ state: 'changed' });
        return this.checkout.pay({
          cart: 'market',
          content: purchases,
          dialog: { title: this.translate.instant(title), total },
          charge: (submission) => this.charge(cart._id, submission),
          wasPaid: this.wasPaid,
        });
      }),
    );
  }

  private charge(cardId: string, submission?: PaymentSubmission): Observable<unknown> {
    const request: MarketCheckoutRequest = {
      cardId,
      paymentToken: submission?.token ?? '',
      retainCard: !!submission?.retainCard,
    };
    return this.http.post(gatewayUrl`/market/cart/purchase`, request);
  }

  /** What was bought stands in the histories; those only grow. */
  private countPurchases(): Observable<number> {
    return defer(() => {
      this.clearCaches();
      return forkJoin([
        firstReply(this.donations.getUserDonations()),
        firstReply(this.tickets.getUserTickets()),
      ]);
    }).pipe(
      map(([donations, tickets]) => {
        const payments = donations.flatMap(({ transactionHistory = [] }) => transactionHistory);
        const bought = tickets.flatMap(({ ticketTypes = [] }) => ticketTypes);
        return (
          donations.length +
          payments.length +
          bought.reduce((total, { quantity }) => total + Number(quantity), 0)
        );
      }),
    );
  }

  private readonly wasPaid = (before: number): Observable<boolean> =>
    this.countPurchases().pipe(map((now) => now > before));

  private clearCaches(): void {
    this.donations.clearCache();
    this.tickets.clearCache();
  }

  private tell(outcome: MarketOutcome, { failureText }: MarketPurchase): void {
    switch (outcome.state) {
      case 'paid':
        this.clearCaches();
        this.choice.forget();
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
        this.dialogs
          .inform({
            title: this.translate.instant('user-subscriptions.payment-unknown.title'),
            body: this.translate.instant('user-subscriptions.payment-unknown.body'),
            errorSeverity: DialogSeverity.Warning,
          })
          .subscribe();
    }
  }
}
