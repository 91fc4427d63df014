/*
 * Sends the requests for saved cards and runs the checkout dialog, of which it allows one at a
 * time. openPaymentDialog returns its handle at once and loads the dialog afterwards, so the
 * handle has to work before, during and after the dialog's life. The submission travels from the
 * dialog through a subject to the caller, who reports back with setLoading and close.
 * openPaymentCounterDialog wraps the same handle and adds the time limit of the basket's
 * reservation.
 */
import { HttpClient, type HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { gatewayUrl, withContent } from '@core/services/gateway';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { MessageService } from '@core/services/message/message.service';
import { BasketReservation } from '@core/services/payment/basket-reservation';
import { type PaymentDialogHandle, PaymentService } from '@core/services/payment/payment.service';
import { ProfileWrites } from '@core/services/user/profile-writes';
import type {
  CreditCard,
  CreditCardChanges,
  NewCreditCard,
  PaymentSubmission,
  UpdatedCreditCard,
} from '@models';
import { TranslateService } from '@ngx-translate/core';
import {
  AsyncSubject,
  catchError,
  EMPTY,
  filter,
  type Observable,
  of,
  retry,
  Subject,
  take,
  takeUntil,
  throwError,
  timer,
} from 'rxjs';
import type { PaymentDialogComponent, PaymentDialogData } from './payment-dialog.component';

/** What a second click gets: nobody can pay through it. */
const closedDialog: PaymentDialogHandle = {
  loading: false,
  submit: EMPTY,
  afterClosed: of(undefined),
  setLoading: () => undefined,
  close: () => undefined,
};

@Injectable()
export class PaymentServiceImpl extends PaymentService {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly profileWrites = inject(ProfileWrites);
  private readonly reservation = inject(BasketReservation);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /**
   * A dynamic import, so the dialog's code is fetched at the first opening; the import at the top
   * brings in types alone.
   */
  private loadDialog = () => import('./payment-dialog.component').then((m) => m.PaymentDialogComponent);

  /** The one checkout that is open or opening. */
  private current?: Subject<PaymentSubmission>;

  /** Sent once: a second try after a lost answer would save the card twice. */
  createCreditCard(card: NewCreditCard): Observable<CreditCard> {
    return this.profileWrites.track(
      this.http.post<CreditCard>(gatewayUrl`/payments/credit-card`, card, withContent()),
    );
  }

  /**
   * May be sent twice, unlike the creation: the same changes applied again leave the card as it
   * is.
   */
  updateCreditCard(changes: CreditCardChanges, id: string): Observable<UpdatedCreditCard> {
    return this.profileWrites.track(
      this.http.patch<UpdatedCreditCard>(gatewayUrl`/payments/credit-card/${id}`, changes).pipe(retry(1)),
    );
  }

  /**
   * catchError stands behind retry and sees only the last failure. If the first try deleted the
   * card but its answer was lost, the second gets a 404, which counts as success.
   */
  deleteCreditCard(id: string): Observable<unknown> {
    return this.profileWrites.track(
      this.http.delete(gatewayUrl`/payments/credit-card/${id}`).pipe(
        retry(1),
        // The answer to an earlier try got lost, or another device was faster.
        catchError((failure: HttpErrorResponse) =>
          failure.status === 404 ? of(undefined) : throwError(() => failure),
        ),
      ),
    );
  }

  openPaymentDialog(title: string, total: number): PaymentDialogHandle {
    if (this.current) return closedDialog;
    const submit = new Subject<PaymentSubmission>();
    // Set before the load starts, so a second click in the meantime is refused.
    this.current = submit;
    // Hands its value to late subscribers as well, and ignores a second end once it has completed.
    const afterClosed = new AsyncSubject<void>();
    let dialog: MatDialogRef<PaymentDialogComponent> | undefined;

    const stopPaying = () => {
      submit.complete();
      // The next checkout may open while this one fades out. When end then calls this again,
      // current belongs to the newer one and must stay.
      if (this.current === submit) this.current = undefined;
    };
    const end = () => {
      stopPaying();
      afterClosed.next();
      afterClosed.complete();
    };
    const opening = openLazyDialog<PaymentDialogComponent, unknown, PaymentDialogData>(
      this.injector,
      this.loadDialog,
      {
        panelClass: ['payment-panel', 'dialog-fills-phone'],
        autoFocus: false,
        disableClose: true,
        data: { title, total },
      },
    ).subscribe({
      next: (opened) => {
        dialog = opened;
        opened.componentInstance.submit.subscribe((submission) => submit.next(submission));
        // The buttons still work while the dialog fades out.
        opened.beforeClosed().subscribe(stopPaying);
        opened.afterClosed().subscribe(end);
      },
      error: end,
      // The opening can finish without a dialog. With one, this does nothing, because end waits
      // for afterClosed.
      complete: () => {
        if (!dialog) end();
      },
    });

    return {
      loading: false,
      submit: submit.asObservable(),
      afterClosed: afterClosed.asObservable(),
      // Has no effect while the dialog is still loading.
      setLoading: (loading) => dialog?.componentInstance.loading.set(loading),
      // With a dialog, end follows from its afterClosed. Without one, unsubscribing silences the
      // handlers above, so end has to be called here.
      close: () => {
        if (dialog) return dialog.close();
        opening.unsubscribe();
        end();
      },
    };
  }

  openPaymentCounterDialog(title: string, total: number): PaymentDialogHandle {
    if (this.current) return closedDialog;
    const handle = this.openPaymentDialog(title, total);
    // Set by a submission and put back by setLoading(false); the time limit rests while it is
    // true.
    let isPaying = false;
    handle.submit.subscribe(() => (isPaying = true));

    // Read once at the opening. An end that is 0 or already past means no time limit.
    const end = this.reservation.getDateExp();
    if (end > Date.now()) {
      // Compares with the clock at each tick, so throttled or sleeping timers cannot stretch the
      // limit. With 2.4 s left the floor is 2 and the dialog stays; with 1.4 s it is 1 and the
      // dialog closes.
      timer(0, 1000)
        .pipe(
          filter(() => !isPaying && Math.floor((end - Date.now()) / 1000) <= 1),
          take(1),
          takeUntil(handle.afterClosed),
        )
        .subscribe(() => {
          handle.close();
          this.messages.error(this.translate.instant('user-permit.paymentFail'));
        });
    }
    return {
      ...handle,
      // Replaces the inner setLoading so that the time limit learns of a failed payment, then
      // passes the value on to the dialog.
      setLoading: (loading) => {
        isPaying = loading;
        handle.setLoading(loading);
      },
    };
  }
}
