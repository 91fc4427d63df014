import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { removeSubscription } from '@core/store/cart/cart.actions';
import { isDonation } from '@core/store/cart/cart.reducer';
import { selectCartItems } from '@core/store/cart/cart.selectors';
import {
  type FamilyBestMatch,
  type FamilyEligibility,
  type PaymentRequest,
  type ProfileAnswer,
  type SubscriptionsByCategory,
  type UserSubscription,
  type UserSubscriptionsOverview,
} from '@models';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { ClassicUserSubscriptionService } from '../classic-user-subscription/classic-user-subscription.service';
import { gatewayUrl } from '../gateway';
import { ReplyCache } from '../reply-cache';
import { UserSubscriptionService } from './user-subscription.service';

/** Leaves out what is not asked for. */
const queryOf = (parameters: Record<string, string | boolean | null | undefined>): string => {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(parameters)) if (value) query.set(name, String(value));
  return query.toString();
};

@Injectable()
export class UserSubscriptionServiceImpl extends UserSubscriptionService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly classic = inject(ClassicUserSubscriptionService);
  private readonly cartItems = this.store.selectSignal(selectCartItems);

  private readonly catalogues = new ReplyCache<SubscriptionsByCategory>({});
  private readonly overviews = new ReplyCache<UserSubscriptionsOverview>({});
  private readonly plans = new ReplyCache<UserSubscription[]>([]);
  private readonly bestMatches = new ReplyCache<FamilyBestMatch>({ eligibleUsers: {} });
  private readonly familyEligibility = new ReplyCache<FamilyEligibility>({
    eligibleMembers: [],
    ineligibleMembers: [],
  });

  getOrganisationSubscriptions(
    organisationTag: string | undefined,
    groupByCategory = true,
  ): Observable<SubscriptionsByCategory | null> {
    if (!organisationTag) throw new Error('Organisation name is required');
    const url = gatewayUrl`/organisations/${organisationTag.toUpperCase()}/subscriptions`;
    return this.read(this.catalogues, url, queryOf({ groupByCategory }));
  }

  getUserSubscriptionsOverview(
    status: string | null = null,
    family = false,
  ): Observable<UserSubscriptionsOverview | null> {
    return this.read(
      this.overviews,
      gatewayUrl`/profile/subscriptions/overview`,
      queryOf({ status, family }),
    );
  }

  getUserSubscriptionsBrowse(
    status: string | null = null,
    category: string | null = null,
    code: string | null = null,
    cardType: string | null = null,
    family = false,
    subscriptionType: string | null = null,
  ): Observable<UserSubscription[] | null> {
    const query = queryOf({ status, category, code, cardType, family, subscriptionType });
    return this.read(this.plans, gatewayUrl`/profile/subscriptions/browse`, query);
  }

  getBestMatchSubscriptionForFamily(
    category?: string,
    subscriptionType?: string,
  ): Observable<FamilyBestMatch | null> {
    const query = queryOf({ category, subscriptionType });
    return this.read(this.bestMatches, gatewayUrl`/profile/subscriptions/family/match`, query);
  }

  getSubscriptionFamilyEligibility(subscriptionId: string): Observable<FamilyEligibility | null> {
    if (!subscriptionId) throw new Error('Subscription ID is required');
    return this.read(
      this.familyEligibility,
      gatewayUrl`/profile/subscriptions/${subscriptionId}/family-eligibility`,
    );
  }

  postPayment(payment: PaymentRequest): Observable<unknown> {
    return this.classic.postPayment(payment);
  }

  clearCache(): void {
    for (const cache of [this.overviews, this.plans, this.bestMatches, this.familyEligibility]) cache.clear();
  }

  refreshProfile(): Observable<ProfileAnswer & { id: string }> {
    return this.classic.refreshProfile();
  }

  clearDonationsFromCart(): void {
    for (const subscription of this.cartItems().filter(isDonation))
      this.store.dispatch(removeSubscription({ subscription }));
  }

  private read<Reply>(cache: ReplyCache<Reply>, url: string, query = ''): Observable<Reply | null> {
    const address = query ? `${url}?${query}` : url;
    return cache.read(address, () => this.http.get<Reply | null>(address));
  }
}
