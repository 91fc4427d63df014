import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { environment } from '@environments';
import type { PaymentMethodType, TransactionType } from '@models';
import {
  BehaviorSubject,
  combineLatest,
  distinctUntilChanged,
  finalize,
  map,
  type Observable,
  throwError,
} from 'rxjs';
import { buildPayment, type ParkingPayment, type ParkingPaymentRequest } from './payment-request';

interface ParkingRelease {
  parking: string;
  zone: string;
  licensePlate?: string;
}

/** Payments for parking and permits at the gateway. A citizen makes one at a time, whichever screen asks. */
@Injectable({ providedIn: 'root' })
export class VeskPaymentService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  /** Sessions with a payment on its way. */
  private readonly locked = new BehaviorSubject<readonly string[]>([]);

  /** True while a payment of the citizen is on its way. */
  readonly paymentLock$ = combineLatest([this.locked, this.sessions.changes$]).pipe(
    map(([locked]) => locked.includes(this.sessions.current().key)),
    distinctUntilChanged(),
  );

  sendPayment(
    transactionType: TransactionType,
    paymentMethodType: PaymentMethodType,
    payment: ParkingPayment,
  ): Observable<unknown> {
    const request: ParkingPaymentRequest = {
      ...buildPayment(transactionType, paymentMethodType, payment),
      transactionId: payment.transactionId || this.generateTransactionId(),
    };
    return this.sendAlone(this.http.post(environment.PARKING_PAYMENT_URL, request));
  }

  /** Holds the citizen's lock from the call on, until the payment ends or its subscriber leaves. */
  sendAlone<Answer>(payment: Observable<Answer>): Observable<Answer> {
    const { key } = this.sessions.hold();
    if (this.locked.value.includes(key)) return throwError(() => new Error('Payment already in progress'));
    this.lockPayment(key);
    return payment.pipe(finalize(() => this.unlockPayment(key)));
  }

  releaseParking(release: ParkingRelease): Observable<unknown> {
    return this.http.post(environment.PARKING_RELEASE_URL, release);
  }

  generateTransactionId(): string {
    return `${Date.now()}-${Math.random().toString(36).substring(2, 15)}`;
  }

  private lockPayment(session: string): void {
    this.locked.next([...this.locked.value, session]);
  }

  private unlockPayment(session: string): void {
    this.locked.next(this.locked.value.filter((other) => other !== session));
  }
}
