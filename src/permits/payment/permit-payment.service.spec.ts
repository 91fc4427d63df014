import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { VeskPaymentService } from '@features/parking';
import type { PaymentSubmission } from '@models';
import { provideMockStore } from '@ngrx/store/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of, Subject, throwError } from 'rxjs';
import { PermitPaymentService } from './permit-payment.service';

const failure = (status: number) => throwError(() => new HttpErrorResponse({ status }));

describe('PermitPaymentService', () => {
  const messages = { error: vi.fn(), success: vi.fn() };
  const sendPayment = vi.fn();
  const refreshProfile = vi.fn();
  const confirm = vi.fn();
  const confirmation = { url: 'vendor', params: { action: 'paymentAccepted' }, authorization: '77' };
  let ids: number;
  let service: PermitPaymentService;

  /** The citizen pays once; the answer tells whether the vendor confirmed. */
  const pay = (retainCard = false) => {
    const submit = new Subject<PaymentSubmission>();
    const close = vi.fn(() => submit.complete());
    const confirmed = vi.fn();
    const payment = { totalAmount: 75, totalTaxAmount: 9.77, items: [] };
    service
      .pay({ subject: 'basket', payment, confirmation }, {
        submit,
        close,
      } as Partial<PaymentDialogHandle> as PaymentDialogHandle)
      .subscribe(confirmed);
    submit.next({ token: 'card', cardType: 'visa', retainCard });
    expect(close).toHaveBeenCalled();
    return confirmed;
  };
  const sentPayments = () => sendPayment.mock.calls.map(([, , payment]) => payment);

  beforeEach(() => {
    vi.clearAllMocks();
    sessionStorage.clear();
    ids = 0;
    sendPayment.mockReturnValue(of({}));
    confirm.mockReturnValue(of({}));
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provideMockStore({ initialState: { auth: {} } }),
        { provide: HttpClient, useValue: { post: confirm } },
        { provide: MessageService, useValue: messages },
        { provide: ClassicUserSubscriptionService, useValue: { refreshProfile } },
        {
          provide: VeskPaymentService,
          useValue: { sendPayment, generateTransactionId: () => `id ${++ids}` },
        },
      ],
    });
    service = TestBed.inject(PermitPaymentService);
  });

  /** All but what the tab remembers is gone. */
  const reload = () => {
    service = TestBed.runInInjectionContext(() => new PermitPaymentService());
  };

  it('confirms what was charged, and reads a kept card', () => {
    expect(pay(true)).toHaveBeenCalledTimes(1);
    expect(refreshProfile).toHaveBeenCalledTimes(1);
    expect(messages.success).toHaveBeenCalledTimes(1);
    expect(service.isOpen('basket')).toBe(false);
  });

  it('repeats a failed confirmation without another charge, even after a reload', () => {
    confirm.mockReturnValueOnce(failure(503));
    expect(pay()).not.toHaveBeenCalled();
    expect(service.isOpen('basket')).toBe(true);
    expect(messages.error).toHaveBeenCalledWith('user-permit.unconfirmed');

    reload();
    const confirmed = vi.fn();
    service.confirm('basket').subscribe(confirmed);
    expect(confirmed).toHaveBeenCalledTimes(1);
    expect(confirm).toHaveBeenLastCalledWith(
      'vendor',
      { params: confirmation.params },
      { headers: { Authorization: '77' } },
    );
    expect(sendPayment).toHaveBeenCalledTimes(1);
    expect(service.isOpen('basket')).toBe(false);
  });

  it('leaves a refused payment to be made anew', () => {
    sendPayment.mockReturnValueOnce(failure(402));
    expect(pay()).not.toHaveBeenCalled();
    expect(messages.error).toHaveBeenCalledWith('user-parking.paymentFail');
    expect(service.isOpen('basket')).toBe(false);
    expect(pay()).toHaveBeenCalled();
    expect(sentPayments().map(({ transactionId }) => transactionId)).toEqual(['id 1', 'id 2']);
  });

  it.each([0, 504])('settles the same payment after a lost answer (%d), even after a reload', (status) => {
    sendPayment.mockReturnValueOnce(failure(status));
    expect(pay()).not.toHaveBeenCalled();
    expect(messages.error).toHaveBeenCalledWith('user-permit.paymentUnknown');
    expect(confirm).not.toHaveBeenCalled();

    reload();
    expect(service.noticeOf('basket')).toBe('user-permit.paymentUnknown');
    // Signed out meanwhile, the citizen learns nothing new.
    sendPayment.mockReturnValueOnce(failure(401));
    service.confirm('basket');
    expect(service.isOpen('basket')).toBe(true);

    const confirmed = vi.fn();
    service.confirm('basket').subscribe(confirmed);
    expect(confirmed).toHaveBeenCalledTimes(1);
    expect(service.isOpen('basket')).toBe(false);
    const [first, ...others] = sentPayments();
    expect(first).toMatchObject({ reference: 'card', transactionId: 'id 1' });
    expect(others).toEqual([first, first]);
  });

  it('gives the basket back when the payment in question turns out refused', () => {
    sendPayment.mockReturnValueOnce(failure(0)).mockReturnValueOnce(failure(402));
    pay();
    service.confirm('basket');
    expect(service.isOpen('basket')).toBe(false);
    expect(confirm).not.toHaveBeenCalled();
  });
});
