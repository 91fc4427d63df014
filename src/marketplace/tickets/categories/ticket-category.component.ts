/*
 * Lists the shops that sell tickets, next to the state of the cart. Shops and cart are loaded by
 * two independent resources, and both go to the shared offers component, which gets the subtotal
 * and whether to treat the cart as empty. Choosing a shop opens its amount page and hands the
 * whole shop over in the navigation's state.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { firstReply } from '@core/services/reply-cache';
import type { TicketCategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { MarketOfferComponent } from '../../market/market-offer.component';
import { MarketOffersComponent } from '../../market/market-offers.component';
import { isTicket, subtotalOf } from '../../market/market-rules';
import { TicketsService } from '../tickets.service';

/** The shops that sell tickets. */
@Component({
  selector: 'app-ticket-category',
  imports: [MarketOfferComponent, MarketOffersComponent, TranslatePipe],
  template: `
    <app-market-offers
      home="/tickets"
      [homeName]="'pages.tickets.myTickets' | translate"
      [heading]="'pages.tickets.backLink' | translate"
      [source]="load"
      [empty]="!ticketCategories().length"
      [emptyText]="'pages.tickets.noCategories' | translate"
      emptyIcon="icon-coupon-cut"
      [cart]="cart"
      [subtotal]="subtotal()"
      [isCartEmpty]="!hasTickets()"
    >
      @for (category of ticketCategories(); track category.shopId) {
        <li>
          <app-market-offer
            [name]="category.shopName"
            [icon]="category.icon"
            (chosen)="addTicket(category)"
          />
        </li>
      }
    </app-market-offers>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCategoryComponent {
  private readonly router = inject(Router);
  private readonly service = inject(TicketsService);

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () => firstReply(this.service.getTicketCategories()),
  });
  /**
   * An empty list while loading and after a failure, as the value of a failed resource must not be
   * read.
   */
  protected readonly ticketCategories = computed(() => (this.load.hasValue() ? this.load.value() : []));
  protected readonly cart = rxResource({ stream: () => this.service.getTicketCart() });
  /**
   * A cart that holds nothing but donations counts as empty on this page.
   */
  protected readonly hasTickets = computed(
    () => this.cart.hasValue() && this.cart.value().items.some(isTicket),
  );
  /**
   * Once there is a ticket, all lines go into the sum, donations too: a gift of 10 alone gives 0,
   * but beside tickets for 25 both are passed to subtotalOf.
   */
  protected readonly subtotal = computed(() =>
    this.cart.hasValue() && this.hasTickets() ? subtotalOf(this.cart.value().items) : 0,
  );

  /**
   * The amount page reads the shop from this state; the id in the URL alone would send the citizen
   * back here.
   */
  protected addTicket(category: TicketCategory): void {
    void this.router.navigate(['/tickets/amount', category.shopId], { state: { category } });
  }
}
