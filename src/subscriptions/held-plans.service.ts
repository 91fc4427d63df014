/*
 * Reads the overview of held plans and merges in the lines of recent payments, so that a plan just
 * bought counts as held even if the reply does not list it yet. The cart, the checkout and the
 * page of held plans share this one reading.
 */
import { inject, Injectable } from '@angular/core';
import { CheckoutService } from '@core/services/payment/checkout.service';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CartItem, UserSubscriptionsOverview } from '@models';
import { Store } from '@ngrx/store';
import { defer, map, type Observable } from 'rxjs';
import { withPaid } from './subscription-rules';

/** The name of the plans' cart at the checkout. */
export const plansCart = 'subscriptions';

/** What the citizen and the family hold, with what was paid a moment ago. */
@Injectable({ providedIn: 'root' })
export class HeldPlansService {
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly checkout = inject(CheckoutService);
  private readonly citizen = inject(Store).selectSignal(selectProfileId);

  read(): Observable<UserSubscriptionsOverview> {
    // Citizen and recent payments are looked up on subscription, so a repeated read uses the
    // current ones.
    return defer(() => {
      const citizen = this.citizen();
      // One list of lines per payment: [[a, b], [c]] becomes [a, b, c].
      const paid = this.checkout.recentlyPaid<CartItem[]>(plansCart).flat();
      return firstReply(this.subscriptions.getUserSubscriptionsOverview(null, true)).pipe(
        map((overview) => withPaid(overview, paid, citizen)),
      );
    });
  }
}
