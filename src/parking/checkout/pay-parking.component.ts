/*
 * Takes a parking from the choice of a duration to the outcome of its payment. The inputs go as
 * signals into a Quote, which loads the offer and computes the price; the controls here write the
 * typed code and the balance choice back to it. Sending the form runs payTime, which checks the
 * terms, the locks and the amount before it hands the current purchase to the purchase service. A
 * refused card, a closed or an unknown payment keeps the citizen on the page; other outcomes lead
 * to the overview.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { isRefusal } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService } from '@core/services/payment/checkout.service';
import { WINDOW } from '@core/services/window';
import { environment } from '@environments';
import type { UserProfile } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { EMPTY, finalize, first, of, switchMap } from 'rxjs';
import { Edition, plateOfTessaloup } from '../editions';
import { MoneyPipe } from '../money.pipe';
import { ParkingDialogsService } from '../parking-dialogs.service';
import { ParkingMode, type ParkingPaymentInfo } from '../parking-messages';
import { RuleKind } from '../vendor/vendor-records';
import type { CardStatusEntry } from '../vendor/vesk-card-status.service';
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { ParkingPurchaseService } from './parking-purchase.service';
import { PriceDetailsComponent } from './price-details/price-details.component';
import { needsCard } from './purchase';
import { Quote } from './quote';

/** How long the prepaid box rests after each click. */
const settlingTime = 500;

