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
import { type Observable, throwError } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { ReplyCache } from '../reply-cache';
import { CartQueue } from './cart-queue';
import { DonationsService } from './donations.service';

@Injectable()
export class DonationsServiceImpl extends DonationsService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly queue = inject(CartQueue);
  private readonly userId = this.store.selectSignal(selectProfileId);
  private readonly subscriptions = this.store.selectSignal(selectSubscriptionCartItems);
  private readonly userDonations = new ReplyCache<Donation[]>();
  private readonly organisations = new ReplyCache<DonationOrganisation[]>();

  constructor() {
    super();
    inject(Actions)
      .pipe(ofType(updateProfileSuccess), takeUntilDestroyed())
      .subscribe(() => this.clearCache());
  }

  getUserDonations(): Observable<Donation[] | null> {
    return this.userDonations.read('userDonations', () =>
      this.http.get<Donation[]>(gatewayUrl`/market/items/donation/history`),
    );
  }

  getDonationOrganizations(): Observable<DonationOrganisation[] | null> {
    return this.organisations.read('donationOrgs', () =>
      this.http.get<DonationOrganisation[]>(gatewayUrl`/market/items/donation/browse`),
    );
  }

  getDonationCart(): Observable<MarketCart> {
    return this.queue.send(this.http.get<MarketCart>(gatewayUrl`/market/cart`));
  }

  addDonationToCart({ donationId, cost }: { donationId: string; cost: number }): Observable<MarketCart> {
    const userId = this.userId();
    if (!userId) return throwError(() => new Error('User ID not found'));
    const donation = { id: donationId, userId, options: { cost } };
    return this.queue.send(this.http.post<MarketCart>(gatewayUrl`/market/cart`, donation));
  }

  removeDonationFromCartAPI(cartItemId: string): Observable<MarketCart> {
    return this.queue.send(this.http.delete<MarketCart>(gatewayUrl`/market/cart/${cartItemId}`));
  }

  clearCartAPI(): Observable<MarketCart> {
    return this.queue.send(this.http.delete<MarketCart>(gatewayUrl`/market/cart`));
  }

  clearSubscriptionsFromCart(): void {
    for (const subscription of this.subscriptions())
      this.store.dispatch(removeSubscription({ subscription }));
  }

  clearCache(): void {
    this.userDonations.clear();
    this.organisations.clear();
  }
}
