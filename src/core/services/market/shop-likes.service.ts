import { inject, Injectable, signal } from '@angular/core';
import { logout } from '@core/store/auth/auth.actions';
import { updateProfileBusinessLikes } from '@core/store/user/user.actions';
import { selectShopLikes } from '@core/store/user/user.selectors';
import type { Business } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { finalize, takeUntil } from 'rxjs';
import { TovantaBusinessService } from './tovanta-business.service';

/** The shops that the citizen likes. A press counts at once, and is undone when the gateway refuses it. */
@Injectable({ providedIn: 'root' })
export class ShopLikesService {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly businesses = inject(TovantaBusinessService);
  private readonly saved = this.store.selectSignal(selectShopLikes);
  /** Shops whose new state is on its way. */
  private readonly changing = signal<readonly string[]>([]);

  isLiked(businessId: string): boolean {
    return this.saved().includes(businessId) !== this.changing().includes(businessId);
  }

  toggle({ _id, vendorId }: Pick<Business, '_id' | 'vendorId'>): void {
    if (this.changing().includes(_id)) return;
    const like = !this.isLiked(_id);
    this.changing.update((ids) => [...ids, _id]);
    this.businesses
      .likeShop(vendorId, _id, like)
      .pipe(
        takeUntil(this.actions$.pipe(ofType(logout))),
        finalize(() => this.changing.update((ids) => ids.filter((id) => id !== _id))),
      )
      .subscribe({
        next: () => this.store.dispatch(updateProfileBusinessLikes({ businessId: _id })),
        error: (error: unknown) => console.error(error),
      });
  }
}
