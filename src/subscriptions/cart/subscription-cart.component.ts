/*
 * Runs the cart page: it reads the lines from the store, works out totals and plans that could be
 * renewed alongside, and starts the payment. Adding and removing go through store actions, and the
 * page follows the store's signals instead of keeping its own list. Payment is handed to the
 * checkout service, which reports back through paid$ once lines have left the cart. An empty cart
 * ends the page, which leads either to the categories or, after a payment, home.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, effect, inject } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { Underway } from '@core/services/underway';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { WINDOW } from '@core/services/window';
import { loadCart, removeSubscription, tryAddSubscription } from '@core/store/cart/cart.actions';
import { selectSubscriptionCartItems } from '@core/store/cart/cart.selectors';
import { selectFeatures, selectLanguage, selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CartItem } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { HeldPlansService } from '../held-plans.service';
import { RenewalService } from '../renewal.service';
import { type Renewable, renewablesBeside, subscriptionPaths, totalsOf } from '../subscription-rules';
import { RenewCartCardComponent } from './renew-cart-card.component';
import { SubscriptionCartCardComponent } from './subscription-cart-card.component';
import { namesOf, SubscriptionCheckoutService } from './subscription-checkout.service';

/** The plans that are about to be bought, what they cost, and the way to pay. */
@Component({
  selector: 'app-subscription-cart',
  imports: [
    IrrevocableDirective,
    LoadingButtonComponent,
    LoadStateComponent,
    LocalizeCurrencyPipe,
    RenewCartCardComponent,
    RouterLink,
    SubscriptionCartCardComponent,
    TranslatePipe,
  ],
  templateUrl: './subscription-cart.component.html',
  styleUrl: './subscription-cart.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionCartComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly heldPlans = inject(HeldPlansService);
  private readonly renewals = inject(RenewalService);
  private readonly checkout = inject(SubscriptionCheckoutService);
  private readonly report = injectReport('Subscription');

  private readonly features = this.store.selectSignal(selectFeatures);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly userId = this.store.selectSignal(selectProfileId);
  protected readonly organisation = this.store.selectSignal(selectOrganisation);

  protected readonly categoryPath = subscriptionPaths.category;
  /**
   * Read once on creation. A page opened in a fresh tab has a history length of 1, so there is
   * nothing to go back to.
   */
  protected readonly showBackButton = inject(WINDOW).history.length > 1;
  protected readonly submitLoading = this.checkout.isPaying;

  protected readonly subscriptionCart = this.store.selectSignal(selectSubscriptionCartItems);
  /** Nothing until the organisation's taxes and the buyer are known. */
  protected readonly totals = computed(() => {
    // Undefined is more than a display state: purchaseCartItems() refuses to pay without totals.
    const { tag, taxes = [] } = this.organisation();
    return tag && this.userId() ? totalsOf(this.subscriptionCart(), taxes) : undefined;
  });

  /**
   * The params serve as triggers alone: a change of organisation or language reads the plans
   * again, though the stream takes no argument.
   */
  protected readonly overview = rxResource({
    params: () => ({ org: this.organisation().tag, language: this.language() }),
    stream: () => this.heldPlans.read(),
  });
  /**
   * Worked out afresh when the cart, the overview or the user changes. The hasValue() check comes
   * first because value() of a failed resource throws.
   */
  protected readonly renewableSubscriptions = computed(() =>
    this.overview.hasValue()
      ? renewablesBeside(this.subscriptionCart(), this.overview.value(), this.userId())
      : [],
  );
  /** What is on its way into the cart. */
  protected readonly renewing = new Underway<Renewable['subscription']>();

  /**
   * Keeps the effect below from starting a second navigation. After a payment that empties the
   * cart, the paid$ handler chooses home first; without the flag the effect would then send the
   * citizen to the categories.
   */
  private isLeaving = false;

  constructor() {
    this.store.dispatch(loadCart());
    // A resource starts loading from an effect, after the constructor has run, so the first read
    // of the overview comes after this call.
    this.subscriptions.clearCache();
    this.subscriptions.clearDonationsFromCart();
    // Tracks the cart, so it covers both a page opened with an empty cart and the removal of the
    // last line.
    effect(() => {
      if (!this.subscriptionCart().length && !this.isLeaving) this.leave(subscriptionPaths.category);
    });
    // Also for a payment that began before the citizen left the page and came back.
    this.checkout.paid$.pipe(takeUntilDestroyed()).subscribe(() => {
      // Lines that were added since an earlier payment stay to be paid.
      if (!this.subscriptionCart().length) this.leave(subscriptionPaths.home);
    });
  }

  /**
   * If this empties the cart, the effect in the constructor leaves the page.
   */
  protected removeSubscription(subscription: CartItem): void {
    this.store.dispatch(removeSubscription({ subscription }));
  }

  /**
   * The line to buy is looked up by plan code and holder before it is added. Leaving the page
   * cancels the lookup, so a late reply adds nothing. Unlike a renewal from the page of held
   * plans, the lines already in the cart stay.
   */
  protected onRenewSubscription({ subscription, userId }: Renewable): void {
    this.renewals
      .findLine(subscription.code, userId)
      .pipe(takeUntilDestroyed(this.destroyRef), this.renewing.mark(subscription))
      .subscribe((line) => this.store.dispatch(tryAddSubscription({ subscription: line })));
  }

  protected purchaseCartItems(): void {
    const lines = this.subscriptionCart();
    const totals = this.totals();
    // Covers an empty cart, totals that are not known yet and a payment that is still running,
    // which a second click would otherwise repeat.
    if (!lines.length || !totals || this.submitLoading()) return;
    this.report('Subscription_MakePayment', `Subscription inside the cart: ${namesOf(lines)}`);
    // The dialog is skipped just when the subtotal is 0 and the avs feature is off. A subtotal of
    // 25 opens it, and so does a subtotal of 0 with avs on.
    const withDialog = totals.subtotal !== 0 || !!this.features()?.address?.avs;
    // Nothing is done with the outcome here, because the service follows it up through a
    // subscription of its own.
    this.checkout.pay(lines, totals, { withDialog }).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  /** In place of the cart: whoever comes back to an empty one is only sent on again. */
  private leave(path: string): void {
    // Set before navigating, since the navigation is asynchronous and the effect may run while the
    // page still exists.
    this.isLeaving = true;
    void this.router.navigateByUrl(path, { replaceUrl: true });
  }
}
