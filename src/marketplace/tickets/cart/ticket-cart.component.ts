/*
 * Shows the server's cart before payment, lets single lines be removed and starts the checkout.
 * The loaded cart feeds a local copy that each removal replaces with the server's answer; rows and
 * totals follow that copy. Shop, localised name and day come from TicketShopsService, as the cart
 * lacks them. An effect leaves the page when there is nothing to pay here, and the outcome of the
 * payment decides between staying, loading again and moving on.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { Underway } from '@core/services/underway';
import type { MarketCartItem } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { MarketCartComponent, type MarketCartRow } from '../../market/market-cart.component';
import { MarketCheckoutService } from '../../market/market-checkout.service';
import { formatPrice, isTicket, totalsOf } from '../../market/market-rules';
import { ticketDetails } from '../ticket-day';
import { TicketShopsService } from '../ticket-shops.service';
import { TicketsService } from '../tickets.service';

/** The tickets that are about to be paid, along with whatever else the server's cart holds. */
@Component({
  selector: 'app-ticket-cart',
  imports: [LoadStateComponent, MarketCartComponent, TranslatePipe],
  template: `
    <div class="page">
      <button type="button" class="page__back page__back--wide" (click)="navigateBackToAmount()">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ 'pages.tickets.cart.backToAmount' | translate }}
      </button>
      <h1 class="visually-hidden">{{ 'pages.cart.title' | translate }}</h1>
      <app-load-state [source]="load">
        <app-market-cart
          [rows]="rows()"
          [totals]="totals()"
          [format]="formatPrice"
          [isPaying]="checkout.isPaying()"
          [removing]="removing.ids()"
          (remove)="removeTicketType($event)"
          (pay)="proceedToPayment()"
        />
      </app-load-state>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCartComponent {
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly service = inject(TicketsService);
  private readonly shops = inject(TicketShopsService);
  private readonly messages = inject(MessageService);
  private readonly language = inject(TranslateService).currentLang;

  protected readonly checkout = inject(MarketCheckoutService);
  protected readonly formatPrice = formatPrice;
  /**
   * The stream ignores the language; it is a param so that another language fetches the cart
   * again.
   */
  protected readonly load = rxResource({
    params: () => ({ language: this.language() }),
    stream: () => this.service.getTicketCart(),
  });
  private readonly loaded = computed(() => (this.load.hasValue() ? this.load.value() : undefined));
  /**
   * Writable, so the answer to a removal can take the place of the loaded cart until the next load
   * resets it.
   */
  private readonly cart = linkedSignal(() => this.loaded());

  /**
   * What the shops service reads from sessionStorage is no signal: a change there shows once the
   * cart or the language changes, too.
   */
  protected readonly rows = computed(() => {
    const cart = this.cart();
    const day = cart && this.shops.dayOf(cart);
    return (cart?.items ?? []).map((line) => this.toRow(line, day));
  });
  protected readonly totals = computed(() => totalsOf(this.cart()?.items ?? []));
  protected readonly removing = new Underway();

  constructor() {
    // Looks at the cart as loaded for tickets, but at the current rows for emptiness. A cart that
    // arrives without tickets leads to /tickets. If its one line is removed here, the loaded cart
    // still has a ticket while the rows are down to 0, so the shops open instead. When donations
    // remain after the last ticket is removed, the page stays.
    effect(() => {
      const loaded = this.loaded();
      if (!loaded) return;
      if (!loaded.items.some(isTicket)) this.leave('/tickets');
      else if (!this.rows().length) this.leave('/tickets/category');
    });
  }

  protected removeTicketType(id: string): void {
    this.service
      .removeItemFromCart(id)
      .pipe(this.removing.mark(id))
      .subscribe({
        next: (cart) => this.cart.set(cart),
        error: (failure: unknown) => this.messages.failure(failure, 'pages.tickets.cart.itemRemovedError'),
      });
  }

  protected navigateBackToAmount(): void {
    // Takes the last line whose shop this tab remembers; donations and tickets added elsewhere may
    // have none. The shop goes along in the state, without which the amount page would turn back
    // to the list.
    const category = this.cart()
      ?.items.map(({ item }) => this.shops.find(item?._id))
      .findLast((shop) => shop);
    if (!category) void this.router.navigateByUrl('/tickets/category');
    else void this.router.navigate(['/tickets/amount', category.shopId], { state: { category } });
  }

  protected proceedToPayment(): void {
    const cart = this.cart();
    // A second press during a payment must not start another one.
    if (!cart || this.checkout.isPaying()) return;
    // The subscription ends with the component, so an outcome that arrives after the citizen has
    // left no longer navigates.
    this.checkout
      .pay({
        cart,
        title: 'pages.tickets.paymentDialog.title',
        failureText: 'pages.tickets.cart.genericError',
      })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // A closed dialog changes nothing. A changed cart, or a payment that was for an earlier
        // one, needs a fresh look at what the cart holds now. Tickets without a day go back to
        // where it is chosen, and whatever is left ends at the bought tickets.
        if (outcome.state === 'closed') return;
        if (outcome.state === 'changed' || (outcome.state === 'paid' && outcome.isEarlier))
          this.load.reload();
        else if (outcome.state === 'dayless') this.navigateBackToAmount();
        else this.leave('/tickets');
      });
  }

  /** In place of the cart: whoever comes back to an empty one is only sent on again. */
  private leave(path: string): void {
    void this.router.navigateByUrl(path, { replaceUrl: true });
  }

  private toRow(line: MarketCartItem, day?: string): MarketCartRow {
    const { _id, item, subtotal: amount = 0 } = line;
    const name = item?.name ?? '';
    // Lines other than tickets have no shop or day to look up and keep their own id. A ticket's
    // row carries the id of its type instead, the one removeItemFromCart is given on the amount
    // page as well.
    if (!item || !isTicket(line)) return { id: _id, name, amount };
    const shop = this.shops.find(item._id);
    // The shop's name first, if known, then day and price: 2 tickets with a subtotal of 25 for
    // 2025-03-01 add "Mar 1st 2025" and "(2 * 12.50$)".
    const details = [...(shop ? [shop.shopName] : []), ...ticketDetails(line, day, this.language())];
    return { id: item._id, name: this.shops.nameOf(item._id) ?? name, icon: shop?.icon, details, amount };
  }
}
