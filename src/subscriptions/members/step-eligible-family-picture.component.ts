/*
 * Works out which people to show for a plan and offers them to the template as two lists, eligible
 * and ineligible. A family plan asks the server for its members, while an individual plan finds
 * its one holder in the profile from the store and sends no request. Both ways meet in one load
 * source, so the template can treat waiting and failure alike.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { selectLanguage } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { SubscriptionMember, UserSubscription } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type LoadSource, LoadStateComponent } from '@shared/load-state/load-state.component';
import { byOwnership, holdsPlan, isFamilyPlan, relativesIn } from '../subscription-rules';
import { MemberRowComponent } from './member-row.component';

/** Whom a plan is for: the family that a family plan covers, or the one person of an individual plan. */
@Component({
  selector: 'app-step-eligible-family-picture',
  imports: [LoadStateComponent, MemberRowComponent, TranslatePipe],
  templateUrl: './step-eligible-family-picture.component.html',
  styleUrl: './members.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepEligibleFamilyPictureComponent {
  readonly selectedSubscription = input.required<Pick<UserSubscription, '_id' | 'subscriptionType'>>();
  /** An individual plan of the citizen's own. */
  readonly self = input(false, { transform: booleanAttribute });
  readonly userId = input<string>();
  readonly org = input<string>();
  /** False lists those whom a family plan leaves out, with the reasons. */
  readonly asEligible = input(true);
  /** Lists only those who hold the family plan. */
  readonly isOverview = input(false, { transform: booleanAttribute });

  /**
   * Public, so that a parent can tell when the people are known.
   */
  readonly isLoaded = computed(() => this.source.hasValue());

  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly store = inject(Store);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly language = this.store.selectSignal(selectLanguage);

  protected readonly isFamilySub = computed(() => isFamilyPlan(this.selectedSubscription()));

  private readonly eligibility = rxResource({
    // Undefined params keep the resource idle, which is how an individual plan avoids the request.
    // The language is a trigger: the request takes just the id, but a new language loads the
    // members again.
    params: () =>
      this.isFamilySub() ? { id: this.selectedSubscription()._id, language: this.language() } : undefined,
    stream: ({ params }) => firstReply(this.subscriptions.getSubscriptionFamilyEligibility(params.id)),
  });
  private readonly family = computed(() =>
    this.eligibility.hasValue() ? this.eligibility.value() : undefined,
  );

  /**
   * The functions refer to the object itself, which works because they run after it is assigned.
   */
  protected readonly source: LoadSource = {
    // The plain opposite of hasValue, so a reload that keeps its earlier value does not count as
    // loading.
    isLoading: () => !this.source.hasValue(),
    // A family plan waits for the reply, an individual one for the profile.
    hasValue: () => (this.isFamilySub() ? this.eligibility.hasValue() : !!this.profile()),
    error: () => this.eligibility.error(),
    reload: () => this.eligibility.reload(),
  };

  protected readonly eligibleFamilyMembers = computed<SubscriptionMember[]>(() => {
    if (!this.isFamilySub()) return this.holder();
    const members = this.family()?.eligibleMembers ?? [];
    // With four eligible members of whom two hold the plan, the overview lists two and the
    // ordinary view four, both sorted by ownership.
    return byOwnership(this.isOverview() ? members.filter(holdsPlan) : members);
  });
  /**
   * Empty for an individual plan and until the reply has come.
   */
  protected readonly ineligibleFamilyMembers = computed(() => this.family()?.ineligibleMembers ?? []);

  /**
   * May stand below its use, since a computed runs when it is first read.
   */
  private readonly holder = computed<SubscriptionMember[]>(() => {
    const profile = this.profile();
    if (!profile) return [];
    // The citizen's own plan is known by the flag or by a matching id; in both cases the profile
    // itself is the member.
    if (this.self() || profile._id === this.userId()) return [profile];
    // Otherwise the holder is sought among the relatives in this organisation. An id that matches
    // none of them gives an empty list.
    return relativesIn(this.org(), profile).filter(({ _id }) => _id === this.userId());
  });
}
