import type { MarketCart } from '@models';
import type { Observable } from 'rxjs';

/** The server-side cart of donations. */
export abstract class DonationsService {
  /** Stays open: the cart as last answered, first nothing while it is read. Never fails. */
  abstract getDonationCart(): Observable<MarketCart | undefined>;
  abstract addDonationToCart(donation: { donationId: string; cost: number }): Observable<MarketCart>;
  abstract removeDonationFromCartAPI(cartItemId: string): Observable<MarketCart>;
  abstract clearCartAPI(): Observable<MarketCart>;
}
