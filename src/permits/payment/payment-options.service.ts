import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { filter, map, type Observable, of, switchMap, tap } from 'rxjs';
import { type PermitPaymentChoice, PermitPaymentOption } from '../permit-records';
import { PermitBasketService } from '../services/permit-basket.service';
import { DialogConfirmPayementComponent } from './dialog-confirm-payement.component';
import { DialogPrelevementComponent } from './dialog-prelevement.component';
import { PermitDialogConfirmComponent } from './permit-dialog-confirm.component';

/** A permit that is paid on its own, apart from the basket. */
export interface SinglePermit {
  price: number;
  sousGroup?: number | null;
  periode?: string;
}

const panelClass = 'dialog-fills-phone';

/** Asks how the citizen pays, for the basket or for one permit, with all that the way to pay needs. */
@Injectable({ providedIn: 'root' })
export class PaymentOptionsService {
  private readonly dialog = inject(MatDialog);
  private readonly basket = inject(PermitBasketService);

  /** Emits the way to pay once it is settled, and completes without one when the citizen gives up. */
  choose(permit?: SinglePermit): Observable<PermitPaymentOption> {
    return this.dialog
      .open<PermitDialogConfirmComponent, SinglePermit, PermitPaymentChoice | false>(
        PermitDialogConfirmComponent,
        { width: '520px', panelClass, data: permit },
      )
      .beforeClosed()
      .pipe(
        filter((choice) => !!choice),
        tap(({ comment, paymentOption }) => {
          this.basket.PaymentOption = paymentOption;
          this.basket.comment = comment;
        }),
        switchMap(({ paymentOption }) =>
          this.settle(paymentOption, permit).pipe(
            filter(Boolean),
            map(() => paymentOption),
          ),
        ),
      );
  }

  private settle(option: PermitPaymentOption, data?: SinglePermit): Observable<boolean | undefined> {
    const config = { width: '800px', panelClass, data };
    if (option === PermitPaymentOption.Counter)
      return this.dialog.open(DialogConfirmPayementComponent, config).afterClosed();
    if (option === PermitPaymentOption.Payroll)
      return this.dialog.open(DialogPrelevementComponent, config).afterClosed();
    return of(true);
  }
}
