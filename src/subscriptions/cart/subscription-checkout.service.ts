/*
 * Takes the cart through a payment and deals with the result. pay() gives the general checkout the
 * steps particular to plans: a check for plans held already, the charge itself, and a way to find
 * out afterwards whether the money was taken. The outcome goes to follow(), which informs the
 * citizen and, where lines are paid or held already, removes them from the cart before paid$
 * fires. The service lives in the root injector, so this does not depend on the cart page being
 * open.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, type PaymentOutcome } from '@core/services/payment/checkout.service';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { removeSubscription } from '@core/store/cart/cart.actions';
import { selectSubscriptionCartItems } from '@core/store/cart/cart.selectors';
import { selectContactInformation, selectOrganisationName } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CartItem } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { injectPaymentUnknown } from '@shared/dialogs/payment-unknown';
import { defer, map, type Observable, Subject, tap } from 'rxjs';
import { HeldPlansService, plansCart } from '../held-plans.service';
import { type CartTotals, heldAmong, paymentFor, withPaid } from '../subscription-rules';

/**
 * Shared by the success, information and error messages below, so that they stay up equally long.
 */
const toast = { timeOut: 6000 };

/** Bought meanwhile, in another tab or on another device: the gateway would take the money once more. */
class AlreadyHeld extends Error {
  /**
   * The lines travel with the error so that explain() can name them and take them out of the cart.
   */
  constructor(readonly lines: CartItem[]) {
    super('Plans of the cart are held already');
  }
}

/** Pays for the cart and sees to what follows, whether its page is still there or not. */
@Injectable({ providedIn: 'root' })
export class SubscriptionCheckoutService {
  private readonly checkout = inject(CheckoutService);
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly heldPlans = inject(HeldPlansService);
  private readonly messages = inject(MessageService);
  private readonly dialogs = inject(DialogsService);
  private readonly translate = inject(TranslateService);
  private readonly tellPaymentUnknown = injectPaymentUnknown();
  private readonly store = inject(Store);
  private readonly report = injectReport('Subscription Process');
  private readonly citizen = this.store.selectSignal(selectProfileId);
  private readonly cart = this.store.selectSignal(selectSubscriptionCartItems);
  private readonly cityName = this.store.selectSignal(selectOrganisationName);
  private readonly contact = this.store.selectSignal(selectContactInformation);

  /**
   * The same signal that the page of held plans watches in order to read its overview again.
   */
  readonly isPaying = this.checkout.isPaying;
  /** What is paid has left the cart. */
  readonly paid$ = new Subject<void>();

  /** Until the citizen has paid, it ends when its page unsubscribes. */
  pay(
    lines: CartItem[],
    totals: CartTotals,
    { withDialog }: { withDialog: boolean },
  ): Observable<PaymentOutcome<CartItem[]>> {
    // Read once, so that the checks and the charge stay with the person who started the payment,
    // even if the profile in the store changes meanwhile.
    const citizen = this.citizen();
    const forget = () => this.subscriptions.clearCache();
    const outcome$ = this.checkout.pay({
      cart: plansCart,
      content: lines,
      dialog: withDialog
        ? {
            title: this.translate.instant('user-subscriptions.payment-dialog.heading'),
            total: totals.total,
          }
        : undefined,
      // An error thrown inside tap becomes an error of the stream. explain() recognises it by its
      // class when it arrives as the failure of a refused payment.
      check: () =>
        this.findHeld(lines, citizen).pipe(
          tap((held) => {
            if (held.length) throw new AlreadyHeld(held);
          }),
        ),
      charge: (submission) =>
        this.subscriptions
          .postPayment(paymentFor(lines, totals, citizen, submission))
          // Also when the citizen has changed towns since. A refusal may mean that prices or rights have changed.
          .pipe(tap({ next: forget, error: forget })),
      // Counts as paid when all the lines sent are found among the held plans. With three lines
      // sent and two found, 2 === 3 is false and the payment is not taken as made.
      wasPaid: (sent) => this.findHeld(sent, citizen).pipe(map((held) => held.length === sent.length)),
    });
    // Not tied to a page, so an outcome that comes after the caller has unsubscribed is still
    // followed up. It is subscribed before the caller, which puts the service first in line.
    outcome$.subscribe((outcome) => this.follow(outcome, withDialog));
    return outcome$;
  }

