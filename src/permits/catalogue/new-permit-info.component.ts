/*
 * Works out what a citizen may see and do about one offer: how many are left, how many lie in the
 * basket, and whether it is on sale now. The organisation, read once from the basket service,
 * decides which rule applies. The rest follows the signals of the offer, the basket and the
 * payments.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { townTime } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { DialogSelectNewPermitComponent } from '../define/dialog-select-new-permit.component';
import { PermitPaymentService } from '../payment/permit-payment.service';
import { type NewPermitOffer, university } from '../permit-records';
import { countInBasket, salesWindow } from '../permit-rules';
import { PermitBasketService } from '../services/permit-basket.service';

/** One permit for sale. Tessaloup tells its price, the others how many are left. */
@Component({
  selector: 'app-new-permit-info',
  imports: [DecimalPipe, RichTextComponent, TranslatePipe],
  templateUrl: './new-permit-info.component.html',
  styleUrl: './new-permit-info.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPermitInfoComponent {
  readonly item = input.required<NewPermitOffer>();
  /** The citizen has dealt with the offer, whatever came of it. */
  readonly addNewPermit = output();

  private readonly dialog = inject(MatDialog);
  private readonly basket = inject(PermitBasketService);
  private readonly payments = inject(PermitPaymentService);
  private readonly isQora = this.basket.organisation === university;

  protected readonly isTessaloup = this.basket.organisation === 'Tessaloup';
  protected readonly counter = computed(() => countInBasket(this.item(), this.basket.basket()));
  /**
   * Places reserved for staff count only for an employee of the university: with 3 available and 2
   * reserved, an employee sees 5 and anyone else 3.
   */
  protected readonly totalQty = computed(() => {
    const { availableQty, QteReservedStaff } = this.item();
    return this.isQora && this.basket.qoraEmployee ? availableQty + QteReservedStaff : availableQty;
  });
  protected readonly isRenewal = computed(() => this.item().Eligible === 1);
  /** Until the vendor has the order that was paid, the basket stays as it is. */
  protected readonly isLocked = computed(() => this.payments.isOpen(this.basket.subject));

  /**
   * A method and not a computed, because the clock is no signal: a computed would keep its first
   * answer after the sale opens or ends. Both ends of the window belong to it.
   */
  protected isOnSale(): boolean {
    if (this.isTessaloup) return this.item().availableQty > 0;
    const { start, end } = salesWindow(this.item());
    return townTime(start) <= Date.now() && Date.now() <= townTime(end);
  }

  /**
   * Emits after the dialog closes, whether or not a line was added, and hands the dialog the offer
   * as it is at the click.
   */
  protected detailsClicked(): void {
    this.dialog
      .open<DialogSelectNewPermitComponent, NewPermitOffer>(DialogSelectNewPermitComponent, {
        panelClass: 'dialog-fills-tablet',
        data: this.item(),
      })
      .afterClosed()
      .subscribe(() => this.addNewPermit.emit());
  }
}
