/*
 * Shows a like at the moment of the press by combining two states: the likes saved in the store
 * and the shops whose request is still running. A press sends the request and marks the shop;
 * success changes the store, while a failure leaves it as it was.
 */
import { inject, Injectable } from '@angular/core';
import { updateProfileBusinessLikes } from '@core/store/user/user.actions';
import { selectShopLikes } from '@core/store/user/user.selectors';
import type { Business } from '@models';
import { Store } from '@ngrx/store';
import { Sessions } from '../auth/session';
import { Underway } from '../underway';
import { TovantaBusinessService } from './tovanta-business.service';

/** The shops that the citizen likes. A press counts at once, and is undone when the gateway refuses it. */
@Injectable({ providedIn: 'root' })
export class ShopLikesService {
  private readonly store = inject(Store);
  private readonly sessions = inject(Sessions);
  private readonly businesses = inject(TovantaBusinessService);
  private readonly saved = this.store.selectSignal(selectShopLikes);
  /** Shops whose new state is on its way. */
  private readonly changing = new Underway();

  isLiked(businessId: string): boolean {
    // A running change inverts the saved state: saved and changing gives false, not saved and
    // changing gives true, and without a change the saved state stands.
    return this.saved().includes(businessId) !== this.changing.has(businessId);
  }

  toggle({ _id, vendorId }: Pick<Business, '_id' | 'vendorId'>): void {
    // A second press during the request is ignored, as one mark can stand for one inversion only.
    if (this.changing.has(_id)) return;
    // Must be worked out before the shop is marked, since the mark itself turns `isLiked` round.
    const like = !this.isLiked(_id);
    this.businesses
      .likeShop(vendorId, _id, like)
      .pipe(this.sessions.hold().untilEnded(), this.changing.mark(_id))
      .subscribe({
        next: () => this.store.dispatch(updateProfileBusinessLikes({ businessId: _id })),
        error: (error: unknown) => console.error(error),
      });
  }
}
