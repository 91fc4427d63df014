/*
 * Carries out the donation calls: the history of gifts is read straight from the gateway, while
 * whatever touches the cart goes through `MarketCartService`, and so through the one queue that
 * donations share with tickets. A cart call takes its place in that queue as soon as the method is
 * called, not when its result is subscribed to, so calling twice sends twice. Its result ends
 * without a value when the citizen's session ends first.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { removeSubscription } from '@core/store/cart/cart.actions';
import { selectSubscriptionCartItems } from '@core/store/cart/cart.selectors';
import { updateProfileSuccess } from '@core/store/user/user.actions';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { Donation, DonationOrganisation, MarketCart } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, type Observable, throwError, timeout } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { timeToAnswer } from './cart-queue';
import { DonationsService } from './donations.service';
import { type CartAnswer, MarketCartService } from './market-cart.service';

@Injectable()
export class DonationsServiceImpl extends DonationsService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly cart = inject(MarketCartService);
  private readonly userId = this.store.selectSignal(selectProfileId);
  private readonly subscriptions = this.store.selectSignal(selectSubscriptionCartItems);

  constructor() {
    super();
    // `inject` and `takeUntilDestroyed` without an argument need an injection context, so this
    // subscription belongs in the constructor. After a profile update the kept list of
    // organisations is dropped and the next reader loads it anew; the cart itself is not touched.
    inject(Actions)
      .pipe(ofType(updateProfileSuccess), takeUntilDestroyed())
      .subscribe(() => this.clearCache());
  }

  /**
   * Does not wait in the cart's queue, so it sets the same 30-second limit itself. A null answer
   * becomes an empty list.
   */
  getUserDonations(): Observable<Donation[]> {
    return this.http.get<Donation[] | null>(gatewayUrl`/market/items/donation/history`).pipe(
      timeout(timeToAnswer),
      map((donations) => donations ?? []),
    );
  }

  getDonationOrganizations(): Observable<DonationOrganisation[] | null> {
    return this.cart.getOrganisations();
  }

  getDonationCart(): Observable<MarketCart> {
    return this.cart.read();
  }

  addDonationToCart({ donationId, cost }: { donationId: string; cost: number }): Observable<MarketCart> {
    const userId = this.userId();
    // Without a profile id the failure reaches the subscriber, and nothing enters the queue.
    if (!userId) return throwError(() => new Error('User ID not found'));
    const donation = { id: donationId, userId, options: { cost } };
    return this.cart.send(this.http.post<CartAnswer>(gatewayUrl`/market/cart`, donation));
  }

  /**
   * A donation leaves by the `_id` of its line in the cart, not by that of its organisation.
   */
  removeDonationFromCartAPI(cartItemId: string): Observable<MarketCart> {
    return this.cart.send(this.http.delete<CartAnswer>(gatewayUrl`/market/cart/${cartItemId}`));
  }

  clearCartAPI(): Observable<MarketCart> {
    return this.cart.send(this.http.delete<CartAnswer>(gatewayUrl`/market/cart`));
  }

  clearSubscriptionsFromCart(): void {
    // The signal is read once, before the first dispatch, so the loop walks the list as it stood
    // then. This changes the store alone and sends nothing to the server here.
    for (const subscription of this.subscriptions())
      this.store.dispatch(removeSubscription({ subscription }));
  }

  clearCache(): void {
    this.cart.clearCache();
  }
}
