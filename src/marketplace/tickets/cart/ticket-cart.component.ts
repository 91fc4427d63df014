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
import { DonationsService } from '@core/services/market/donations.service';
import { MessageService } from '@core/services/message/message.service';
import { firstReply } from '@core/services/reply-cache';
import { Underway } from '@core/services/underway';
import type { DonationOrganisation, MarketCart, MarketCartItem } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { map, type Observable, of, switchMap } from 'rxjs';
import { MarketCartComponent, type MarketCartRow } from '../../market/market-cart.component';
import { MarketCheckoutService } from '../../market/market-checkout.service';
import { formatPrice, fromDayText, isTicket, totalsOf } from '../../market/market-rules';
import { TicketChoiceService } from '../ticket-choice.service';
import { longDay } from '../ticket-day';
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
  private readonly donations = inject(DonationsService);
  private readonly choices = inject(TicketChoiceService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly language = this.translate.currentLang;

  protected readonly checkout = inject(MarketCheckoutService);
  protected readonly formatPrice = formatPrice;
  protected readonly load = rxResource({
    params: () => ({ language: this.language() }),
    stream: () =>
      this.service
        .getTicketCart()
        .pipe(
          switchMap((cart) =>
            this.readOrganisations(cart).pipe(map((organisations) => ({ cart, organisations }))),
          ),
        ),
  });
  private readonly loaded = computed(() => (this.load.hasValue() ? this.load.value() : undefined));
  private readonly cart = linkedSignal(() => this.loaded()?.cart);
  /** As it was when the cart was read: removals take lines away from it. */
  private readonly choice = computed(() => {
    const cart = this.loaded()?.cart;
    return cart && this.choices.recall(cart);
  });
  private readonly organisations = computed(() => this.loaded()?.organisations ?? []);
  private readonly isTicket = computed(() => isTicket(this.organisations()));

  protected readonly rows = computed(() => (this.cart()?.items ?? []).map((line) => this.toRow(line)));
  protected readonly totals = computed(() => totalsOf(this.cart()?.items ?? [], this.isTicket()));
  protected readonly removing = new Underway();

  constructor() {
    effect(() => {
      if (!this.loaded()) return;
      if (!this.choice()) void this.router.navigateByUrl('/tickets');
      else if (!this.rows().length) void this.router.navigateByUrl('/tickets/category');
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
    const category = this.choice()?.tickets.at(-1)?.shop;
    if (!category) void this.router.navigateByUrl('/tickets/category');
    else void this.router.navigate(['/tickets/amount', category.shopId], { state: { category } });
  }

  protected proceedToPayment(): void {
    const cart = this.cart();
    if (!cart || this.checkout.isPaying()) return;
    this.checkout
      .pay({
        cart,
        isTicket: this.isTicket(),
        title: 'pages.tickets.paymentDialog.title',
        failureText: 'pages.tickets.cart.genericError',
      })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        if (outcome.state === 'closed') return;
        if (outcome.state === 'changed' || (outcome.state === 'paid' && outcome.isEarlier))
          this.load.reload();
        else void this.router.navigateByUrl('/tickets');
      });
  }

  /** They tell donations from tickets; a town may have none, and tickets alone need none. */
  private readOrganisations(cart: MarketCart): Observable<DonationOrganisation[]> {
    const tickets = this.choices.recall(cart)?.tickets ?? [];
    const isChosen = ({ item }: MarketCartItem) => tickets.some(({ id }) => id === item?._id);
    return cart.items.every(isChosen) ? of([]) : firstReply(this.donations.getDonationOrganizations());
  }

  /** A line that was not chosen here shows what the cart says of it. */
  private toRow(line: MarketCartItem): MarketCartRow {
    const { _id, item, quantity = 1, subtotal: amount = 0 } = line;
    const choice = this.choice();
    const ticket = choice?.tickets.find(({ id }) => id === item?._id);
    if (!ticket || !choice) {
      const icon = this.organisations().find((organisation) => organisation._id === item?._id)?.icon;
      const id = (this.isTicket()(line) && item?._id) || _id;
      return { id, name: item?.name ?? '', icon, amount };
    }
    const day = fromDayText(choice.day);
    return {
      id: ticket.id,
      name: this.translate.instant(ticket.name),
      icon: ticket.shop.icon,
      details: [
        ticket.shop.shopName,
        day ? longDay(day, this.language()) : '',
        `(${quantity} * ${ticket.price.toFixed(2)}$)`,
      ],
      amount,
    };
  }
}
