/*
 * Shows the donation cart, removes lines from it and has it paid. Data takes a round trip through
 * the store: the load fills it, while rows and totals are computed from its selectors and not from
 * the value of the load. A failed removal and some outcomes of a payment start the load again,
 * which refreshes what the store holds. Once a finished load leaves no rows, the page sends the
 * visitor on.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, effect, inject } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { Underway } from '@core/services/underway';
import { ActionSender } from '@core/store/action-sender';
import {
  removeDonationFromCart,
  removeDonationFromCartFailure,
  removeDonationFromCartSuccess,
} from '@core/store/donations/donations.actions';
import {
  selectActiveDonationCart,
  selectDonationCartItems,
  selectDonationOrganisations,
} from '@core/store/donations/donations.selectors';
import { selectLanguage } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { forkJoin } from 'rxjs';
import { MarketCartComponent, type MarketCartRow } from '../../market/market-cart.component';
import { MarketCheckoutService } from '../../market/market-checkout.service';
import { totalsOf } from '../../market/market-rules';
import { ticketDetails } from '../../tickets/ticket-day';
import { TicketShopsService } from '../../tickets/ticket-shops.service';
import { injectDonationReads } from '../donation-cart';

/** The donations that are about to be paid, along with whatever else the server's cart holds. */
@Component({
  selector: 'app-user-donation-cart',
  imports: [LoadStateComponent, MarketCartComponent, RouterLink, TranslatePipe],
  template: `
    <div class="page">
      <a class="page__back page__back--wide" routerLink="/donations/category">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ 'pages.donations.donationList' | translate }}
      </a>
      <h1 class="visually-hidden">{{ 'pages.cart.title' | translate }}</h1>
      <app-load-state [source]="load">
        <app-market-cart
          [rows]="donationCart()"
          [totals]="totals()"
          [format]="format"
          [isPaying]="checkout.isPaying()"
          [removing]="removing.ids()"
          (remove)="removeDonation($event)"
          (pay)="processDonations()"
        />
      </app-load-state>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDonationCartComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly reads = injectDonationReads();
  private readonly shops = inject(TicketShopsService);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly items = this.store.selectSignal(selectDonationCartItems);
  private readonly organisations = this.store.selectSignal(selectDonationOrganisations);
  private readonly cart = this.store.selectSignal(selectActiveDonationCart);

  protected readonly checkout = inject(MarketCheckoutService);
  /**
   * The language is a parameter so that a change of it reads both again. The load has a value only
   * when both reads have completed, and fails as soon as one fails.
   */
  protected readonly load = rxResource({
    params: () => ({ language: this.language() }),
    stream: () => forkJoin([this.reads.readCart(), this.reads.readOrganisations()]),
  });
  /**
   * Joins three parts of the store. An item with `_id` o1 and `cartItemId` c1 takes its icon from
   * organisation o1 and its details from cart line c1. Either may be missing, and the row then
   * goes without it.
   */
  protected readonly donationCart = computed(() => {
    const cart = this.cart();
    const day = cart && this.shops.dayOf(cart);
    return this.items().map(({ _id, cartItemId = '', name, cost }): MarketCartRow => {
      const line = cart?.items.find((other) => other._id === cartItemId);
      return {
        id: cartItemId,
        name,
        icon: this.organisations().find((organisation) => organisation._id === _id)?.icon,
        details: line && ticketDetails(line, day, this.language() ?? null),
        amount: cost,
      };
    });
  });
  /**
   * Summed over every line of the cart, not over the rows, so the total also covers lines that are
   * not donations.
   */
  protected readonly totals = computed(() => totalsOf(this.cart()?.items ?? []));
  /**
   * Holds the ids of removals under way, which the template passes on to the cart.
   */
  protected readonly removing = new Underway();
  protected readonly format = (amount: number) => `${amount}$`;

  constructor() {
    // All three conditions count. Without the first, a store still empty before the first load
    // would send the visitor away; without the second, a reload would be judged by the old rows. A
    // failed load has no value, so its error stays on the page. The effect also follows the rows,
    // so it runs again when the last one is removed.
    effect(() => {
      if (this.load.hasValue() && !this.load.isLoading() && !this.donationCart().length)
        this.leave('/donations/category');
    });
  }

  protected removeDonation(cartItemId: string): void {
    // Left to run when the page is closed, so that a failure is still announced.
    this.sender
      .send(
        removeDonationFromCart({ cartItemId }),
        removeDonationFromCartSuccess,
        removeDonationFromCartFailure,
      )
      .pipe(this.removing.mark(cartItemId))
      .subscribe((answer) => {
        // Nothing is left to do on success, as the rows follow the store.
        if (!('error' in answer)) return;
        this.messages.failure(answer.error, 'pages.user-donations.messages.remove-error');
        // After a failure the rows may differ from the server's cart, so it is read afresh.
        this.load.reload();
      });
  }

  protected processDonations(): void {
    const cart = this.cart();
    // A second press while a payment is running does nothing.
    if (!cart || this.checkout.isPaying()) return;
    // Cut off when the page is destroyed: a late outcome must not navigate away from wherever the
    // visitor is by then.
    this.checkout
      .pay({
        cart,
        title: 'pages.user-donations.payment-dialog.heading',
        failureText: 'pages.user-donations.messages.donation-error',
      })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // The order matters: a payment that turns out to be an earlier one is caught here and only
        // reloads the cart, so the last branch sees just a payment made now. A cart without a day
        // goes to the tickets by plain navigation, which keeps this page in the history. Other
        // outcomes change nothing.
        if (outcome.state === 'changed' || (outcome.state === 'paid' && outcome.isEarlier))
          this.load.reload();
        else if (outcome.state === 'dayless') void this.router.navigateByUrl('/tickets/category');
        else if (outcome.state === 'paid') this.leave('/donations');
      });
  }

  /** In place of the cart: whoever comes back to an empty one is only sent on again. */
  private leave(path: string): void {
    void this.router.navigateByUrl(path, { replaceUrl: true });
  }
}
