import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MatDatepickerIntl, MatDatepickerModule } from '@angular/material/datepicker';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Router, RouterLink } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { Underway } from '@core/services/underway';
import { provideBilingualDates } from '@features/city-info';
import type { MarketCart, TicketCategory } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DatepickerLabels } from '@shared/forms/date/datepicker-labels';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { concat, finalize, forkJoin, last, map, type Observable, of, switchMap } from 'rxjs';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatPrice, fromDayText, round2, toDayText } from '../../market/market-rules';
import { TicketChoiceService } from '../ticket-choice.service';
import { shortDay } from '../ticket-day';
import { type ShopTicketType, TicketsService } from '../tickets.service';

const categoryPath = '/tickets/category';

/** The tickets of one shop: for which day, and how many. The server's cart follows each press. */
@Component({
  selector: 'app-ticket-amount',
  imports: [
    MarketLogoComponent,
    LoadStateComponent,
    MatDatepickerModule,
    MatProgressSpinner,
    RouterLink,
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
  private readonly choice = inject(TicketChoiceService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly language = this.translate.currentLang;

  protected readonly category = this.router.currentNavigation()?.extras.state?.['category'] as
    TicketCategory | undefined;
  protected readonly categoryPath = categoryPath;
  protected readonly formatPrice = formatPrice;
  protected readonly minDate = fromDayText(toDayText(new Date())) ?? new Date();

  private readonly day = signal(this.choice.firstDay());
  protected readonly selectedDate = computed(() => fromDayText(this.day()) ?? this.minDate);
  protected readonly formattedDate = computed(() => shortDay(this.selectedDate(), this.language()));

  protected readonly load = rxResource({
    params: () => this.category && { category: this.category, day: this.day(), language: this.language() },
    stream: ({ params: { category, day } }) =>
      forkJoin({
        types: this.service.getTicketTypesForShop(category.shopId, day),
        cart: this.service.getTicketCart(),
      }).pipe(
        switchMap(({ types, cart }) =>
          this.moveTo(day, types, cart).pipe(map((moved) => ({ types, cart: moved }))),
        ),
      ),
  });
  private readonly loaded = computed(() => (this.load.hasValue() ? this.load.value() : undefined));
  private readonly cart = linkedSignal(() => this.loaded()?.cart);
  protected readonly ticketTypes = computed(() =>
    (this.loaded()?.types ?? []).map((type) => ({
      ...type,
      quantity: this.cart()?.items.find(({ item }) => item?._id === type.id)?.quantity ?? 0,
    })),
  );
  protected readonly subtotal = computed(() =>
    round2(this.ticketTypes().reduce((total, { quantity, price }) => total + quantity * price, 0)),
  );

  /** Types whose new quantity is on its way. */
  protected readonly quantityLoading = new Underway();
  private readonly isEmptying = signal(false);
  protected readonly isBusy = computed(
    () => this.load.isLoading() || this.isEmptying() || this.quantityLoading.ids().length > 0,
  );
  protected readonly canGoOn = computed(
    () => !this.isBusy() && this.ticketTypes().some(({ quantity }) => quantity > 0),
  );

  constructor() {
    if (!this.category) void this.router.navigateByUrl(categoryPath);
  }

  /** The cart is for one day: another one begins with an empty cart. */
  protected onDateChange(date: Date | null): void {
    const day = date && toDayText(date);
    if (!day || day === this.day() || this.isBusy()) return;
    this.isEmptying.set(true);
    this.service
      .clearEntireCart()
      .pipe(finalize(() => this.isEmptying.set(false)))
      .subscribe({
        next: () => {
          this.choice.forget();
          this.day.set(day);
        },
        error: (failure: unknown) => this.messages.failure(failure, 'pages.tickets.cart.clearError'),
      });
  }

  protected changeQuantity({ id, name, price }: ShopTicketType, quantity: number): void {
    const shop = this.category;
    if (!shop || this.quantityLoading.has(id)) return;
    const day = this.day();
    const answer$ = quantity
      ? this.service.updateCartItem(id, quantity, day)
      : this.service.removeItemFromCart(id);
    answer$.pipe(this.quantityLoading.mark(id)).subscribe({
      next: (cart) => {
        this.cart.set(cart);
        this.choice.remember(cart, day, { id, name, price, shop });
      },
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

  /** Tickets that another device put into the cart may be for any day; they change to the one that is shown. */
  private moveTo(day: string, types: ShopTicketType[], cart: MarketCart): Observable<MarketCart> {
    const shop = this.category;
    if (!shop || this.choice.recall(cart)?.day === day) return of(cart);
    const moves = cart.items.flatMap(({ item, quantity }) => {
      const type = types.find(({ id }) => id === item?._id);
      return type && quantity ? [{ type, quantity }] : [];
    });
    const answers = moves.map(({ type, quantity }) =>
      this.service.updateCartItem(type.id, quantity, day).pipe(
        map((moved) => {
          this.choice.remember(moved, day, { ...type, shop });
          return moved;
        }),
      ),
    );
    return answers.length ? concat(...answers).pipe(last()) : of(cart);
  }
}
