import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { GaService } from '@core/services/analytics/ga.service';
import { Sessions } from '@core/services/auth/session';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { isLost } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, type PaymentOutcome } from '@core/services/payment/checkout.service';
import { patience } from '@core/services/payment/paid-memory';
import { toCents } from '@core/services/payment/to-cents';
import { PaymentMethodType, type PaymentSubmission, TransactionType, type UserProfile } from '@models';
import { TranslateService } from '@ngx-translate/core';
import {
  AsyncSubject,
  catchError,
  defer,
  finalize,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  switchMap,
  take,
  throwError,
  timeout,
} from 'rxjs';
import { cleanPlate } from '../editions';
import type { ActiveParking } from '../vendor/vendor-records';
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import {
  isDuring,
  isListed,
  isPaidBy,
  isSamePlace,
  type Parked,
  parkedOf,
  type Place,
  toActive,
} from './parked';
import {
  cardlessPaymentOf,
  cardPaymentOf,
  checkoutOf,
  needsCard,
  type Purchase,
  startingAt,
} from './purchase';

/** `unsold`: there is nothing to pay, with whatever card. */
type ParkingOutcome = PaymentOutcome<Parked> | { state: 'unsold'; failure: unknown };

/** At the checkout each car has a cart of its own in each zone: a doubt about one parking holds up no other. */
const allCarts = 'parking';
const cartOf = ({ zone, plate }: Place): string => `${allCarts} ${zone.trim()} ${cleanPlate(plate)}`;

/** Nobody pays for time that has passed, however long the page stood open. */
const timeOver = new Error('The time to be paid has passed');

/** In another tab, or where the vendor did not list it yet. */
const alreadyPaid = new Error('The time to be paid was paid a moment ago');

/** The vendor may have carried out what was asked. */
const lost = new HttpErrorResponse({ status: 0 });

