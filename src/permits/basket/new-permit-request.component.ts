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
import { MessageService } from '@core/services/message/message.service';
import { BasketReservation } from '@core/services/payment/basket-reservation';
import { PaymentService } from '@core/services/payment/payment.service';
import { ContextService } from '@core/plugins/context.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { distinctUntilChanged, EMPTY, finalize, map, type Observable, switchMap, take, timer } from 'rxjs';
import { PaymentOptionsService } from '../payment/payment-options.service';
import { PermitPaymentService } from '../payment/permit-payment.service';
import { type BasketItem, PermitPaymentOption, university } from '../permit-records';
import { basketAmounts, formatCountdown, permitPayment } from '../permit-rules';
import { PermitBasketService } from '../services/permit-basket.service';
import { VehiculeService } from '../services/vehicule.service';
import { BasketItemsComponent } from './basket-items.component';

const reservationSeconds = 900;

/** The basket with its amounts and the time that is left, and the way to order it. */
@Component({
  selector: 'app-new-permit-request',
  imports: [BasketItemsComponent, DecimalPipe, LoadingButtonComponent, TranslatePipe],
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
  private readonly basketService = inject(PermitBasketService);
  private readonly reservation = inject(BasketReservation);
  private readonly checkout = inject(PaymentService);
  private readonly options = inject(PaymentOptionsService);
  private readonly payments = inject(PermitPaymentService);
  private readonly vehicules = inject(VehiculeService);
  private readonly context = inject(ContextService);
  private readonly messages = inject(MessageService);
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
  protected readonly timeLeft = computed(() => formatCountdown(Math.max(this.counter(), 0)));
  protected readonly isBusy = signal(false);
  protected readonly isCharged = computed(() => this.payments.isCharged(this.basketService.subject));

  private readonly ownVehicles = rxResource({
    stream: () => this.vehicules.getVehicules(this.basketService.nuvikID),
  });
  protected readonly vehicles = computed(() => (this.ownVehicles.hasValue() ? this.ownVehicles.value() : []));

  constructor() {
    toObservable(this.basket)
      .pipe(
        map((lines) => lines.length > 0),
        distinctUntilChanged(),
        switchMap((isFilled) => (isFilled ? this.countDown() : this.release())),
        takeUntilDestroyed(),
      )
      .subscribe((seconds) => {
        this.counter.set(seconds);
        // What is being paid, or was, stays reserved.
        if (seconds <= 0 && !this.reservation.isPaying() && !this.isCharged()) this.expire();
      });
    this.checkAccount();
  }

  protected deleteItem(line: BasketItem): void {
    this.wait(this.basketService.deleteBasketItem(line)).subscribe({
      next: () => this.toggleDeletePermit.emit(),
      error: (failure: unknown) => this.messages.failure(failure),
    });
  }

  protected orderPermit(): void {
    if (this.isBusy() || !this.basket().length) return;
    this.basketService.checkOut();
    if (!this.price()) {
      this.basketService.PaymentOption = PermitPaymentOption.WaitingList;
      return this.afterPayments();
    }
    this.options.choose().subscribe((option) => {
      // The reservation may have ended meanwhile.
      if (!this.basket().length) return;
      if (option === PermitPaymentOption.CreditCard) this.payTime();
      else this.afterPayments();
    });
  }

  /** The card was charged; the vendor only needs to hear of it. */
  protected confirmAgain(): void {
    if (this.isBusy()) return;
    this.wait(this.payments.confirm(this.basketService.subject)).subscribe(() => this.finish());
  }

  private payTime(): void {
    const { finalPrice, taxes } = this.amounts();
    const dialog = this.checkout.openPaymentCounterDialog(
      this.translate.instant('user-permit.payerPermit') as string,
      finalPrice,
    );
    const payment = permitPayment(finalPrice, taxes, this.basket());
    this.payments
      .pay(
        { subject: this.basketService.subject, payment, confirmation: this.basketService.finalize() },
        dialog,
      )
      .subscribe(() => this.finish());
  }

  /** Confirms an order that needs no card. */
  private afterPayments(): void {
    this.wait(this.basketService.send(this.basketService.finalize())).subscribe({
      next: () => this.finish(),
      error: (failure: unknown) => this.messages.failure(failure, 'user-permit.notOrdered'),
    });
  }

  /** The page may have been left meanwhile, and another basket begun. */
  private finish(): void {
    if (this.destroyRef.destroyed) return;
    this.basketService.forgetLines();
    this.toggleNewPermit.emit();
  }

  /** More lines don't lengthen the time. */
  private countDown(): Observable<number> {
    this.basketService.dateExpiration ||= Date.now() + reservationSeconds * 1000;
    const end = this.basketService.dateExpiration;
    return timer(0, 1000).pipe(map(() => Math.floor((end - Date.now()) / 1000)));
  }

  private release(): Observable<never> {
    this.basketService.dateExpiration = 0;
    this.counter.set(reservationSeconds);
    return EMPTY;
  }

  private expire(): void {
    this.messages.warning(this.translate.instant('user-permit.paymentFail') as string);
    this.basketService.clearBasket().subscribe({
      next: () => this.toggleDeletePermit.emit(),
      error: () => undefined,
    });
  }

  /** The university wants to know the citizen's account with it, once. */
  private checkAccount(): void {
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
    this.isBusy.set(true);
    return call.pipe(finalize(() => this.isBusy.set(false)));
  }
}
