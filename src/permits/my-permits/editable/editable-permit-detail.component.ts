/*
 * Changes one permit through the signal it shares with its card, so that what succeeds here shows
 * there without a reload. Vehicle changes are written to that signal after the service has
 * answered. A payment goes from the announcement to the choice of a means and then to the payments
 * service, whose ended$ stream reports the order that completes it. One subject string ties this
 * dialog to its own payment, and isBusy keeps vehicle changes and payments from overlapping.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  type WritableSignal,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import type { Vehicle } from '@features/parking';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { catchError, EMPTY, filter, finalize, type Observable, of, switchMap, take, takeUntil } from 'rxjs';
import { OpenOrderComponent } from '../../payment/open-order.component';
import { PaymentOptionsService } from '../../payment/payment-options.service';
import { PermitPaymentService } from '../../payment/permit-payment.service';
import { type PermitEntry, PermitPaymentOption, PermitStatus } from '../../permit-records';
import { amountOf, dialogColour, permitPayment, permitTax } from '../../permit-rules';
import { VeskSelectPermitComponent } from '../../select/vesk-select-permit.component';
import { PermitBasketService } from '../../services/permit-basket.service';
import type { PermitOrder } from '../../services/permit-endpoint';
import { VehiculeService } from '../../services/vehicule.service';
import { PermitStatusComponent } from '../../status/permit-status.component';

export interface PermitDialogData {
  /** The card's own: what changes here shows there. */
  permit: WritableSignal<PermitEntry>;
  /** Whether it is about the next period. */
  renewRequest: boolean;
}

