import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { environment } from '@environments';
import type { PaymentMethodType, TransactionType } from '@models';
import { BehaviorSubject, finalize, type Observable, throwError } from 'rxjs';
import { buildPayment, type ParkingPayment, type ParkingPaymentRequest } from './payment-request';

interface ParkingRelease {
  parking: string;
  zone: string;
  licensePlate?: string;
}

/** Payments for parking and permits at the gateway, one at a time whichever screen asks. */
@Injectable({ providedIn: 'root' })
export class VeskPaymentService {
  private readonly http = inject(HttpClient);
  private readonly lock = new BehaviorSubject(false);

  /** True while a payment is on its way. */
  readonly paymentLock$ = this.lock.asObservable();

  /** Holds the lock from the call on, until the request ends or its subscriber leaves. */
  sendPayment(
    transactionType: TransactionType,
    paymentMethodType: PaymentMethodType,
    payment: ParkingPayment,
  ): Observable<unknown> {
    if (this.lock.value) return throwError(() => new Error('Payment already in progress'));
    this.lockPayment();
    const request: ParkingPaymentRequest = {
      ...buildPayment(transactionType, paymentMethodType, payment),
      transactionId: payment.transactionId || this.generateTransactionId(),
    };
    return this.http
      .post(environment.PARKING_PAYMENT_URL, request)
      .pipe(finalize(() => this.unlockPayment()));
  }

  releaseParking(release: ParkingRelease): Observable<unknown> {
    return this.http.post(environment.PARKING_RELEASE_URL, release);
  }

  generateTransactionId(): string {
    return `${Date.now()}-${Math.random().toString(36).substring(2, 15)}`;
  }

  private lockPayment(): void {
    this.lock.next(true);
  }

  private unlockPayment(): void {
    this.lock.next(false);
  }
}
