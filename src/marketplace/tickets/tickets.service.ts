/*
 * Reads a user's tickets and the ticket catalogue from the gateway, and changes the ticket lines
 * of the server-side cart. Categories are read through a reply cache that is cleared after a
 * successful profile update; purchases and ticket types go straight to HttpClient. Cart writes are
 * wrapped in MarketCartService.send, and an answered update also hands the chosen day to
 * TicketShopsService.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { gatewayUrl } from '@core/services/gateway';
import { timeToAnswer } from '@core/services/market/cart-queue';
import { type CartAnswer, MarketCartService } from '@core/services/market/market-cart.service';
import { ReplyCache } from '@core/services/reply-cache';
import { selectAuthSub } from '@core/store/auth/auth.selectors';
import { updateProfileSuccess } from '@core/store/user/user.actions';
import type { MarketCart, PurchasedTicket, TicketCategory } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, type Observable, tap, timeout } from 'rxjs';
import { TicketShopsService } from './ticket-shops.service';

/** A kind of ticket that a shop sells on some day. */
export interface ShopTicketType {
  id: string;
  /** May be the key of a text. */
  name: string;
  price: number;
}

/** Tickets, and the server's cart as far as they are concerned. Days are written YYYY-MM-DD. */
@Injectable({ providedIn: 'root' })
export class TicketsService {
  private readonly http = inject(HttpClient);
  private readonly cart = inject(MarketCartService);
  private readonly shops = inject(TicketShopsService);
  private readonly userId = inject(Store).selectSignal(selectAuthSub);
  private readonly categories = new ReplyCache<TicketCategory[]>([]);

  constructor() {
    // Called without an argument, takeUntilDestroyed needs an injection context, so this
    // subscription has to be set up in the constructor.
    inject(Actions)
      .pipe(ofType(updateProfileSuccess), takeUntilDestroyed())
      .subscribe(() => this.clearCache());
  }

  /** Read each time: a purchase may take a while to show. */
  getUserTickets(): Observable<PurchasedTicket[]> {
    // A null body becomes an empty list, but a timeout or HTTP error still reaches the subscriber,
    // so "no tickets" and "no answer" stay distinct.
    return this.http.get<PurchasedTicket[] | null>(gatewayUrl`/market/items/ticket/history`).pipe(
      timeout(timeToAnswer),
      map((tickets) => tickets ?? []),
    );
  }

  getTicketCategories(): Observable<TicketCategory[] | null> {
    // The request is passed as a function, so it is not built until the cache calls it.
    return this.categories.read('ticketCategories', () =>
      this.http.get<TicketCategory[] | null>(gatewayUrl`/market/items/ticket/browse`),
    );
  }

  /**
   * Prices may arrive as text: "12.50" becomes 12.5, while text that is no number gives NaN and
   * ends as 0.
   */
  getTicketTypesForShop(shopId: string, date: string): Observable<ShopTicketType[]> {
    return this.http
      .post<{ _id: string; shortDescription: string; price: number | string }[]>(
        gatewayUrl`/market/items/ticket/browse/${shopId}`,
        { date },
      )
      .pipe(
        map((types) =>
          types.map(({ _id: id, shortDescription: name, price }) => ({
            id,
            name,
            price: Number(price) || 0,
          })),
        ),
      );
  }

  getTicketCart(): Observable<MarketCart> {
    return this.cart.read();
  }

  /** As many tickets of this type as wanted in all, for that day. */
  updateCartItem(id: string, quantity: number, customStartDate: string): Observable<MarketCart> {
    // The user id is read from the signal when the method is called, not when the result is
    // subscribed to.
    const line = { id, userId: this.userId(), options: { customStartDate }, quantity };
    return this.cart.send(this.http.post<CartAnswer>(gatewayUrl`/market/cart`, line)).pipe(
      tap(({ items }) => {
        // A cart line has its own `_id`, so the match is on the ticket inside it. Without such a
        // line in the answer, no day is remembered.
        const changed = items.find(({ item }) => item?._id === id);
        if (changed) this.shops.rememberDay(changed, customStartDate);
      }),
    );
  }

  /**
   * Needs a real id: without one the path takes the form that clearEntireCart uses.
   */
  removeItemFromCart(id: string): Observable<MarketCart> {
    return this.cart.send(this.http.delete<CartAnswer>(gatewayUrl`/market/cart/${id}`));
  }

  clearEntireCart(): Observable<unknown> {
    return this.cart.send(this.http.delete<CartAnswer>(gatewayUrl`/market/cart/`));
  }

  /**
   * Drops the categories alone; the cart is not touched.
   */
  clearCache(): void {
    this.categories.clear();
  }
}