/** The second step of a purchase: how long to park, and how to pay. */
@Component({
  selector: 'app-pay-parking',
  imports: [
    FormCheckboxComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    LoadStateComponent,
    MoneyPipe,
    PriceDetailsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './pay-parking.component.html',
  styleUrl: './pay-parking.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayParkingComponent {
  readonly paymentInfo = input.required<ParkingPaymentInfo>();
  readonly card = input.required<readonly CardStatusEntry[]>();
  readonly profile = input.required<UserProfile>();
  readonly prepaidAmount = input.required<number>();
  readonly messageEvent = output<{ mode: ParkingMode.Overview }>();

  protected readonly dialogs = inject(ParkingDialogsService);
  private readonly payments = inject(VeskPaymentService);
  private readonly checkout = inject(CheckoutService);
  private readonly purchases = inject(ParkingPurchaseService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly window = inject(WINDOW);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();

  /**
   * The signals themselves are passed, not their values, because required inputs can't be read yet
   * while the fields are being set. Quote injects services, so it has to be made here, within the
   * injection context, and before the fields that read it.
   */
  protected readonly quote = new Quote({
    paymentInfo: this.paymentInfo,
    card: this.card,
    profileId: computed(() => this.profile().id),
    prepaidAmount: this.prepaidAmount,
  });
  protected readonly Edition = Edition;
  protected readonly RuleKind = RuleKind;
  protected readonly edition = this.quote.edition;
  protected readonly hasBalance = [Edition.Tessaloup, Edition.Orlac].includes(this.edition);
  protected readonly rulesOfUniversity = environment.PARKING_RULES_URL_QORA;
  protected readonly plateOfTessaloup = plateOfTessaloup;

  protected readonly terms = new FormControl(false, {
    nonNullable: true,
    validators: Validators.requiredTrue,
  });
  /**
   * The text as typed. The quote gets it through validatePromo, so typing alone starts no check.
   */
  protected readonly promoCode = new FormControl('', { nonNullable: true });
  protected readonly isOpen = signal(false);
  protected readonly prepaidTransitioning = signal(false);
  protected readonly paymentIsLoading = signal(false);
  protected readonly isBusy = computed(() => this.paymentIsLoading() || this.prepaidTransitioning());

  protected readonly options = computed(() =>
    (this.quote.sold()?.options ?? []).map((option) => ({ value: option, label: option.viewValue })),
  );
  /**
   * The label follows the same test as needsCard: a balance of 10 that covers 5.998526 leaves
   * prixFinal at 0, so the button speaks of reserving. Before a price is known it speaks of the
   * card.
   */
  protected readonly confirmButton = computed(() => {
    const price = this.quote.shown()?.price;
    if (!price || (price.prixFinal > 0 && !price.isFree)) return 'user-parking.PayWithCreditCard';
    // With everything off, it is said in French to everybody.
    return this.quote.promoPercentage() === 1 ? 'Réserver mon stationnement' : 'user-parking.reserveParking';
  });

  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    // The form with the pressed button is gone, and the page may be scrolled.
    afterNextRender(() => this.heading().nativeElement.focus());
    // Without emitEvent: false, switching a control would fire valueChanges. For the duration,
    // that would reset payOption in the quote, so a click on the prepaid box, which makes the page
    // busy, would undo itself.
    const disableWhile = (control: FormControl, isOff: () => boolean) =>
      effect(() => (isOff() ? control.disable({ emitEvent: false }) : control.enable({ emitEvent: false })));
    disableWhile(this.quote.duration, this.isBusy);
    disableWhile(this.promoCode, this.isBusy);
    // A disabled control doesn't count as invalid in Angular, so without a duration it is the
    // absent purchase, not the terms, that stops payTime.
    disableWhile(this.terms, () => !this.quote.chosen());
  }

  /**
   * Flips the balance choice, then keeps the page busy for 500 ms. Further clicks in that time are
   * dropped, and payTime stops at isBusy too.
   */
  protected handlePrepaidClicked(): void {
    if (this.isBusy()) return;
    this.quote.payOption.update((isUsed) => !isUsed);
    this.prepaidTransitioning.set(true);
    setTimeout(() => this.prepaidTransitioning.set(false), settlingTime);
  }

  protected validatePromo(): void {
    this.quote.promoCode.set(this.promoCode.value.trim());
  }

  protected payTime(): void {
    // The Enter key sends the form without leaving the field.
    this.validatePromo();
    this.terms.markAsTouched();
    this.quote.duration.markAsTouched();
    // Must be read after validatePromo: a new code puts the promotion check in loading, which
    // makes the purchase undefined, so nothing is paid at the price from before the code.
    const purchase = this.quote.purchase();
    if (this.isBusy()) return;
    if (this.terms.invalid || !purchase) {
      // On a phone, the terms are out of sight from the button.
      this.scrollToFirstInvalidControl();
      return;
    }
    if (this.isPaymentRunning()) {
      this.messages.error(this.translate.instant('user-parking.paymentBusy'));
      return;
    }
    // prixTotal is the amount before reductions, so a parking that a promotion or the balance
    // brings down to a prixFinal of 0 still passes. A free one is let through whatever its total.
    const { prixTotal, isFree } = purchase.price;
    if (!isFree && prixTotal <= 0) {
      this.messages.error(this.translate.instant('user-parking.invalidPaymentAmount'));
      return;
    }
    // What the page itself still loads must not compete with the payment. Later this would end the citizen's requests.
    if (this.window.document.readyState !== 'complete') this.window.stop();
    // Set before the dialog opens, so a second press meets isBusy while the citizen is still
    // deciding.
    this.paymentIsLoading.set(true);
    const isByCard = needsCard(purchase);
    // A card payment, or one at Qora, goes on at once; the others ask for confirmation first. A
    // false answer becomes EMPTY: no outcome arrives, and finalize frees the form, as it also does
    // after an error.
    (isByCard || this.edition === Edition.Qora ? of(true) : this.dialogs.confirmBooking())
      .pipe(
        switchMap((isConfirmed) =>
          isConfirmed
            ? this.purchases.pay(purchase, { profile: this.profile(), start: this.quote.sold()?.start })
            : EMPTY,
        ),
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.paymentIsLoading.set(false)),
      )
      .subscribe((outcome) => {
        // Another card may do, or some patience. All else shows on the overview, with what the vendor knows by now.
        const isCardRefused = isByCard && outcome.state === 'refused' && isRefusal(outcome.failure);
        // A refusal keeps the page only when a card was to pay; a refused balance payment goes to
        // the overview.
        const canGoOn = isCardRefused || outcome.state === 'closed' || outcome.state === 'unknown';
        if (!canGoOn) this.reload(outcome.state === 'paid');
      });
  }

  protected reload(isPaid: boolean): void {
    if (isPaid) void this.router.navigateByUrl('/parking');
    this.messageEvent.emit({ mode: ParkingMode.Overview });
  }

  /**
   * The lock counts only when paymentLock$ emits during the subscribe call, since the result is
   * returned right after it. With ||=, an unlocked answer can't hide a payment that the checkout
   * already reports.
   */
  private isPaymentRunning(): boolean {
    let isRunning = this.checkout.isPaying();
    this.payments.paymentLock$.pipe(first()).subscribe((isLocked) => (isRunning ||= isLocked));
    return isRunning;
  }
}