  private findHeld(lines: CartItem[], citizen: string): Observable<CartItem[]> {
    // Deferred so that the cache is cleared on each subscription and not when the stream is built;
    // the clearing has to come before the read, or an old reply could answer the question.
    return defer(() => {
      this.subscriptions.clearCache();
      return this.heldPlans.read();
    }).pipe(map((overview) => heldAmong(lines, overview, citizen)));
  }

  private follow(outcome: PaymentOutcome<CartItem[]>, withDialog: boolean): void {
    switch (outcome.state) {
      case 'paid':
        // Asked for when the citizen chose to keep the card. The submission can be absent, hence
        // the optional access.
        if (outcome.submission?.retainCard) this.subscriptions.refreshProfile();
        this.report('subscription_confirmation', `Subscription bought: ${namesOf(outcome.content)}`);
        if (outcome.isEarlier) {
          this.tell('user-subscriptions.paid-earlier', outcome.content);
          // The cart may hold the same plan for its next period.
          const paid = withPaid({}, outcome.content, this.citizen());
          // The lines to remove are picked from the present cart, because it may have changed
          // since that payment. Whatever the payment does not cover stays, and the cart page then
          // stays open too.
          this.takeOut(heldAmong(this.cart(), paid, this.citizen()));
        } else {
          this.messages.success(undefined, undefined, toast);
          // Here the paid lines are the ones just sent, so they are removed without a comparison.
          this.takeOut(outcome.content);
        }
        break;
      case 'refused':
        this.explain(outcome.failure, withDialog);
        break;
      case 'unknown':
        // The lines stay in the cart and paid$ stays silent, as it is open whether the money was
        // taken.
        this.tellPaymentUnknown();
    }
  }

  /**
   * The translated text receives the plan names, joined by commas, under the key names.
   */
  private tell(key: string, lines: CartItem[]): void {
    this.messages.customSuccess(this.translate.instant(key, { names: namesOf(lines) }), undefined, toast);
  }

  /**
   * The order matters: the cart page looks at the cart when paid$ fires, and would still see the
   * old lines if the signal came first. It also fires for plans that were held already, where
   * nothing was charged.
   */
  private takeOut(lines: CartItem[]): void {
    for (const subscription of lines) this.store.dispatch(removeSubscription({ subscription }));
    this.paid$.next();
  }

  /**
   * Plans held already are named and removed. A 409 after a payment with dialog opens the address
   * notice, while a 409 without dialog, or another status such as 500, ends in an error message.
   */
  private explain(failure: unknown, withDialog: boolean): void {
    if (failure instanceof AlreadyHeld) {
      this.tell('user-subscriptions.already-held', failure.lines);
      this.takeOut(failure.lines);
      return;
    }
    const isMismatch = failure instanceof HttpErrorResponse && failure.status === 409;
    if (!withDialog || !isMismatch) {
      // The general text stands in just when no message can be drawn from the failure, that is for
      // null or undefined.
      const text = firstMessage(failure) ?? this.translate.instant('common.errors.subscriptions-error');
      this.messages.error(text, undefined, toast);
      return;
    }
    this.dialogs
      .inform({
        title: this.translate.instant('user-subscriptions.payment-dialog.avs-check.error.title'),
        body: this.translate.instant('user-subscriptions.payment-dialog.avs-check.error.body', {
          cityName: escapeHtml(this.cityName() ?? ''),
          cityEmail: escapeHtml(this.contact()?.email ?? ''),
        }),
        errorSeverity: DialogSeverity.Error,
      })
      .subscribe();
  }
}

/**
 * Plans named A and B give "A, B". Used for the citizen's messages and for the analytics reports,
 * also by the cart page.
 */
export const namesOf = (lines: readonly CartItem[]): string => lines.map(({ name }) => name).join(', ');
