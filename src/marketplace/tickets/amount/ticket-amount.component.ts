/*
 * Lets a citizen choose a day and the number of tickets of each type that one shop sells. The shop
 * arrives in the navigation's state; without it the page goes back to the list of shops. Loading
 * reads the server's cart first, because tickets already in it decide the day, and then the shop's
 * types for that day. Each change of quantity sends a request whose answer replaces the local
 * cart, from which quantities, subtotal and the way on to the cart page are derived. Another day
 * empties the cart before anything is loaded for it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import {
  MatDatepickerIntl,
  type MatDatepickerInputEvent,
  MatDatepickerModule,
} from '@angular/material/datepicker';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Router, RouterLink } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { Underway } from '@core/services/underway';
import type { TicketCategory } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { provideBilingualDates } from '@shared/forms/date/bilingual-date-adapter';
import { DatepickerLabels } from '@shared/forms/date/datepicker-labels';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { finalize, map, of, switchMap, tap } from 'rxjs';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatPrice, fromDayText, isTicket, round2, toDayText } from '../../market/market-rules';
import { shortDay } from '../ticket-day';
import { TicketShopsService } from '../ticket-shops.service';
import { type ShopTicketType, TicketsService } from '../tickets.service';

const categoryPath = '/tickets/category';

/** The tickets of one shop: for which day, and how many. The server's cart follows each press. */
@Component({
  selector: 'app-ticket-amount',
  imports: [
    LoadStateComponent,
    MarketLogoComponent,
    MatDatepickerModule,
    MatProgressSpinner,
    RouterLink,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './ticket-amount.component.html',
  styleUrl: './ticket-amount.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [provideBilingualDates(), { provide: MatDatepickerIntl, useClass: DatepickerLabels }],
})
export class TicketAmountComponent {
  private readonly router = inject(Router);
  private readonly service = inject(TicketsService);
  private readonly shops = inject(TicketShopsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly language = this.translate.currentLang;

  /**
   * Read while the component is being created, since the router's current navigation is null again
   * once it has ended.
   */
  protected readonly category = this.router.currentNavigation()?.extras.state?.['category'] as
    TicketCategory | undefined;
  protected readonly categoryPath = categoryPath;
  protected readonly formatPrice = formatPrice;
  /**
   * The day's text has no time, so going through it leaves the day alone and today can still be
   * picked.
   */
  protected readonly minDate = fromDayText(toDayText(new Date())) ?? new Date();

  /** Each pick reads the emptied cart, also that of the same day again: another device may have moved the tickets. */
  private readonly pickedDay = signal<string | undefined>(undefined, { equal: () => false });
  /**
   * Without a category the params are undefined and nothing is requested. The language is among
   * them, although the stream does not use it, so that a change of language loads the types again.
   */
  protected readonly load = rxResource({
    params: () =>
      this.category && { category: this.category, picked: this.pickedDay(), language: this.language() },
    stream: ({ params: { category, picked } }) =>
      this.service.getTicketCart().pipe(
        switchMap((cart) => {
          // Tickets in the cart outrank the pick. If their day is not known here, day stays
          // undefined and no types are requested, until a new pick empties the cart. A cart
          // without tickets takes the pick, or else today.
          const day = cart.items.some(isTicket) ? this.shops.dayOf(cart) : (picked ?? toDayText(new Date()));
          const types$ = day ? this.service.getTicketTypesForShop(category.shopId, day) : of([]);
          return types$.pipe(map((types) => ({ cart, day, types })));
        }),
        tap(({ types }) => this.shops.remember(category, types)),
      ),
  });
  /**
   * Guarded by hasValue, because reading the value of a failed resource throws.
   */
  protected readonly loaded = computed(() => (this.load.hasValue() ? this.load.value() : undefined));
  /** That of the tickets in the cart; nothing while the citizen has to choose it again. */
  private readonly day = computed(() => (this.loaded() ?? { day: this.pickedDay() }).day);
  protected readonly selectedDate = computed(() => fromDayText(this.day()));
  protected readonly formattedDate = computed(() => {
    const date = this.selectedDate();
    return date && shortDay(date, this.language());
  });
  /**
   * Starts again from each load, and in between holds the cart that the last change of quantity
   * answered with, so a press needs no reload.
   */
  private readonly cart = linkedSignal(() => this.loaded()?.cart);
  protected readonly ticketTypes = computed(() =>
    (this.loaded()?.types ?? []).map((type) => ({
      ...type,
      quantity: this.cart()?.items.find(({ item }) => item?._id === type.id)?.quantity ?? 0,
    })),
  );
  /**
   * Counts the types of this shop alone, whatever else the cart holds: 2 at 12.50 and 1 at 7.25
   * make 32.25.
   */
  protected readonly subtotal = computed(() =>
    round2(this.ticketTypes().reduce((total, { quantity, price }) => total + quantity * price, 0)),
  );

  /** Types whose new quantity is on its way. */
  protected readonly quantityLoading = new Underway();
  private readonly isEmptying = signal(false);
  protected readonly isBusy = computed(
    () => this.load.isLoading() || this.isEmptying() || this.quantityLoading.ids().length > 0,
  );
  /**
   * A ticket of this very shop is needed; those of other shops in the cart do not open the way.
   */
  protected readonly canGoOn = computed(
    () => !this.isBusy() && this.ticketTypes().some(({ quantity }) => quantity > 0),
  );

  constructor() {
    // Replaces the entry in the history, or the back button would lead here again and be sent on
    // once more.
    if (!this.category) void this.router.navigateByUrl(categoryPath, { replaceUrl: true });
  }

  /** The cart is for one day: another one begins with an empty cart. */
  protected onDateChange({ target, value }: MatDatepickerInputEvent<Date>): void {
    // Until then the picker shows the earlier day, too.
    target.value = this.selectedDate() ?? null;
    const day = value && toDayText(value);
    // An emptied field gives no day. The same day, or a request still on its way, must not empty
    // the cart.
    if (!day || day === this.day() || this.isBusy()) return;
    this.isEmptying.set(true);
    this.service
      .clearEntireCart()
      .pipe(finalize(() => this.isEmptying.set(false)))
      .subscribe({
        // Set after the server has emptied the cart, since this starts the load that reads it.
        // After a failure the earlier day and its tickets stay.
        next: () => this.pickedDay.set(day),
        error: (failure: unknown) => this.messages.failure(failure, 'pages.tickets.cart.clearError'),
      });
  }

  protected changeQuantity({ id }: ShopTicketType, quantity: number): void {
    const day = this.day();
    if (!day || this.quantityLoading.has(id)) return;
    // Zero takes the line out of the cart: from 1 down to 0 calls removeItemFromCart, from 1 up to
    // 2 calls updateCartItem with 2.
    const answer$ = quantity
      ? this.service.updateCartItem(id, quantity, day)
      : this.service.removeItemFromCart(id);
    answer$.pipe(this.quantityLoading.mark(id)).subscribe({
      next: (cart) => this.cart.set(cart),
      error: (failure: unknown) =>
        this.messages.failure(
          failure,
          quantity ? 'pages.tickets.cart.updateError' : 'pages.tickets.cart.itemRemovedError',
        ),
    });
  }

  protected next(): void {
    if (this.canGoOn()) void this.router.navigateByUrl('/tickets/cart');
  }
}
