/*
 * Takes an amount, from a preset or a text field, and puts a donation of it into the cart. Both
 * ways of choosing feed one computed amount, which the validity check and the submission share.
 * The organisation comes with the navigation that leads here; without it the page sends the
 * visitor back to the categories.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import {
  addDonationToCart,
  addDonationToCartFailure,
  addDonationToCartSuccess,
} from '@core/store/donations/donations.actions';
import type { DonationOrganisation } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { readAmount } from './read-amount';

const leastAmount = 1;
const categoryPath = '/donations/category';

/** How much to give to an organisation; the page that leads here names it. */
@Component({
  selector: 'app-user-donation-amount',
  imports: [MarketLogoComponent, RouterLink, TranslatePipe],
  templateUrl: './user-donation-amount.component.html',
  styleUrl: './user-donation-amount.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDonationAmountComponent {
  private readonly router = inject(Router);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);

  /**
   * Has to be read while the component is being built: the current navigation is gone once it has
   * ended. A page opened directly by its address carries no such state.
   */
  protected readonly organization = this.router.currentNavigation()?.extras.state?.['organization'] as
    DonationOrganisation | undefined;
  protected readonly categoryPath = categoryPath;
  protected readonly predefinedAmounts = [2, 5, 10, 50];
  protected readonly preset = signal<number | undefined>(undefined);
  protected readonly customAmount = signal('');
  /** The field, not a preset, says how much. */
  protected readonly isCustomInputActive = signal(false);

  /**
   * A typed "2,50" gives 2.5; an empty or unreadable text gives undefined, even if a preset was
   * chosen before.
   */
  private readonly amount = computed(() =>
    this.isCustomInputActive() ? readAmount(this.customAmount()) : this.preset(),
  );
  /**
   * No amount counts as 0 and is invalid, as is 0.99; exactly 1 is enough.
   */
  protected readonly isValid = computed(() => (this.amount() ?? 0) >= leastAmount);

  constructor() {
    // Replaces this page in the history, so that going back does not land here and get redirected
    // again.
    if (!this.organization) void this.router.navigateByUrl(categoryPath, { replaceUrl: true });
  }

  protected selectAmount(amount: number): void {
    this.preset.set(amount);
    this.customAmount.set('');
    // While this stayed true, the emptied field would count and the preset would be ignored.
    this.isCustomInputActive.set(false);
  }

  protected onSubmit(): void {
    const cost = this.amount();
    if (!this.organization || !cost || !this.isValid()) return;
    // Not tied to the life of the component: the page is left at once, without waiting for the
    // answer, and a failure must still be reported afterwards.
    this.sender
      .send(
        addDonationToCart({ donation: { _id: this.organization._id, cost } }),
        addDonationToCartSuccess,
        addDonationToCartFailure,
      )
      .subscribe((answer) => {
        if ('error' in answer) this.messages.failure(answer.error, 'pages.market.addError');
      });
    this.leave();
  }

  private leave(): void {
    void this.router.navigateByUrl(categoryPath);
  }
}
