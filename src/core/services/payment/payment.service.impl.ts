import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { CreditCard, CreditCardChanges, NewCreditCard, UpdatedCreditCard } from '@models';
import { type Observable, retry } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { type PaymentDialogHandle, PaymentService } from './payment.service';

@Injectable()
export class PaymentServiceImpl extends PaymentService {
  private readonly http = inject(HttpClient);

  /** Sent once: a second try after a lost answer would save the card twice. */
  createCreditCard(card: NewCreditCard): Observable<CreditCard> {
    return this.http.post<CreditCard>(gatewayUrl`/payments/credit-card`, card);
  }

  updateCreditCard(changes: CreditCardChanges, id: string): Observable<UpdatedCreditCard> {
    return this.http
      .patch<UpdatedCreditCard>(gatewayUrl`/payments/credit-card/${id}`, changes)
      .pipe(retry(1));
  }

  deleteCreditCard(id: string): Observable<unknown> {
    return this.http.delete(gatewayUrl`/payments/credit-card/${id}`).pipe(retry(1));
  }

  openPaymentDialog(): PaymentDialogHandle {
    throw new Error('not yet');
  }

  openPaymentCounterDialog(): PaymentDialogHandle {
    throw new Error('not yet');
  }
}
