import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { VeskPaymentService } from '@features/parking';
import type { PaymentSubmission } from '@models';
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
  const sentIds = () => sendPayment.mock.calls.map(([, , { transactionId }]) => transactionId);

  beforeEach(() => {
    vi.clearAllMocks();
    sessionStorage.clear();
    ids = 0;
    sendPayment.mockReturnValue(of({}));
    confirm.mockReturnValue(of({}));
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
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
    expect(service.isCharged('basket')).toBe(false);
  });

  it('repeats a failed confirmation without another charge, even after a reload', () => {
    confirm.mockReturnValueOnce(failure(503));
    expect(pay()).not.toHaveBeenCalled();
    expect(service.isCharged('basket')).toBe(true);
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
    expect(service.isCharged('basket')).toBe(false);
  });

  it.each([
    ['refused', 402, 'user-parking.paymentFail', ['id 1', 'id 2']],
    ['lost', 0, 'user-permit.paymentUnknown', ['id 1', 'id 1']],
    ['broken', 504, 'user-permit.paymentUnknown', ['id 1', 'id 1']],
  ])('tells a %s payment from others, and sends it again accordingly', (_case, status, text, expected) => {
    sendPayment.mockReturnValueOnce(failure(status));
    expect(pay()).not.toHaveBeenCalled();
    expect(messages.error).toHaveBeenCalledWith(text);
    expect(confirm).not.toHaveBeenCalled();
    reload();
    expect(pay()).toHaveBeenCalled();
    expect(sentIds()).toEqual(expected);
  });
});