/** One permit to pay, to renew, or to use with other vehicles. */
@Component({
  selector: 'app-editable-permit-detail',
  imports: [
    DialogTitleComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    LoadStateComponent,
    OpenOrderComponent,
    PermitStatusComponent,
    RichTextComponent,
    TranslatePipe,
    VeskSelectPermitComponent,
  ],
  templateUrl: './editable-permit-detail.component.html',
  styleUrl: '../permit-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditablePermitDetailComponent {
  private readonly dialogRef = inject<MatDialogRef<EditablePermitDetailComponent>>(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly basket = inject(PermitBasketService);
  private readonly vehicules = inject(VehiculeService);
  private readonly checkout = inject(PaymentService);
  private readonly options = inject(PaymentOptionsService);
  protected readonly payments = inject(PermitPaymentService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);

  protected readonly maxVehicle = 2;
  protected readonly renewRequest = inject<PermitDialogData>(MAT_DIALOG_DATA).renewRequest;
  protected readonly permit = inject<PermitDialogData>(MAT_DIALOG_DATA).permit;
  /**
   * Read once, as the updates made here spread the old entry and so keep its id.
   */
  private readonly id = this.permit().id;
  /**
   * Keeps the two kinds of payment for one permit apart: id 12 gives 'renewal 12' or 'permit 12'
   * to subjectOf. Running, open and ended payments are all looked up by the result.
   */
  protected readonly subject = this.basket.subjectOf(
    `${this.renewRequest ? 'renewal' : 'permit'} ${this.id}`,
  );
  protected readonly colour = computed(() => dialogColour(this.permit().status));

  /** The dates and the price of the next period; until they are known, those of the permit. */
  protected readonly terms = rxResource({
    // Outside a renewal no request is made: the resource settles on undefined, and the permit
    // itself is shown.
    stream: () => (this.renewRequest ? this.basket.getPermitRenewalInfo(this.id) : of(undefined)),
  });
  /**
   * Replaces only the dates and the price. The price of the next period becomes text like the
   * permit's own, 120 turning into '120 $', so that the same code below can read either.
   */
  protected readonly shown = computed<PermitEntry>(() => {
    const terms = this.terms.hasValue() ? this.terms.value() : undefined;
    if (!terms) return this.permit();
    const { validFrom, validTo, price } = terms;
    return { ...this.permit(), validFrom, validTo, price: `${price} $` };
  });
  protected readonly price = computed(() => amountOf(this.shown().price));
  /**
   * Compares text, not numbers: '120 $' sorts after '0 $' and counts as a price, while '0 $'
   * itself and a missing price do not. A renewal shows its price even when it is free.
   */
  protected readonly hasPrice = computed(() => this.renewRequest || (this.shown().price ?? '') > '0 $');
  protected readonly hasDates = computed(() => this.shown().status !== PermitStatus.Requested);

  private readonly ownVehicles = rxResource({
    stream: () => this.vehicules.getVehicules(this.basket.nuvikID),
  });
  /**
   * Offers only vehicles that the permit does not have yet, matched by id. It follows the permit,
   * so an added vehicle leaves this list and a deleted one returns.
   */
  protected readonly getVehiculesArray = computed(() => {
    const vehicles = this.ownVehicles.hasValue() ? this.ownVehicles.value() : [];
    return vehicles.filter(({ id }) => !this.permit().vehicle.some((other) => other.id === id));
  });
  protected readonly checkVehicleAmount = computed(() => this.permit().vehicle.length >= this.maxVehicle);
  /**
   * The last vehicle cannot be removed, so a permit that has one never loses it here.
   */
  protected readonly canBeDeleted = computed(() => this.permit().vehicle.length > 1);

  /**
   * Covers the requests that this dialog sends itself; isBusy adds the orders that the payments
   * service is running.
   */
  private readonly isWaiting = signal(false);
  protected readonly isBusy = computed(() => this.isWaiting() || this.payments.isRunning(this.subject));
  /** Begun, and not confirmed by the vendor yet. */
  protected readonly isPaymentOpen = computed(() => this.payments.isOpen(this.subject));
  protected readonly canPay = computed(
    () => this.renewRequest || this.permit().status === PermitStatus.AwaitingPayment,
  );
  /** What the last period cost says nothing about the next, which may be free. */
  protected readonly isReadyToPay = computed(() =>
    this.renewRequest ? this.terms.hasValue() && this.price() !== undefined : !!this.price(),
  );

  constructor() {
    // The card also hears of an order that was on its way when the dialog closed.
    const isLeft$ = this.dialogRef.afterClosed().pipe(filter(() => !this.isBusy() && !this.isPaymentOpen()));
    // This subscription can outlive the dialog. Closing ends it only if nothing is running or open
    // at that moment; otherwise it waits for the order, so that finish can still update the card.
    // Tying it to the component's destruction would lose that update. Of the endings, only
    // 'ordered' for this subject counts, and only once.
    this.payments.ended$
      .pipe(
        filter(({ subject, stage }) => subject === this.subject && stage === 'ordered'),
        take(1),
        takeUntil(isLeft$),
      )
      .subscribe(({ isByCard }) => this.finish(isByCard));
  }

  protected closeClick(): void {
    this.dialogRef.close();
  }

  /**
   * A vehicle without an id is ignored, since the request names it by id.
   */
  protected modifyVehiculeList(vehicle: unknown): void {
    const added = vehicle as Vehicle;
    if (this.isBusy() || added.id === undefined) return;
    this.changeVehicles(this.basket.addVehicule(this.id, added.id), (vehicles) => [...vehicles, added]);
  }

  /**
   * Checks canBeDeleted again at the click, so the last vehicle stays whatever the template
   * offers.
   */
  protected delete({ id }: Vehicle): void {
    if (this.isBusy() || id === undefined || !this.canBeDeleted()) return;
    this.changeVehicles(this.basket.deleteVehicule(this.id, id), (vehicles) =>
      vehicles.filter((other) => other.id !== id),
    );
  }

  protected payTime(): void {
    // Undefined and 0 differ here: an unknown price stops the payment, while a renewal at 0 may go
    // on.
    const price = this.price();
    if (this.isBusy() || !this.isReadyToPay() || price === undefined) return;
    // Only the announcement counts as waiting, not the choice that follows. If it fails, wait ends
    // the stream and no choice is offered. Closing the dialog drops a choice still pending, so
    // nothing is ordered after that.
    this.wait(this.announce())
      .pipe(
        switchMap((sousGroup) => this.options.choose({ price, sousGroup, periode: this.permit().periode })),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((option) => {
        // A price of 0 leaves nothing to charge, so it is ordered directly with status 5, whatever
        // means was chosen.
        if (option === PermitPaymentOption.CreditCard && price) this.creditPaytime(price);
        else this.payments.order(this.subject, this.settle(5));
      });
  }

  protected confirmAgain(): void {
    this.payments.confirm(this.subject);
  }

  /** The vendor names the zone of a renewal, by which the payroll may pay it. */
  private announce(): Observable<number | undefined> {
    // A permit that is not being renewed has nothing to announce, and the choice of means then
    // gets an undefined sousGroup.
    return this.renewRequest ? this.basket.addRenewPermitToBasket(this.id) : of(undefined);
  }

  private creditPaytime(price: number): void {
    const dialog = this.checkout.openPaymentDialog(
      this.translate.instant('user-permit.payerPermit') as string,
      price,
    );
    // The payment has one line, the permit's title at the full price, and the tax is worked out
    // from that same price.
    const payment = permitPayment(price, permitTax(price), [{ name: this.permit().title, price }]);
    this.payments.pay({ subject: this.subject, payment, order: this.settle(6) }, dialog);
  }

  /** What the vendor is told: 6 for a card that was charged, 5 for a payment that is to come. */
  private settle(status: 5 | 6): PermitOrder {
    // A renewal is ordered by the permit's id alone, so the status makes a difference only for a
    // permit on the waiting list.
    return this.renewRequest
      ? this.basket.addRenewPermit(this.id)
      : this.basket.checkOutWaitingList(this.id, status);
  }

  /**
   * Paid by card, a permit becomes Active, while a renewed one keeps its status because its
   * current period goes on. Any other means leaves it Requested. The entry is built from what the
   * dialog shows, so a renewal also brings its new dates and price to the card, and the
   * alreadyRenewed mark withdraws the card's offer to renew.
   */
  private finish(isByCard: boolean): void {
    const paid = this.renewRequest ? this.permit().status : PermitStatus.Active;
    this.permit.set({
      ...this.shown(),
      status: isByCard ? paid : PermitStatus.Requested,
      alreadyRenewed: this.renewRequest || this.permit().alreadyRenewed,
    });
    this.dialogRef.close();
  }

  /**
   * The change is applied to the list as it is when the answer comes, not as it was at the click.
   * After a failure the stream ends without a value, so the list stays untouched.
   */
  private changeVehicles(call: Observable<unknown>, change: (vehicles: Vehicle[]) => Vehicle[]): void {
    this.wait(call).subscribe(() =>
      this.permit.update((permit) => ({ ...permit, vehicle: change(permit.vehicle) })),
    );
  }

  /** Keeps the dialog from sending anything else meanwhile; a failure shows as a toast. */
  private wait<Answer>(call: Observable<Answer>): Observable<Answer> {
    // Set when the method is called, not when the result is subscribed to. Callers must therefore
    // subscribe, or the finalize that resets it would never run and the dialog would stay busy.
    this.isWaiting.set(true);
    return call.pipe(
      this.sessions.hold().whileHere(),
      catchError((failure: unknown) => {
        // Ending with EMPTY means that the callers' next handlers do not run, so they need no
        // error handling of their own.
        this.messages.failure(failure);
        return EMPTY;
      }),
      finalize(() => this.isWaiting.set(false)),
    );
  }
}
