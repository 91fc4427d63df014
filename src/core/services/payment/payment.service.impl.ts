import { HttpClient } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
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
  EMPTY,
  filter,
  type Observable,
  of,
  retry,
  Subject,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { gatewayUrl } from '../gateway';
import { openLazyDialog } from '../lazy-dialog';
import { MessageService } from '../message/message.service';
import { ProfileWrites } from '../user/profile-writes';
import { BasketReservation } from './basket-reservation';
import {
  PAYMENT_DIALOG,
  type PaymentDialog,
  type PaymentDialogData,
  type PaymentDialogHandle,
  PaymentService,
} from './payment.service';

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
  private readonly loadDialog = inject(PAYMENT_DIALOG);
  private readonly reservation = inject(BasketReservation);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /** The one checkout that is open or opening. */
  private current?: Subject<PaymentSubmission>;

  /** Sent once: a second try after a lost answer would save the card twice. */
  createCreditCard(card: NewCreditCard): Observable<CreditCard> {
    return this.profileWrites.track(this.http.post<CreditCard>(gatewayUrl`/payments/credit-card`, card));
  }

  updateCreditCard(changes: CreditCardChanges, id: string): Observable<UpdatedCreditCard> {
    return this.profileWrites.track(
      this.http.patch<UpdatedCreditCard>(gatewayUrl`/payments/credit-card/${id}`, changes).pipe(retry(1)),
    );
  }

  deleteCreditCard(id: string): Observable<unknown> {
    return this.profileWrites.track(this.http.delete(gatewayUrl`/payments/credit-card/${id}`).pipe(retry(1)));
  }

  openPaymentDialog(title: string, total: number): PaymentDialogHandle {
    if (this.current) return closedDialog;
    const submit = new Subject<PaymentSubmission>();
    this.current = submit;
    const afterClosed = new AsyncSubject<void>();
    let dialog: MatDialogRef<PaymentDialog> | undefined;

    const stopPaying = () => {
      submit.complete();
      if (this.current === submit) this.current = undefined;
    };
    const end = () => {
      stopPaying();
      afterClosed.next();
      afterClosed.complete();
    };
    const opening = openLazyDialog<PaymentDialog, unknown, PaymentDialogData>(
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
      error: () => {
        this.messages.error(this.translate.instant('common.errors.default'));
        end();
      },
      complete: () => {
        if (!dialog) end();
      },
    });

    return {
      loading: false,
      submit: submit.asObservable(),
      afterClosed: afterClosed.asObservable(),
      setLoading: (loading) => dialog?.componentInstance.loading.set(loading),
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
    const { isPaying } = this.reservation;
    handle.submit.subscribe(() => isPaying.set(true));
    handle.afterClosed.subscribe(() => isPaying.set(false));

    const end = this.reservation.getDateExp();
    if (end > Date.now()) {
      timer(0, 1000)
        .pipe(
          filter(() => !isPaying() && Math.floor((end - Date.now()) / 1000) <= 1),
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
      setLoading: (loading) => {
        isPaying.set(loading);
        handle.setLoading(loading);
      },
    };
  }
}
