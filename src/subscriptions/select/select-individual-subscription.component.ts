import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { injectReport } from '@core/services/analytics/report';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import {
  familySubscriptionClear,
  removeSubscription,
  tryAddSubscription,
} from '@core/store/cart/cart.actions';
import { selectSubscriptionCartItems } from '@core/store/cart/cart.selectors';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { type CartItem, type SubscriptionMember, SubscriptionType, type UserSubscription } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { MemberRowComponent } from '../members/member-row.component';
import { cartLine, relativesIn } from '../subscription-rules';

/** Puts each person's own plan of a category into the cart, by a tick. */
@Component({
  selector: 'app-select-individual-subscription',
  imports: [
    FormCheckboxComponent,
    LoadStateComponent,
    LocalizeCurrencyPipe,
    LocalizeDatePipe,
    MemberRowComponent,
    TranslatePipe,
  ],
  templateUrl: './select-individual-subscription.component.html',
  styleUrls: ['../members/members.scss', './select-individual-subscription.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectIndividualSubscriptionComponent {
  readonly categorySelected = input.required<string>();

  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly store = inject(Store);
  private readonly report = injectReport('Subscription');
  private readonly cart = this.store.selectSignal(selectSubscriptionCartItems);
  private readonly orgTag = this.store.selectSignal(selectOrganisationTag);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly profile = this.store.selectSignal(selectProfile);

  protected readonly bestMatch = rxResource({
    params: () => ({ category: this.categorySelected(), org: this.orgTag(), language: this.language() }),
    stream: ({ params }) =>
      firstReply(
        this.subscriptions.getBestMatchSubscriptionForFamily(params.category, SubscriptionType.INDIVIDUAL),
      ),
  });
  private readonly match = computed(() => (this.bestMatch.hasValue() ? this.bestMatch.value() : undefined));

  /** The citizen first, whether the town knows a family or not. */
  private readonly people = computed<SubscriptionMember[]>(() => {
    const profile = this.profile();
    return profile ? [profile, ...relativesIn(this.orgTag(), profile)] : [];
  });
  protected readonly eligible = computed(() =>
    this.people().flatMap((member) => {
      const plan = this.match()?.eligibleUsers[member._id];
      return plan ? [{ member, plan }] : [];
    }),
  );
  protected readonly ineligible = computed(() => {
    const { eligibleUsers = {}, ineligibleUsers = {} } = this.match() ?? {};
    return this.people()
      .filter(({ _id }) => !eligibleUsers[_id] && (ineligibleUsers[_id] || _id === this.profile()?._id))
      .map((member) => ({ member, errors: ineligibleUsers[member._id]?.messages ?? [] }));
  });

  protected isSelected({ _id }: UserSubscription, person: string): boolean {
    return this.cart().some((line) => line._id === _id && line.targetUser === person);
  }

  protected individualSubscriptionChange(plan: UserSubscription, member: SubscriptionMember): void {
    const subscription = cartLine(plan, member._id);
    const wasSelected = this.isSelected(plan, member._id);
    if (wasSelected) {
      this.store.dispatch(removeSubscription({ subscription }));
    } else {
      this.store.dispatch(familySubscriptionClear({ subscriptionCategory: plan.category }));
      this.addToCart(subscription);
    }
    const name = `${member.firstName} ${member.lastName}`;
    this.report(
      wasSelected ? 'Member_Unselected' : 'Member_Selected',
      `Member ${name} ${wasSelected ? 'unselected' : 'selected'}`,
      { value: wasSelected ? 0 : 1, city: this.orgTag() },
    );
  }

  private addToCart(subscription: CartItem): void {
    this.store.dispatch(tryAddSubscription({ subscription }));
  }
}
