import { inject, Injectable } from '@angular/core';
import { GaService } from '@core/services/analytics/ga.service';
import { Sessions } from '@core/services/auth/session';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { isLost } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, patience, type PaymentOutcome } from '@core/services/payment/checkout.service';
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
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import {
  cardlessPaymentOf,
  cardPaymentOf,
  checkoutOf,
  needsCard,
  type Purchase,
  startingAt,
} from './purchase';

/** By this the parking is found among those that the vendor lists. */
interface Parked {
  zone: string;
  plate: string;
  start: number;
}

type ParkingOutcome = PaymentOutcome<Parked>;

/** Nobody pays for time that has passed, however long the page stood open. */
const timeOver = new Error('The time to be paid has passed');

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
      return purchase;
    };
    const outcome = new AsyncSubject<ParkingOutcome>();
    outcome.pipe(this.sessions.hold().whileHere()).subscribe((how) => this.follow(how, choice));

    let hasPaid = false;
    const running = defer(() => {
      let purchase = atSending();
      const parked: Parked = { zone: choice.zone, plate: choice.plate, start: purchase.period.start };
      const announced = this.announce(choice);
      const paying = this.checkout.pay({
        cart: 'parking',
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
            map(() => {
              purchase = atSending();
              parked.start = purchase.period.start;
            }),
          );
        },
        charge: (submission) =>
          (submission ? this.chargeCard(purchase, submission) : this.book(purchase)).pipe(
            // A server that failed halfway may have taken the money.
            catchError((failure: unknown) =>
              throwError(() => (isLost(failure) ? new Error('In doubt', { cause: failure }) : failure)),
            ),
          ),
        wasPaid: (sent) => this.isListed(sent, profile),
      });
      // A refusal of the vendor closes the dialog.
      return merge(announced.pipe(ignoreElements()), paying);
    })
      .pipe(
        take(1),
        catchError((failure: unknown) => of({ state: 'refused', failure } as const)),
      )
      .subscribe(outcome);
    return outcome.pipe(finalize(() => !hasPaid && running.unsubscribe()));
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

  /** Without a card, the gateway records the parking and the vendor books it. */
  private book(purchase: Purchase): Observable<unknown> {
    const { method, payment } = cardlessPaymentOf(purchase);
    return defer(() => this.veskPayments.sendPayment(TransactionType.PARKING, method, payment)).pipe(
      switchMap(() => this.permits.addPermit(checkoutOf(purchase), purchase.organisationName)),
    );
  }

  private isListed({ zone, plate, start }: Parked, profile: UserProfile): Observable<boolean> {
    return this.permits.newGetUser(profile).pipe(
      map(({ activeParking }) =>
        activeParking.some(
          (parking) =>
            parking.zone.trim() === zone.trim() &&
            cleanPlate(parking.vehicules) === cleanPlate(plate) &&
            // The vendor may keep whole seconds.
            [start, start - (start % 1000)].includes(parking.fDateValidFrom),
        ),
      ),
    );
  }

  private follow(outcome: ParkingOutcome, purchase: Purchase): void {
    switch (outcome.state) {
      case 'paid':
        if (outcome.isEarlier) {
          const { zone } = outcome.content;
          this.messages.customSuccess(
            this.translate.instant('user-parking.paidEarlier', { zone: zone.trim() }),
          );
        } else if (outcome.submission) {
          if (outcome.submission.retainCard) this.subscriptions.refreshProfile();
          this.messages.success(this.translate.instant('user-parking.paymentSuccess'));
          this.report(outcome.content, purchase);
        }
        break;
      case 'refused':
        this.messages.failure(
          outcome.failure,
          outcome.failure === timeOver ? 'user-parking.timeOver' : 'user-parking.paymentFail',
        );
        break;
      case 'unknown':
        this.messages.error(this.translate.instant('user-parking.paymentUnknown'));
    }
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
