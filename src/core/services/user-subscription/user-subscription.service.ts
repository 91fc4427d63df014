import type {
  FamilyBestMatch,
  FamilyEligibility,
  PaymentRequest,
  ProfileAnswer,
  SubscriptionsByCategory,
  UserSubscription,
  UserSubscriptionsOverview,
} from '@models';
import type { Observable } from 'rxjs';

/**
 * The plans of a town and who holds them. Each read is answered from memory when it was asked before, in the same
 * language; it stays open, and gives null while the answer is on its way.
 */
export abstract class UserSubscriptionService {
  abstract getOrganisationSubscriptions(
    organisationTag: string | undefined,
    groupByCategory?: boolean,
  ): Observable<SubscriptionsByCategory | null>;
  abstract getUserSubscriptionsOverview(
    status?: string | null,
    family?: boolean,
  ): Observable<UserSubscriptionsOverview | null>;
  abstract getUserSubscriptionsBrowse(
    status?: string | null,
    category?: string | null,
    code?: string | null,
    cardType?: string | null,
    family?: boolean,
    subscriptionType?: string | null,
  ): Observable<UserSubscription[] | null>;
  /** The best plan of a type for the citizen and each relative. */
  abstract getBestMatchSubscriptionForFamily(
    category?: string,
    subscriptionType?: string,
  ): Observable<FamilyBestMatch | null>;
  abstract getSubscriptionFamilyEligibility(subscriptionId: string): Observable<FamilyEligibility | null>;
  abstract postPayment(payment: PaymentRequest): Observable<unknown>;
  /**
   * Forgets all but the towns' catalogues. Each page begins with it: purchases, cards and relatives change what people
   * hold and may buy, and some take a while to show.
   */
  abstract clearCache(): void;
  abstract refreshProfile(): Observable<ProfileAnswer & { id: string }>;
  /** Keeps the lines of the donation cart, which share the cart's list, out of the subscription pages. */
  abstract clearDonationsFromCart(): void;
}
