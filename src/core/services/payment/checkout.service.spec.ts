import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { reducers } from '@core/store/app.state';
import { setAuthInfo } from '@core/store/auth/auth.actions';
import type { AuthInfo, PaymentSubmission } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { NEVER, type Observable, of, Subject, throwError, TimeoutError } from 'rxjs';
import { MessageService } from '../message/message.service';
import { CheckoutService, type PaymentOutcome, type Purchase } from './checkout.service';
import { patience } from './paid-memory';
import { PaymentService } from './payment.service';

const answered = (status: number) => new HttpErrorResponse({ status });

describe('CheckoutService', () => {
  let answer: Subject<unknown>;
  let submit: Subject<PaymentSubmission>;
  const close = vi.fn();
  const success = vi.fn();
  const charge = vi.fn(() => answer);
  let wasPaid: (content: string[]) => Observable<boolean>;

  const signIn = (sub: string, org = 'LORIMONT') =>
    TestBed.inject(Store).dispatch(
      setAuthInfo({ authInfo: { sub, org, iat: 1, accessToken: 'token' } as AuthInfo }),
    );
  /** What is paid without a card, and the outcomes heard so far. */
  const pay = (content: string[], changes: Partial<Purchase<string[]>> = {}) => {
    const heard: PaymentOutcome<string[]>[] = [];
    TestBed.inject(CheckoutService)
      .pay({ cart: 'plans', content, charge, wasPaid: (asked) => wasPaid(asked), ...changes })
      .subscribe((outcome) => heard.push(outcome));
    return heard;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    vi.clearAllMocks();
    answer = new Subject();
    submit = new Subject();
    wasPaid = () => of(false);
    TestBed.configureTestingModule({
      providers: [
        provideStore(reducers),
        { provide: MessageService, useValue: { success } },
        {
          provide: PaymentService,
          useValue: { openPaymentDialog: () => ({ submit, close }) } satisfies Partial<
            Record<keyof PaymentService, unknown>
          >,
        },
      ],
    });
    signIn('anna');
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    ['a declined card', answered(402), of(true), 'refused'],
    ['a refusal', answered(409), of(false), 'refused'],
    ['a refused repetition of a charge', answered(409), of(true), 'paid'],
    ['a fault before the charge', answered(500), of(false), 'refused'],
    ['a fault after the charge', answered(500), of(true), 'paid'],
    ['a lost answer', answered(0), of(false), 'unknown'],
    ['a lost answer to a charge', answered(0), of(true), 'paid'],
    ['a gateway still at work', answered(504), of(false), 'unknown'],
    ['no answer in time', new TimeoutError(), of(false), 'unknown'],
    ['a lost network', answered(0), throwError(() => answered(0)), 'unknown'],
  ])('tells how %s ends', (_case, failure, found, state) => {
    wasPaid = () => found;
    const heard = pay(['pool']);
    answer.error(failure);
    expect(heard).toMatchObject([{ state }]);
    expect(TestBed.inject(CheckoutService).isPaying()).toBe(false);
  });

  it('settles a payment in doubt before the next one of the same cart', () => {
    pay(['pool']);
    answer.error(answered(0));

    // Still no network: nothing new may be charged.
    wasPaid = () => throwError(() => answered(0));
    expect(pay(['pool', 'tennis'])).toEqual([{ state: 'unknown' }]);
    expect(charge).toHaveBeenCalledTimes(1);

    const asked: string[][] = [];
    wasPaid = (content) => {
      asked.push(content);
      return of(true);
    };
    expect(pay(['pool', 'tennis'])).toEqual([{ state: 'paid', content: ['pool'], isEarlier: true }]);
    expect(asked).toEqual([['pool']]);
    expect(charge).toHaveBeenCalledTimes(1);

    answer = new Subject();
    pay(['tennis']);
    expect(charge).toHaveBeenCalledTimes(2);
  });

  it('opens no new payment while the gateway may still be at work on one that it does not show yet', () => {
    pay(['pool']);
    answer.error(answered(0));
    vi.advanceTimersByTime(patience - 1);
    expect(pay(['pool'])).toEqual([{ state: 'unknown' }]);
    expect(charge).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(1);
    answer = new Subject();
    pay(['pool']);
    expect(charge).toHaveBeenCalledTimes(2);
    // Nor right after it has given up waiting.
    vi.advanceTimersByTime(patience);
    expect(pay(['pool'])).toEqual([{ state: 'unknown' }]);
    expect(charge).toHaveBeenCalledTimes(2);
  });

  it('does not wait for ever for a look at the histories', () => {
    wasPaid = () => NEVER;
    const heard = pay(['pool']);
    answer.error(answered(409));
    vi.advanceTimersByTime(patience);
    expect(heard).toEqual([{ state: 'unknown' }]);
    expect(TestBed.inject(CheckoutService).isPaying()).toBe(false);
  });

  it('lets a citizen try again at once after a refusal, or when nothing was sent', () => {
    const failure = answered(500);
    expect(pay(['pool'], { check: () => throwError(() => failure) })).toEqual([
      { state: 'refused', failure },
    ]);
    expect(charge).not.toHaveBeenCalled();
    // The last one stopped it before it was sent.
    for (const obstacle of [failure, new Error('Busy')]) {
      pay(['pool']);
      answer.error(obstacle);
      answer = new Subject();
    }
    pay(['pool']);
    expect(charge).toHaveBeenCalledTimes(3);
  });

  it('looks once more before it charges: a slow gateway may have ended the earlier payment by then', () => {
    pay(['pool']);
    answer.error(answered(0));
    vi.advanceTimersByTime(patience);
    const heard = pay(['pool'], { dialog: { title: 'Plans', total: 10 } });
    wasPaid = () => of(true);
    submit.next({ token: 'card', retainCard: false } as PaymentSubmission);
    expect(heard).toMatchObject([{ state: 'paid', isEarlier: true }]);
    expect(charge).toHaveBeenCalledTimes(1);
  });

  it('charges the card once, also when the dialog is gone before the answer', () => {
    const dialog = { title: 'Plans', total: 10 };
    const heard = pay(['pool'], { dialog });
    submit.next({ token: 'card', retainCard: false } as PaymentSubmission);
    submit.next({ token: 'card', retainCard: false } as PaymentSubmission);
    submit.complete();
    expect(pay(['pool'], { dialog })).toEqual([]);
    answer.next({});
    expect(heard).toMatchObject([{ state: 'paid', submission: { token: 'card' } }]);
    expect(charge).toHaveBeenCalledTimes(1);
    expect(close).toHaveBeenCalled();

    const closed = pay(['pool'], { dialog });
    expect(closed).toEqual([{ state: 'closed' }]);
  });

  it('leaves what comes after the citizen has gone to the next payment, though no history shows it yet', () => {
    const heard = pay(['pool']);
    signIn('ben');
    answer.next({});
    expect(heard).toEqual([]);
    expect(success).not.toHaveBeenCalled();
    signIn('anna');
    expect(pay(['pool'])).toMatchObject([{ state: 'paid', isEarlier: true }]);
    expect(charge).toHaveBeenCalledTimes(1);
  });

  it('asks the histories about it once they are up to date: a parking may be over', () => {
    pay(['zone 12']);
    signIn('ben');
    answer.next({});
    signIn('anna');
    vi.advanceTimersByTime(patience);
    pay(['zone 12']);
    expect(charge).toHaveBeenCalledTimes(2);
  });

  it('remembers what was paid until the histories show it, for the citizen alone', () => {
    const checkout = TestBed.inject(CheckoutService);
    const recent = () => checkout.recentlyPaid('plans');
    pay(['pool']);
    answer.next({});
    vi.advanceTimersByTime(patience - 1);
    answer = new Subject();
    pay(['tennis'], { cart: 'plans of Léo' });
    expect(recent()).toEqual([['pool']]);
    answer.next({});
    expect(recent()).toEqual([['pool'], ['tennis']]);
    signIn('ben');
    expect(recent()).toEqual([]);
    signIn('anna');
    vi.advanceTimersByTime(1);
    expect(recent()).toEqual([['tennis']]);
    checkout.forgetPaid('plans of Léo');
    expect(recent()).toEqual([]);
  });

  it('leaves nothing of a purchase in the browser after that, but a payment in doubt', () => {
    pay(['pool']);
    answer.next({});
    answer = new Subject();
    pay(['zone 12'], { cart: 'parking' });
    answer.error(answered(0));
    signIn('ben');
    vi.advanceTimersByTime(patience);
    expect(Object.keys(localStorage)).toEqual(['UNSETTLED_PAYMENT parking anna LORIMONT']);
  });

  it('tells a citizen who has gone to another town, and leaves the cart there alone', () => {
    const heard = pay(['pool']);
    signIn('anna', 'KESTRIN');
    answer.next({});
    expect(success).toHaveBeenCalledTimes(1);
    expect(heard).toEqual([]);
  });

  it('does not hold up who signs in next, and opens nothing for who has left the page', () => {
    pay(['pool']);
    signIn('ben');
    expect(TestBed.inject(CheckoutService).isPaying()).toBe(false);

    const earlier = new Subject<boolean>();
    localStorage.setItem('UNSETTLED_PAYMENT plans ben LORIMONT', JSON.stringify({ content: [], sentAt: 0 }));
    wasPaid = () => earlier;
    const dialog = { title: 'Plans', total: 10 };
    TestBed.inject(CheckoutService)
      .pay({ cart: 'plans', content: ['pool'], charge, wasPaid, dialog })
      .subscribe()
      .unsubscribe();
    earlier.next(false);
    expect(close).toHaveBeenCalledOnce();
  });
});
