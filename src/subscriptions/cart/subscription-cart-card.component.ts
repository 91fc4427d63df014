/*
 * Shows a line of the cart with its title, period, cost and the people it covers, and offers a
 * button to remove it. The line comes in from the parent and goes back out unchanged on a click.
 * The card touches no store: the line stays visible until the parent takes it out of the cart.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CartItem } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { StepEligibleFamilyPictureComponent } from '../members/step-eligible-family-picture.component';

/** A plan in the cart. */
@Component({
  selector: 'app-subscription-cart-card',
  imports: [LocalizeCurrencyPipe, LocalizeDatePipe, StepEligibleFamilyPictureComponent, TranslatePipe],
  template: `
    @let line = subscription();
    @let title =
      line.name +
      ' | ' +
      ('user-subscriptions.subscription.subscription-type.' + line.subscriptionType | translate);
    <div class="row">
      <h2 class="title">{{ title }}</h2>
      <button
        type="button"
        class="nuvik-icon-button icon-close"
        [attr.aria-label]="
          'user-subscriptions.subscription-cart-card.remove' | translate: { name: line.name }
        "
        (click)="removeSubscriptionClick()"
      ></button>
    </div>
    <app-step-eligible-family-picture
      [selectedSubscription]="{ _id: line._id, subscriptionType: line.subscriptionType ?? '' }"
      [userId]="line.targetUser"
      [org]="orgName()"
    />
    <div class="row">
      <span>
        {{ 'user-subscriptions.subscription-cart-card.from' | translate }}
        {{ line.purposeStartDate | localizeDate }}
        {{ 'user-subscriptions.subscription-cart-card.to' | translate }}
        {{ line.purposeEndDate | localizeDate }}
      </span>
      <strong>{{ line.cost | localizeCurrency }}</strong>
    </div>
  `,
  styleUrl: './cart-line.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class SubscriptionCartCardComponent {
  /**
   * The holder is read from targetUser on the line itself, so there is no separate user input as
   * on the renewal card. The family picture needs just an id and a type, which is why the template
   * builds a small object for it.
   */
  readonly subscription = input.required<CartItem>();
  /** The organisation's tag. */
  readonly orgName = input<string>();
  /**
   * Carries the whole line and not its id, because the store action for removal takes the line.
   */
  readonly removeSubscription = output<CartItem>();

  /**
   * Asks for no confirmation; the removal is requested at once.
   */
  protected removeSubscriptionClick(): void {
    this.removeSubscription.emit(this.subscription());
  }
}
