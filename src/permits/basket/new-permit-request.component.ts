/*
 * Shows the basket with its taxes and a countdown, and orders it. The first line starts the
 * countdown and an empty basket resets it; when it runs out, the basket is cleared unless an order
 * or payment is busy or still open. A basket without a price is ordered for the waiting list at
 * once, while others go by the chosen option, through the card dialog or directly. The basket
 * service keeps the lines and the end of the reservation, the permit payment service the stage of
 * each subject, and two outputs tell the parent what has changed.
 */
import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  output,
  signal,
} from '@angular/core';
import { rxResource, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { ContextService } from '@core/plugins/context.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { distinctUntilChanged, EMPTY, finalize, map, type Observable, switchMap, take, timer } from 'rxjs';
import { OpenOrderComponent } from '../payment/open-order.component';
import { PaymentOptionsService } from '../payment/payment-options.service';
import { PermitPaymentService } from '../payment/permit-payment.service';
import { type BasketItem, PermitPaymentOption, university } from '../permit-records';
import { basketAmounts, formatCountdown, permitPayment } from '../permit-rules';
import { PermitBasketService } from '../services/permit-basket.service';
import { VehiculeService } from '../services/vehicule.service';
import { BasketItemsComponent } from './basket-items.component';

/**
 * Fifteen minutes.
 */
const reservationSeconds = 900;

/** The basket with its amounts and the time that is left, and the way to order it. */
@Component({
  selector: 'app-new-permit-request',
  imports: [
    BasketItemsComponent,
    DecimalPipe,
    IrrevocableDirective,
    LoadingButtonComponent,
    OpenOrderComponent,
    TranslatePipe,
  ],
  templateUrl: './new-permit-request.component.html',
  styleUrl: './new-permit-request.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPermitRequestComponent {
  /** The order is done. */
  readonly toggleNewPermit = output();
  /** The vendor has changed the basket. */
  readonly toggleDeletePermit = output();

  private readonly destroyRef = inject(DestroyRef);
  protected readonly basketService = inject(PermitBasketService);
  private readonly checkout = inject(PaymentService);
  private readonly options = inject(PaymentOptionsService);
  private readonly payments = inject(PermitPaymentService);
  private readonly vehicules = inject(VehiculeService);
  private readonly context = inject(ContextService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);

  protected readonly basket = this.basketService.basket;
  protected readonly price = this.basketService.price;
  protected readonly amounts = computed(() => basketAmounts(this.price()));
  protected readonly rows = computed(() => {
    const { priceWithoutTaxes, tps, tvq, finalPrice } = this.amounts();
    return [
      { label: 'user-permit.subTotal', amount: priceWithoutTaxes },
      { label: 'TPS ', amount: tps },
      { label: 'TVQ ', amount: tvq },
      { label: 'user-permit.totalAmount', amount: finalPrice },
    ];
  });

  private readonly counter = signal(reservationSeconds);
  /**
   * The counter falls below zero when a payment keeps the basket beyond its time; the display
   * stops at zero.
   */
  protected readonly timeLeft = computed(() => formatCountdown(Math.max(this.counter(), 0)));
  private readonly isWaiting = signal(false);
  /**
   * Joins this screen's own calls, such as removing a line, with an order or payment that the
   * service runs for the same subject.
   */
  protected readonly isBusy = computed(
    () => this.isWaiting() || this.payments.isRunning(this.basketService.subject),
  );
  /** Begun, and not confirmed by the vendor yet. */
  protected readonly isPaymentOpen = computed(() => this.payments.isOpen(this.basketService.subject));

  private readonly ownVehicles = rxResource({
    stream: () => this.vehicules.getVehicules(this.basketService.nuvikID),
  });
  /**
   * Empty rather than undefined while the vehicles load or when loading has failed, so the basket
   * lines can be shown regardless.
   */
  protected readonly vehicles = computed(() => (this.ownVehicles.hasValue() ? this.ownVehicles.value() : []));

  constructor() {
    // Only the step between empty and filled counts: going from one line to two leaves the running
    // timer alone, and emptying the basket makes switchMap drop it.
    toObservable(this.basket)
      .pipe(
        map((lines) => lines.length > 0),
        distinctUntilChanged(),
        switchMap((isFilled) => (isFilled ? this.countDown() : this.release())),
        takeUntilDestroyed(),
      )
      .subscribe((seconds) => {
        this.counter.set(seconds);
        // What is being ordered or paid, or was, stays reserved.
        if (seconds <= 0 && !this.isBusy() && !this.isPaymentOpen()) this.expire();
      });
    this.basketService.ended$.pipe(takeUntilDestroyed()).subscribe(() => this.toggleNewPermit.emit());
    this.checkAccount();
  }

  protected deleteItem(line: BasketItem): void {
    // The parent is told only after the removal has succeeded; a failure is shown and the event is
    // left out.
    this.wait(this.basketService.deleteBasketItem(line)).subscribe({
      next: () => this.toggleDeletePermit.emit(),
      error: (failure: unknown) => this.messages.failure(failure),
    });
  }

  protected orderPermit(): void {
    // Ignores a second click during a running order, and a basket that has emptied.
    if (this.isBusy() || !this.basket().length) return;
    this.basketService.checkOut();
    // A total of zero leaves nothing to pay, so the citizen isn't asked how.
    if (!this.price()) {
      this.basketService.PaymentOption = PermitPaymentOption.WaitingList;
      return this.afterPayments();
    }
    this.options.choose().subscribe((option) => {
      // The reservation may have ended meanwhile.
      if (!this.basket().length) return;
      // Only the card needs the payment dialog; the other options are ordered straight away.
      if (option === PermitPaymentOption.CreditCard) this.payTime();
      else this.afterPayments();
    });
  }

  protected confirmAgain(): void {
    this.leaveInDoubt(this.payments.confirm(this.basketService.subject));
  }

  /** The vendor keeps the basket: by it the town can still confirm what was paid. */
  protected startAnew(): void {
    this.payments.abandon(this.basketService.subject);
  }

  private payTime(): void {
    // Read once, so that the dialog and the payment carry the same total even if the basket
    // changes afterwards.
    const { finalPrice, taxes } = this.amounts();
    const dialog = this.checkout.openPaymentCounterDialog(
      this.translate.instant('user-permit.payerPermit') as string,
      finalPrice,
    );
    const payment = permitPayment(finalPrice, taxes, this.basket());
    const { subject } = this.basketService;
    this.payments.pay({ subject, payment, order: this.basketService.finalize() }, dialog);
  }

  /** Orders what needs no card. */
  private afterPayments(): void {
    this.leaveInDoubt(this.payments.order(this.basketService.subject, this.basketService.finalize()));
  }

  /** Whoever cannot know whether his order arrived sees his permits before he can order again. */
  private leaveInDoubt(order$: Observable<unknown>): void {
    // Noted before subscribing, so that the stage looked up at the end is that of this order and
    // not of whatever the basket service points to by then.
    const { subject } = this.basketService;
    order$.subscribe({
      complete: () => {
        // A stage still at 'ordering' after completion means that the outcome is unknown. The
        // order can outlast the screen, and an output throws when it emits after its component was
        // destroyed.
        if (!this.destroyRef.destroyed && this.payments.stageOf(subject) === 'ordering')
          this.toggleNewPermit.emit();
      },
    });
  }

  /** More lines don't lengthen the time. */
  private countDown(): Observable<number> {
    // Set only when no end is stored yet. The end lives in the service, so leaving the screen and
    // coming back 100 seconds after the first line shows about 800 seconds, not 900 again.
    this.basketService.dateExpiration ||= Date.now() + reservationSeconds * 1000;
    const end = this.basketService.dateExpiration;
    // Worked out from the clock instead of counting ticks, so a timer that was slowed down still
    // shows the right time. Rounding down makes 0.9 seconds left count as 0, which already ends
    // the reservation.
    return timer(0, 1000).pipe(map(() => Math.floor((end - Date.now()) / 1000)));
  }

  /**
   * Clears the stored end so that the next first line gets the full time. EMPTY emits nothing, and
   * the outer stream goes on waiting for the basket to fill.
   */
  private release(): Observable<never> {
    this.basketService.dateExpiration = 0;
    this.counter.set(reservationSeconds);
    return EMPTY;
  }

  private expire(): void {
    this.messages.warning(this.translate.instant('user-permit.paymentFail') as string);
    // The parent hears of it only once the basket has really been cleared.
    this.basketService.clearBasket().subscribe({
      next: () => this.toggleDeletePermit.emit(),
      error: () => undefined,
    });
  }

  /** The university wants to know the citizen's account with it, once. */
  private checkAccount(): void {
    // The mark is kept in the basket service, so it outlasts this component. It is set only after
    // the dialog has emitted; until then a new visit asks again.
    if (this.basketService.organisation !== university || this.basketService.qoraCheck) return;
    this.context
      .openLinkAccountDialog()
      .pipe(take(1))
      .subscribe(() => {
        this.basketService.qoraeCheck();
        this.basketService.qoraCheck = 1;
      });
  }

  private wait<Answer>(call: Observable<Answer>): Observable<Answer> {
    // Set when the method is called, not on subscription, so the caller has to subscribe right
    // away: only finalize takes the flag back, be it after success, failure or unsubscription.
    this.isWaiting.set(true);
    return call.pipe(
      finalize(() => this.isWaiting.set(false)),
      this.sessions.hold().whileHere(),
    );
  }
}
