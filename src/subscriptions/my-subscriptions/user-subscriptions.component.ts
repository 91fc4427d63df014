/*
 * Lists the plans of the citizen and the family and leads on to buying or renewing. One overview
 * resource feeds the lists, and it loads again when the person, organisation, language or payment
 * state changes. Both ways to the cart empty it first: buying opens the categories, while renewing
 * looks up the line for the plan, puts it in the cart and opens the cart page.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { CheckoutService } from '@core/services/payment/checkout.service';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { cartClear, tryAddSubscription } from '@core/store/cart/cart.actions';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CartItem, UserSubscription } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { TabNavigationComponent } from '@shared/tab-navigation/tab-navigation.component';
import { finalize } from 'rxjs';
import { HeldPlansService } from '../held-plans.service';
import { RenewalService } from '../renewal.service';
import { isFamilyPlan, subscriptionPaths } from '../subscription-rules';
import { SubscriptionCardComponent } from './subscription-card.component';

/** The plans that the citizen and the family hold. */
@Component({
  selector: 'app-user-subscriptions',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    StickyBarDirective,
    SubscriptionCardComponent,
    TabNavigationComponent,
    TranslatePipe,
  ],
  templateUrl: './user-subscriptions.component.html',
  styleUrl: './user-subscriptions.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserSubscriptionsComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly heldPlans = inject(HeldPlansService);
  private readonly renewals = inject(RenewalService);
  private readonly checkout = inject(CheckoutService);
  private readonly report = injectReport('Subscription Actions');

  private readonly language = this.store.selectSignal(selectLanguage);
  protected readonly org = this.store.selectSignal(selectOrganisationTag);
  protected readonly userId = this.store.selectSignal(selectProfileId);

  protected readonly overview = rxResource({
    // Once more when a payment ends whose page was left.
    params: () =>
      this.userId()
        ? { org: this.org(), language: this.language(), isPaying: this.checkout.isPaying() }
        : undefined,
    // Takes no params: they decide when to read, and the service finds the citizen by itself.
    // Without a user id the params are undefined and nothing is read.
    stream: () => this.heldPlans.read(),
  });
  /**
   * Undefined while loading or after a failure, so the lists below fall back to empty ones and
   * never touch value() when it would throw.
   */
  private readonly held = computed(() => (this.overview.hasValue() ? this.overview.value() : undefined));
  protected readonly userSubscriptions = computed(() => this.held()?.user ?? []);
  /**
   * Turned into pairs of key and plans, in a form that a template can loop over.
   */
  protected readonly userFamilyMemberSubscriptions = computed(() =>
    Object.entries(this.held()?.family ?? {}),
  );
  /**
   * Counts plans and not entries: { a: [], b: [] } gives two pairs but no plan, and so false.
   */
  protected readonly hasFamilySubscriptions = computed(() =>
    this.userFamilyMemberSubscriptions().some(([, plans]) => plans.length),
  );
  /**
   * A template can reach members of its class alone, hence this alias for the imported function.
   */
  protected readonly isFamilyPlan = isFamilyPlan;
  /** The plan and the person whose renewal is on its way. */
  protected readonly renewing = signal('');

  constructor() {
    // Runs before the overview's first load, which a resource starts from an effect after
    // construction.
    this.subscriptions.clearCache();
    this.subscriptions.clearDonationsFromCart();
  }

  protected buySubscriptions(): void {
    this.report('Buy_Subscriptions_Clicked', 'Buy Subscriptions clicked');
    // A new purchase starts from an empty cart, so lines left from before are dropped.
    this.store.dispatch(cartClear());
    void this.router.navigateByUrl(subscriptionPaths.category);
  }

  /** The cart then holds this plan alone. */
  protected onRenewClicked({ _id, code }: UserSubscription, person: string): void {
    // One renewal at a time for the whole page: a click on another plan is ignored too, until the
    // first has ended.
    if (this.renewing()) return;
    // Plan and person together form the mark: 'p1' and 'u7' give 'p1u7'.
    this.renewing.set(_id + person);
    // finalize runs on success, on failure and when the page is destroyed, so the mark is taken
    // back in each case and a failed lookup can be tried again.
    this.renewals
      .findLine(code, person)
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.renewing.set('')),
      )
      .subscribe((subscription) => {
        // Emptied once the line has been found and not before, so a failed lookup leaves the
        // earlier cart as it was.
        this.store.dispatch(cartClear());
        this.openCartWith(subscription);
      });
  }

  /**
   * The line is dispatched before the navigation because the cart page turns away whoever arrives
   * with an empty cart and sends them to the categories.
   */
  private openCartWith(subscription: CartItem): void {
    this.store.dispatch(tryAddSubscription({ subscription }));
    void this.router.navigateByUrl(subscriptionPaths.cart);
  }
}
