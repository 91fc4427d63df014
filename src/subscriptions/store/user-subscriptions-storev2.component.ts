import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { WINDOW } from '@core/services/window';
import { selectSubscriptionCartItems } from '@core/store/cart/cart.selectors';
import { SubscriptionCategory } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { SubscriptionIconComponent } from '../subscription-icon.component';
import { isCategoryInCart, plainSubtotal, subscriptionPaths } from '../subscription-rules';

/** The kinds of plans that the town offers. */
@Component({
  selector: 'app-user-subscriptions-storev2',
  imports: [LoadStateComponent, RouterLink, StickyBarDirective, SubscriptionIconComponent, TranslatePipe],
  templateUrl: './user-subscriptions-storev2.component.html',
  styleUrl: './user-subscriptions-storev2.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserSubscriptionsStorev2Component {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly subscriptions = inject(UserSubscriptionService);

  protected readonly home = subscriptionPaths.home;
  protected readonly hasBackButton = inject(WINDOW).history.length > 1;
  protected readonly cart = this.store.selectSignal(selectSubscriptionCartItems);
  protected readonly subtotal = computed(() => plainSubtotal(this.cart()));

  protected readonly catalogue = rxResource({
    params: injectEdition(),
    stream: ({ params }) => firstReply(this.subscriptions.getOrganisationSubscriptions(params.town)),
  });
  protected readonly categories = computed(() =>
    Object.keys(this.catalogue.hasValue() ? this.catalogue.value() : {}).filter(
      (category) => category !== SubscriptionCategory.DONATION,
    ),
  );

  constructor() {
    this.subscriptions.clearDonationsFromCart();
  }

  protected isSubscriptionSelected(category: string): boolean {
    return isCategoryInCart(category, this.cart());
  }

  protected goToCart(): void {
    void this.router.navigateByUrl(subscriptionPaths.cart);
  }
}