@Injectable({ providedIn: 'root' })
export class ParkingPurchaseService {
  private readonly sessions = inject(Sessions);
  private readonly permits = inject(VeskPermitsService);
  private readonly veskPayments = inject(VeskPaymentService);
  private readonly checkout = inject(CheckoutService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly analytics = inject(GaService);
  private readonly translate = inject(TranslateService);

  /**
   * Emits the outcome once, after the citizen was told. Who unsubscribes before the citizen has paid ends it; after
   * that it goes on. Without a `start`, the parking begins when it is paid.
   */
  pay(
    choice: Purchase,
    { profile, start }: { profile: UserProfile; start?: number },
  ): Observable<ParkingOutcome> {
    const atSending = () => {
      const purchase = startingAt(choice, start ?? Date.now());
      if (purchase.period.end <= Date.now()) throw timeOver;
      if (
        this.recentlyPaid().some((parked) => isSamePlace(parked, choice) && isDuring(parked, purchase.period))
      )
        throw alreadyPaid;
      return purchase;
    };
    const outcome = new AsyncSubject<ParkingOutcome>();
    outcome.pipe(this.sessions.hold().whileHere()).subscribe((how) => this.follow(how, choice));

    let hasPaid = false;
    const running = defer(() => {
      let purchase = atSending();
      const parked = parkedOf(choice, purchase.period);
      const announced = this.announce(choice);
      const paying = this.checkout.pay({
        cart: cartOf(choice),
        content: parked,
        dialog: needsCard(choice)
          ? {
              title: this.translate.instant('user-parking.payerStationnement'),
              total: toCents(choice.price.prixFinal),
            }
          : undefined,
        check: () => {
          hasPaid = true;
          return announced.pipe(
            switchMap(() => {
              purchase = atSending();
              Object.assign(parked, parkedOf(choice, purchase.period));
              return needsCard(purchase) ? of(undefined) : this.record(purchase);
            }),
          );
        },
        charge: (submission) =>
          (submission
            ? this.chargeCard(purchase, submission)
            : this.permits.addPermit(checkoutOf(purchase), purchase.organisationName)
          ).pipe(
            // A server that failed halfway may have taken the money.
            catchError((failure: unknown) => throwError(() => (isLost(failure) ? lost : failure))),
          ),
        wasPaid: (sent) =>
          this.permits.newGetUser(profile).pipe(map(({ activeParking }) => isPaidBy(sent, activeParking))),
      });
      // A refusal of the vendor closes the dialog.
      return merge(announced.pipe(ignoreElements()), paying);
    })
      .pipe(
        take(1),
        catchError((failure: unknown) => of({ state: 'unsold', failure } as const)),
      )
      .subscribe(outcome);
    return outcome.pipe(finalize(() => !hasPaid && running.unsubscribe()));
  }

  /**
   * What the vendor lists, with what was paid a moment ago. Where it lists a parking whose payment was in doubt, the
   * citizen learns that it went through.
   */
  complete(listed: readonly ActiveParking[]): ActiveParking[] {
    // A payment that is on its way tells of itself.
    if (!this.checkout.isPaying())
      for (const { zone, vehicules: plate } of listed)
        this.checkout
          .settleEarlier<Parked>({
            cart: cartOf({ zone, plate }),
            wasPaid: (sent) => of(isPaidBy(sent, listed)),
          })
          .subscribe((settled) => settled?.state === 'paid' && this.tellPaidEarlier(settled.content));
    return [
      ...listed,
      ...this.recentlyPaid()
        .filter((parked) => !isListed(parked, listed))
        .map(toActive),
    ];
  }

  /** The citizen may park there again at once. */
  forget({ zone, vehicules: plate }: ActiveParking): void {
    this.checkout.forgetPaid(cartOf({ zone, plate }));
  }

  private recentlyPaid(): Parked[] {
    return this.checkout.recentlyPaid<Parked>(allCarts);
  }

  /** The vendor hears of a purchase by card while the citizen types; no card is charged before it has agreed. */
  private announce(purchase: Purchase): Observable<unknown> {
    const answer = new AsyncSubject<unknown>();
    const request = needsCard(purchase)
      ? this.permits.checkOut(checkoutOf(purchase), purchase.organisationName).pipe(timeout(patience))
      : of(undefined);
    request.subscribe(answer);
    return answer;
  }

  private chargeCard(purchase: Purchase, submission: PaymentSubmission): Observable<unknown> {
    return defer(() =>
      this.veskPayments.sendAlone(
        this.permits.sendBackEndPayment(
          TransactionType.PARKING,
          PaymentMethodType.CREDIT_CARD,
          cardPaymentOf(purchase, submission),
          purchase,
        ),
      ),
    );
  }

  /** Without a card, the gateway records the parking before the vendor books it and takes the balance. */
  private record(purchase: Purchase): Observable<unknown> {
    const { method, payment } = cardlessPaymentOf(purchase);
    return this.veskPayments.sendPayment(TransactionType.PARKING, method, payment);
  }

  private follow(outcome: ParkingOutcome, purchase: Purchase): void {
    switch (outcome.state) {
      case 'paid':
        if (outcome.isEarlier) this.tellPaidEarlier(outcome.content);
        else if (outcome.submission) {
          if (outcome.submission.retainCard) this.subscriptions.refreshProfile();
          this.messages.success(this.translate.instant('user-parking.paymentSuccess'));
          this.report(outcome.content, purchase);
        }
        break;
      case 'unsold':
      case 'refused':
        if (outcome.failure === alreadyPaid) this.tellPaidEarlier(purchase);
        else
          this.messages.failure(
            outcome.failure,
            outcome.failure === timeOver ? 'user-parking.timeOver' : 'user-parking.paymentFail',
          );
        break;
      case 'unknown':
        this.messages.error(this.translate.instant('user-parking.paymentUnknown'));
    }
  }

  private tellPaidEarlier({ zone }: Place): void {
    this.messages.customSuccess(this.translate.instant('user-parking.paidEarlier', { zone: zone.trim() }));
  }

  private report({ start }: Parked, { organisationName }: Purchase): void {
    this.analytics.event('Parking_Purchase', {
      event_category: 'Parking',
      event_label: 'Parking purchase success',
      value: 1,
      city: organisationName,
      date_start: new Date(start).toISOString(),
    });
  }
}
