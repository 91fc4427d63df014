import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { categoryClear, tryAddSubscription } from '@core/store/cart/cart.actions';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { map } from 'rxjs';
import {
  baseCategory,
  cartLine,
  choicesAmong,
  type ReasonForNone,
  subscriptionPaths,
} from '../subscription-rules';
import { SelectFamilySubscriptionComponent } from './select-family-subscription.component';
import { SelectIndividualSubscriptionComponent } from './select-individual-subscription.component';

const reasonTexts: Record<ReasonForNone, string> = {
  'required-card': 'user-subscriptions.subscription-select.none-available-required-card',
  'incomplete-profile': 'user-subscriptions.subscription-select.none-available-incomplete-profile',
  'all-owned': 'user-subscriptions.subscription-select.none-available-all-owned',
  'unknown-reason': 'user-subscriptions.subscription-select.none-available-unknown-reason',
  'nothing-offered': 'user-subscriptions.subscription-select.none-available-nothing-offered',
};

/** One category: a plan for the whole family, or one for each person. */
@Component({
  // The router alone shows this page and the one of all categories.
  selector: 'app-user-subscriptions-storev2',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    SelectFamilySubscriptionComponent,
    SelectIndividualSubscriptionComponent,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './select-user-subscriptions-storev2.component.html',
  styleUrl: './select-user-subscriptions-storev2.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectUserSubscriptionsStorev2Component {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly userId = this.store.selectSignal(selectProfileId);

  protected readonly reasonTexts = reasonTexts;
  protected readonly categorySelected = toSignal(
    inject(ActivatedRoute).paramMap.pipe(map((parameters) => parameters.get('category') ?? '')),
    { requireSync: true },
  );

  protected readonly plans = rxResource({
    // A family plan is bought in the citizen's name.
    params: () =>
      this.userId()
        ? { category: this.categorySelected(), org: this.organisationTag(), language: this.language() }
        : undefined,
    stream: ({ params }) =>
      firstReply(this.subscriptions.getUserSubscriptionsBrowse(null, params.category, null, null, true)),
  });
  protected readonly choice = computed(() => choicesAmong(this.plans.hasValue() ? this.plans.value() : []));
  protected readonly canChoose = computed(
    () => this.plans.hasValue() && (!!this.choice().familyPlan || this.choice().hasIndividualPlans),
  );

  private readonly chosenTab = signal<'familial' | 'individual'>('familial');
  protected readonly currentTab = computed(() => {
    const { familyPlan, hasIndividualPlans } = this.choice();
    if (familyPlan && hasIndividualPlans) return this.chosenTab();
    return familyPlan ? 'familial' : 'individual';
  });

  constructor() {
    this.subscriptions.clearCache();
  }

  protected setTab(tab: 'familial' | 'individual'): void {
    this.chosenTab.set(tab);
  }

  protected confirm(): void {
    if (!this.canChoose()) return;
    const { familyPlan } = this.choice();
    if (this.currentTab() === 'familial' && familyPlan) {
      this.clearCategory();
      this.store.dispatch(tryAddSubscription({ subscription: cartLine(familyPlan, this.userId()) }));
    }
    this.leave();
  }

  protected cancel(): void {
    this.clearCategory();
    this.leave();
  }

  /** Residents' and visitors' plans alike. */
  private clearCategory(): void {
    this.store.dispatch(categoryClear({ subscriptionCategory: baseCategory(this.categorySelected()) }));
  }

  private leave(): void {
    void this.router.navigateByUrl(subscriptionPaths.category);
  }
}
