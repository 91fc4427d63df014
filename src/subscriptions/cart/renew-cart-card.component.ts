/*
 * Shows a plan that can join the cart for renewal, with its period, the people it covers and a
 * renew button. The parent hands in the plan, its holder and a busy flag, and a click goes back
 * out as one event that pairs plan and holder. The card changes no cart state, so the parent has
 * to act on the event and raise the flag while it works.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { UserSubscription } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { StepEligibleFamilyPictureComponent } from '../members/step-eligible-family-picture.component';
import type { Renewable } from '../subscription-rules';

/** A plan that can be renewed along with the cart. */
@Component({
  selector: 'app-renew-cart-card',
  imports: [LocalizeDatePipe, StepEligibleFamilyPictureComponent, TranslatePipe],
  template: `
    @let plan = subscription();
    @let title =
      plan.name +
      ' | ' +
      ('user-subscriptions.subscription.subscription-type.' + plan.subscriptionType | translate);
    <div class="row">
      <h3 class="title">{{ title }}</h3>
      <button type="button" class="nuvik-button" [disabled]="isProcessing()" (click)="onRenewClick()">
        {{
          (isProcessing()
            ? 'user-subscriptions.subscription-card.processing'
            : 'user-subscriptions.subscription-card.renew'
          ) | translate
        }}
      </button>
    </div>
    <app-step-eligible-family-picture [selectedSubscription]="plan" [userId]="userId()" [org]="orgName()" />
    <span>
      {{ 'user-subscriptions.subscription-cart-card.from' | translate }}
      {{ plan.purposeStartDate | localizeDate }}
      {{ 'user-subscriptions.subscription-cart-card.to' | translate }}
      {{ plan.purposeEndDate | localizeDate }}
    </span>
  `,
  styleUrl: './cart-line.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class RenewCartCardComponent {
  /**
   * The period shown comes from purposeStartDate and purposeEndDate, not from the startDate and
   * endDate that the details dialog reads.
   */
  readonly subscription = input.required<UserSubscription>();
  /** The organisation's tag. */
  readonly orgName = input<string>();
  /** Who holds the plan. */
  readonly userId = input.required<string>();
  /**
   * While true, the button is disabled and its label changes. The transform lets a bare attribute
   * in a template count as true.
   */
  readonly isProcessing = input(false, { transform: booleanAttribute });
  readonly renewSubscription = output<Renewable>();

  /**
   * The button is disabled while busy; this check also stops a call that reaches the handler in
   * another way.
   */
  protected onRenewClick(): void {
    if (!this.isProcessing())
      this.renewSubscription.emit({ subscription: this.subscription(), userId: this.userId() });
  }
}
