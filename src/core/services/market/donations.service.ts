import type { Donation, DonationOrganisation, MarketCart } from '@models';
import type { Observable } from 'rxjs';

/** Donations, and the server's cart as far as they are concerned. */
export abstract class DonationsService {
  /** Read each time: a gift may take a while to show. */
  abstract getUserDonations(): Observable<Donation[]>;
  /** Kept; first null while they load. */
  abstract getDonationOrganizations(): Observable<DonationOrganisation[] | null>;
  abstract getDonationCart(): Observable<MarketCart>;
  abstract addDonationToCart(donation: { donationId: string; cost: number }): Observable<MarketCart>;
  abstract removeDonationFromCartAPI(cartItemId: string): Observable<MarketCart>;
  abstract clearCartAPI(): Observable<MarketCart>;
  /** The store's list of the cart is shared with the subscriptions of this tab. */
  abstract clearSubscriptionsFromCart(): void;
  abstract clearCache(): void;
}
