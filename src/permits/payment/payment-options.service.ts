import { DOCUMENT, inject, Injectable, Injector, type Type } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { focusWhenLost } from '@shared/dialogs/focus-when-lost';
import { filter, map, type Observable, of, switchMap, tap } from 'rxjs';
import { type PermitPaymentChoice, PermitPaymentOption, type SinglePermit } from '../permit-records';
import { PermitBasketService } from '../services/permit-basket.service';
import { DialogConfirmPayementComponent } from './dialog-confirm-payement.component';
import { DialogPrelevementComponent } from './dialog-prelevement.component';
import { PermitDialogConfirmComponent } from './permit-dialog-confirm.component';

const panelClass = 'dialog-fills-phone';

/** What some ways to pay ask or tell next. */
const nextDialogs: Partial<Record<PermitPaymentOption, Type<unknown>>> = {
  [PermitPaymentOption.Counter]: DialogConfirmPayementComponent,
  [PermitPaymentOption.Payroll]: DialogPrelevementComponent,
};

/** Asks how the citizen pays, for the basket or for one permit, with all that the way to pay needs. */
@Injectable({ providedIn: 'root' })
export class PaymentOptionsService {
  private readonly dialog = inject(MatDialog);
  private readonly basket = inject(PermitBasketService);
  private readonly injector = inject(Injector);
  private readonly page = inject(DOCUMENT);

  /** Emits the way to pay once it is settled, and completes without one when the citizen gives up. */
  choose(permit?: SinglePermit): Observable<PermitPaymentOption> {
    const opener = this.page.activeElement;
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
          if (!permit) this.basket.comment = comment;
        }),
        switchMap(({ paymentOption }) =>
          this.settle(paymentOption, opener, permit).pipe(
            filter(Boolean),
            map(() => paymentOption),
          ),
        ),
      );
  }

  private settle(
    option: PermitPaymentOption,
    opener: Element | null,
    data?: SinglePermit,
  ): Observable<boolean | undefined> {
    const next = nextDialogs[option];
    if (!next) return of(true);
    const dialog = this.dialog.open<unknown, unknown, boolean>(next, { width: '800px', panelClass, data });
    // It opened from a dialog that is gone by then.
    focusWhenLost(dialog, this.injector, () => (opener instanceof HTMLElement ? opener : undefined));
    return dialog.afterClosed();
  }
}
