import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import { patience } from '@core/services/payment/paid-memory';
import { type PaymentDialogHandle, PaymentService } from '@core/services/payment/payment.service';
import { UserReceiptsService } from '@core/services/user-receipts/user-receipts.service';
import { VeskPaymentService } from '@features/parking';
import type { PaymentSubmission } from '@models';
import { provideMockStore } from '@ngrx/store/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, NEVER, type Observable, of, Subject, throwError } from 'rxjs';
import type { PermitOrder, VendorAction } from '../services/permit-endpoint';
import { PermitPaymentService } from './permit-payment.service';

const failure = (status: number) => throwError(() => new HttpErrorResponse({ status }));
const permit = (id: number) => ({ id, name: 'A', fStatut: 'Actif' });
const payment = (created_at: string, total = 75) => ({
  transactionType: 'PARKING_PERMIT',
  transactionSuccess: true,
  total,
  created_at,
});

describe('PermitPaymentService', () => {
  const messages = { error: vi.fn(), success: vi.fn(), failure: vi.fn() };
  const sendPayment = vi.fn<() => Observable<unknown>>();
  const refreshProfile = vi.fn();
  const confirm = vi.fn<() => Observable<unknown>>();
  const order = {
    url: 'vendor',
    params: { action: 'paymentAccepted' },
    authorization: '77',
    lines: [{ name: 'A' }],
    permits: { url: 'vendor', params: { action: 'getPermits' } },
  };
  let permits: object[];
  let payments: object[];
  let readPayments: () => Observable<unknown>;
  let service: PermitPaymentService;

  /** What the platform does with a request, and what comes back of it. */
  const charging = (answer$: Observable<unknown> = of({})) =>
    defer(() => {
      payments = [payment('today'), ...payments];
      return answer$;
    });
  const ordering = (answer$: Observable<unknown> = of({})) =>
    defer(() => {
      permits = [...permits, permit(2)];
      return answer$;
    });

  /** The citizen pays once; the answer tells whether the vendor has the order. */
  const pay = (retainCard = false, sent: PermitOrder = order, subject = 'basket') => {
    const submit = new Subject<PaymentSubmission>();
    const close = vi.fn(() => submit.complete());
    const confirmed = vi.fn();
    service
      .pay({ subject, payment: { totalAmount: 75, totalTaxAmount: 9.77, items: [] }, order: sent }, {
        submit,
        close,
      } as Partial<PaymentDialogHandle> as PaymentDialogHandle)
      .subscribe(confirmed);
    submit.next({ token: 'card', cardType: 'visa', retainCard });
    return confirmed;
  };
  const goOn = (subject = 'basket') => {
    const confirmed = vi.fn();
    service.confirm(subject).subscribe(confirmed);
    return confirmed;
  };
  /** All but what the browser keeps is gone. */
  const reload = () => {
    service = TestBed.runInInjectionContext(() => new PermitPaymentService());
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    localStorage.clear();
    permits = [permit(1)];
    // An earlier payment of the same amount, and what does not pay for a permit.
    payments = [payment('long ago'), { ...payment('today'), transactionType: 'PARKING' }];
    readPayments = () => of({ docs: payments, hasNextPage: false });
    sendPayment.mockReturnValue(charging());
    confirm.mockReturnValue(ordering());
    const post = (_url: string, { params }: VendorAction) =>
      params['action'] === 'getPermits' ? defer(() => of({ ...permits })) : confirm();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provideMockStore({ initialState: { auth: {} } }),
        { provide: HttpClient, useValue: { post } },
        { provide: MessageService, useValue: messages },
        { provide: ClassicUserSubscriptionService, useValue: { refreshProfile } },
        { provide: UserReceiptsService, useValue: { getUserReceipts: () => defer(() => readPayments()) } },
        { provide: VeskPaymentService, useValue: { sendPayment } },
        { provide: PaymentService, useValue: {} },
      ],
    });
    service = TestBed.inject(PermitPaymentService);
  });
  afterEach(() => vi.useRealTimers());

  it('orders what was charged, and reads a kept card', () => {
    expect(pay(true)).toHaveBeenCalledTimes(1);
    expect(refreshProfile).toHaveBeenCalledTimes(1);
    expect(messages.success).toHaveBeenCalledTimes(1);
    expect(service.isOpen('basket')).toBe(false);
  });

  it.each([
    ['a declined card', () => failure(402), 'user-parking.paymentFail', false],
    ['a refusal', () => failure(409), 'user-parking.paymentFail', false],
    [
      'another payment on its way',
      () => throwError(() => new Error('busy')),
      'user-parking.paymentFail',
      false,
    ],
    ['a refused repetition of a charge', () => charging(failure(409)), undefined, false],
    ['a lost answer to a charge', () => charging(failure(0)), undefined, false],
    ['a lost request', () => failure(0), 'user-permit.paymentUnknown', true],
    ['a gateway that failed, maybe halfway', () => failure(500), 'user-permit.paymentUnknown', true],
    ['a gateway that may be at work', () => failure(504), 'user-permit.paymentUnknown', true],
    ['no answer in time', () => NEVER, 'user-permit.paymentUnknown', true],
  ])('tells how %s ends', (_case, answer, text, isOpen) => {
    sendPayment.mockReturnValue(answer());
    const confirmed = pay();
    vi.advanceTimersByTime(patience);
    expect(confirmed).toHaveBeenCalledTimes(text ? 0 : 1);
    expect(confirm).toHaveBeenCalledTimes(text ? 0 : 1);
    expect(messages.error.mock.calls).toEqual(text ? [[text]] : []);
    expect(service.isOpen('basket')).toBe(isOpen);
  });

  it('sends nothing when it cannot see what there was before', () => {
    readPayments = () => failure(500);
    pay();
    expect(sendPayment).not.toHaveBeenCalled();
    expect(service.isOpen('basket')).toBe(false);
    expect(messages.failure).toHaveBeenCalledWith(expect.anything(), 'user-permit.notOrdered');
  });

  it('finds a charge that shows late, even after a reload, and never makes another', () => {
    sendPayment.mockReturnValue(failure(0));
    pay();
    reload();
    expect(localStorage.getItem('PERMIT_ORDER basket')).not.toContain('card');
    expect(service.noticeOf('basket')).toBe('user-permit.paymentUnknown');
    expect(goOn()).not.toHaveBeenCalled();

    // Signed out or offline, the citizen learns nothing new, however long it takes.
    const reading = readPayments;
    readPayments = () => failure(401);
    vi.advanceTimersByTime(patience);
    goOn();
    expect(service.isOpen('basket')).toBe(true);

    readPayments = reading;
    payments = [payment('today'), ...payments];
    expect(goOn()).toHaveBeenCalledTimes(1);
    expect(sendPayment).toHaveBeenCalledTimes(1);
    expect(confirm).toHaveBeenCalledTimes(1);
  });

  it('charges nothing for what another tab has ordered, also when the vendor shows that late', () => {
    const renewal = { ...order, authorization: undefined, params: { action: 'addRenewPermit', permitID: 1 } };
    confirm.mockReturnValue(of({}));
    for (const sent of [order, renewal]) {
      vi.clearAllMocks();
      expect(pay(false, sent)).toHaveBeenCalled();
      reload();
      expect(pay(false, sent)).not.toHaveBeenCalled();
      expect(messages.error.mock.calls).toEqual([['user-permit.alreadyOrdered']]);
      expect(sendPayment).toHaveBeenCalledTimes(1);
    }
    // By next year the vendor tells whether the permit can be renewed.
    vi.advanceTimersByTime(patience);
    expect(pay(false, renewal)).toHaveBeenCalled();
    // Another basket is another order.
    expect(pay(false, { ...order, authorization: '78' })).toHaveBeenCalled();
  });

  it('orders a second permit of the same name, though the first one shows only then', () => {
    confirm.mockReturnValue(of({}));
    pay();
    sendPayment.mockReturnValue(
      defer(() => {
        permits = [...permits, permit(2)];
        return of({});
      }),
    );
    pay(false, { ...order, authorization: '78' });
    expect(confirm).toHaveBeenCalledTimes(2);
  });

  it('takes a refused charge for no earlier one of the same amount, which shows only then', () => {
    sendPayment.mockReturnValue(of({}));
    pay();
    sendPayment.mockReturnValue(charging(failure(409)));
    pay(false, { ...order, authorization: '78' });
    expect(messages.error.mock.calls).toEqual([['user-parking.paymentFail']]);
    expect(confirm).toHaveBeenCalledTimes(1);
  });

  describe('with two payments of one amount', () => {
    const charge = (name: string) => (payments = [payment(name), ...payments]);
    const payFor = (subject: string, answer$: Observable<unknown>, sent: PermitOrder = order) => {
      sendPayment.mockReturnValue(answer$);
      return pay(false, sent, subject);
    };

    it.each([
      ['is lost', () => failure(0)],
      ['hangs', () => NEVER],
    ])('orders nothing on the receipt of the second when the first %s', (_case, answer) => {
      payFor('renewal', answer());
      payFor('basket', charging());
      vi.advanceTimersByTime(2 * patience);
      goOn('renewal');
      expect(confirm).toHaveBeenCalledTimes(1);
      expect(messages.error).toHaveBeenLastCalledWith('user-permit.paymentMissing');
    });

    it('gives a receipt that shows late to one of them', () => {
      payFor('renewal', failure(0));
      payFor('basket', failure(0));
      charge('basket');
      expect(goOn('basket')).toHaveBeenCalled();
      expect(goOn('renewal')).not.toHaveBeenCalled();
    });

    it.each([
      ['renewal', 'basket'],
      ['basket', 'renewal'],
    ])('finds both when both were charged: the %s, then the %s', (...subjects) => {
      for (const subject of ['renewal', 'basket']) {
        payFor(subject, failure(0));
        charge(subject);
      }
      for (const subject of subjects) expect(goOn(subject), subject).toHaveBeenCalled();
    });

    it('leaves its receipt to that of another citizen', () => {
      payFor('renewal', failure(0), { ...order, permits: { ...order.permits, url: 'of another' } });
      payFor('basket', of({}));
      charge('renewal');
      expect(goOn('renewal')).toHaveBeenCalled();
    });
  });

  it('hears from another tab when it gives up on an order, and when the vendor has it', () => {
    const ended = vi.fn();
    service.ended$.subscribe(ended);
    const key = 'PERMIT_ORDER basket';
    const elsewhere = (change: () => unknown) => {
      const here = service;
      reload();
      change();
      service = here;
      window.dispatchEvent(new StorageEvent('storage', { key, newValue: localStorage.getItem(key) }));
    };
    sendPayment.mockReturnValue(failure(0));
    elsewhere(pay);
    expect(service.stageOf('basket')).toBe('paying');
    vi.advanceTimersByTime(patience);
    elsewhere(goOn);
    expect(service.isOpen('basket')).toBe(false);
    expect(ended).not.toHaveBeenCalled();

    sendPayment.mockReturnValue(charging());
    elsewhere(pay);
    expect(ended.mock.calls).toMatchObject([
      [{ subject: 'basket', stage: 'ordered', authorization: '77', isElsewhere: true }],
    ]);
  });

  it('gives the basket back when no charge has come of it in time', () => {
    sendPayment.mockReturnValue(failure(0));
    pay();
    vi.advanceTimersByTime(patience - 1);
    goOn();
    expect(service.isOpen('basket')).toBe(true);
    vi.advanceTimersByTime(1);
    goOn();
    expect(service.isOpen('basket')).toBe(false);
    expect(messages.error).toHaveBeenLastCalledWith('user-permit.paymentMissing');
    expect(confirm).not.toHaveBeenCalled();
  });

  it('does not give it back right after a long wait: the gateway may show the charge later', () => {
    sendPayment.mockReturnValue(NEVER);
    pay();
    vi.advanceTimersByTime(patience);
    goOn();
    expect(service.isOpen('basket')).toBe(true);
    vi.advanceTimersByTime(patience);
    goOn();
    expect(service.isOpen('basket')).toBe(false);
  });

  it('sends the citizen to the town when the vendor keeps refusing what was paid', () => {
    confirm.mockReturnValue(failure(500));
    pay();
    expect(messages.error).toHaveBeenLastCalledWith('user-permit.unconfirmed');
    goOn();
    expect(messages.error).toHaveBeenLastCalledWith('user-permit.contactTown');
    confirm.mockReturnValue(ordering(failure(0)));
    goOn();
    // The vendor had it after all, and is not told again.
    expect(goOn()).toHaveBeenCalledTimes(1);
    expect(confirm).toHaveBeenCalledTimes(3);
    expect(sendPayment).toHaveBeenCalledTimes(1);
  });

  it.each([
    ['an answer', () => ordering(), undefined, undefined],
    ['a lost answer', () => ordering(failure(0)), undefined, undefined],
    ['a refusal', () => failure(400), 'user-permit.notOrdered', undefined],
    ['a lost request', () => failure(0), 'user-permit.orderUnknown', 'user-permit.orderMissing'],
  ])('tells how an order without a card ends with %s', (_case, answer, text, later) => {
    confirm.mockReturnValue(answer());
    const ordered = vi.fn();
    service.order('basket', order).subscribe(ordered);
    expect(ordered).toHaveBeenCalledTimes(text ? 0 : 1);
    const told = () => [
      ...messages.error.mock.calls.flat(),
      ...messages.failure.mock.calls.map(([, key]) => key),
    ];
    expect(told()).toEqual(text ? [text] : []);
    expect(service.isOpen('basket')).toBe(later !== undefined);

    vi.advanceTimersByTime(patience);
    goOn();
    expect(told()).toEqual([text, later].filter(Boolean));
    expect(confirm).toHaveBeenCalledTimes(1);
    expect(service.isOpen('basket')).toBe(false);
  });
});
