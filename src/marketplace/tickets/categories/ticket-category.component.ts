import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { firstReply } from '@core/services/reply-cache';
import type { TicketCategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { CartBarComponent } from '../../market/cart-bar.component';
import { MarketOfferComponent } from '../../market/market-offer.component';
import { subtotalOf } from '../../market/market-rules';
import { TicketChoiceService } from '../ticket-choice.service';
import { TicketsService } from '../tickets.service';

/** The shops that sell tickets. */
@Component({
  selector: 'app-ticket-category',
  imports: [CartBarComponent, LoadStateComponent, MarketOfferComponent, RouterLink, TranslatePipe],
  template: `
    <div class="page">
      <a class="page__back page__back--wide" routerLink="/tickets">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ 'pages.tickets.myTickets' | translate }}
      </a>
      <h1 class="page__title">{{ 'pages.tickets.backLink' | translate }}</h1>
      <app-load-state
        emptyIcon="icon-coupon-cut"
        [source]="load"
        [empty]="!ticketCategories().length"
        [emptyText]="'pages.tickets.noCategories' | translate"
      >
        <ul class="cards">
          @for (category of ticketCategories(); track category.shopId) {
            <li>
              <app-market-offer
                [name]="category.shopName"
                [icon]="category.icon"
                (chosen)="addTicket(category)"
              />
            </li>
          }
        </ul>
      </app-load-state>
      @if (cart.error()) {
        <app-load-state [source]="cart" [errorText]="'pages.market.cartError' | translate" />
      }
    </div>
    <app-cart-bar [subtotal]="subtotal()" [isEmpty]="!hasTickets()" (opened)="goToCart()" />
  `,
  styleUrl: '../../market/market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCategoryComponent {
  private readonly router = inject(Router);
  private readonly service = inject(TicketsService);
  private readonly choice = inject(TicketChoiceService);

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () => firstReply(this.service.getTicketCategories()),
  });
  protected readonly ticketCategories = computed(() => (this.load.hasValue() ? this.load.value() : []));
  protected readonly cart = rxResource({ stream: () => this.service.getTicketCart() });
  protected readonly hasTickets = computed(
    () => this.cart.hasValue() && !!this.choice.recall(this.cart.value()),
  );
  protected readonly subtotal = computed(() =>
    this.cart.hasValue() && this.hasTickets() ? subtotalOf(this.cart.value().items) : 0,
  );

  protected addTicket(category: TicketCategory): void {
    void this.router.navigate(['/tickets/amount', category.shopId], { state: { category } });
  }

  protected goToCart(): void {
    void this.router.navigateByUrl('/tickets/cart');
  }
}
