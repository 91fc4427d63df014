/*
 * Runs the payment service against a fake clock and a fake MatDialog, and checks how a checkout
 * ends: by time limit, by hand, by a failed load or by a logout. The tests drive the dialog's side
 * through the submit and closed subjects and watch the caller's side through the returned handle.
 * Each test starts with a reservation that ends a little over ten minutes after start, unless it
 * sets dateExp before opening.
 */
import { provideHttpClient } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { BasketReservation } from '@core/services/payment/basket-reservation';
import { logout, setAuthInfo } from '@core/store/auth/auth.actions';
import { authReducer } from '@core/store/auth/auth.reducer';
import type { AuthInfo } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { PaymentServiceImpl } from './payment.service.impl';

const start = new Date(2026, 4, 1, 12).getTime();
const submission = { token: 'token', cardType: 'visa', retainCard: false };

describe('PaymentServiceImpl', () => {
  const error = vi.fn();
  const failure = vi.fn();
  let dateExp: number;
  let submit: Subject<typeof submission>;
  let closed: Subject<void>;
  let open: ReturnType<typeof vi.fn>;

  // Opens the counter checkout and waits until its dialog is there or its load has failed, since
  // the code arrives asynchronously. The afterClosed listener is attached before the wait, so an
  // end during loading is counted too.
  const openCounter = async () => {
    const handle = TestBed.inject(PaymentServiceImpl).openPaymentCounterDialog('Permit', 10);
    const hasClosed = vi.fn();
    handle.afterClosed.subscribe(hasClosed);
    await vi.waitFor(() => expect(open.mock.calls.length + failure.mock.calls.length).toBeGreaterThan(0));
    return { handle, hasClosed };
  };

  beforeEach(() => {
    vi.useFakeTimers({ now: start });
    // These two mocks are shared by all tests, so their calls must be cleared; open and the
    // subjects are built anew below.
    error.mockClear();
    failure.mockClear();
    // The extra 400 ms keep the end of the reservation off the full seconds at which the service
    // checks.
    dateExp = start + 600_400;
    submit = new Subject();
    closed = new Subject();
    open = vi.fn(() => ({
      componentInstance: { submit, loading: signal(false) },
      // Both streams are the same subject, so one close runs the service's handlers for the start
      // and the end of closing in a row. hasClosed must still count one call.
      beforeClosed: () => closed,
      afterClosed: () => closed,
      close: () => closed.next(),
    }));
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideStore({ auth: authReducer }),
        PaymentServiceImpl,
        { provide: MatDialog, useValue: { open } },
        { provide: MessageService, useValue: { error, failure } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    // Reads dateExp at the time of the call, so a test can change it after this setup and before
    // it opens the dialog.
    TestBed.inject(BasketReservation).getDateExp = () => dateExp;
  });

  afterEach(() => vi.useRealTimers());

  it('closes once when the basket is about to expire', async () => {
    const { hasClosed } = await openCounter();
    // At 598 s there are 2.4 s left, which round down to 2, and the dialog stays. At 599 s there
    // are 1.4 s left, which give 1, and it closes.
    vi.advanceTimersByTime(598_000);
    expect(hasClosed).not.toHaveBeenCalled();
    vi.advanceTimersByTime(10_000);
    expect(hasClosed).toHaveBeenCalledTimes(1);
    expect(error.mock.calls).toEqual([['user-permit.paymentFail']]);
  });

  it('closes at the first tick after the device slept through the end', async () => {
    const { hasClosed } = await openCounter();
    // Moves the clock by an hour without running a timer. The single tick that follows must notice
    // the end from the clock, not from a count of ticks.
    vi.setSystemTime(start + 3_600_000);
    vi.advanceTimersByTime(1000);
    expect(hasClosed).toHaveBeenCalledTimes(1);
    expect(error).toHaveBeenCalledTimes(1);
  });

  it('leaves a payment on its way alone, and closes when it failed too late', async () => {
    const { handle, hasClosed } = await openCounter();
    // Marks the checkout as paying, so the 700 s that follow pass the end of the reservation
    // without closing it.
    submit.next(submission);
    vi.advanceTimersByTime(700_000);
    expect(hasClosed).not.toHaveBeenCalled();
    // This is how a caller reports a failed payment. The limit applies again, and the next tick
    // closes the dialog.
    handle.setLoading(false);
    vi.advanceTimersByTime(1000);
    expect(hasClosed).toHaveBeenCalledTimes(1);
  });

  it.each([
    ['without a reservation', 0],
    ['for one that is over', start - 1000],
  ])('has no time limit %s', async (_case, end) => {
    // Neither end lies after the present, so no timer is started, and an hour later only the
    // handle's own close ends the checkout.
    dateExp = end;
    const { handle, hasClosed } = await openCounter();
    vi.advanceTimersByTime(3_600_000);
    expect(hasClosed).not.toHaveBeenCalled();
    handle.close();
    expect(hasClosed).toHaveBeenCalledTimes(1);
  });

  it('keeps one checkout at most, open or opening, and opens the next one after it', async () => {
    const service = TestBed.inject(PaymentServiceImpl);
    const first = service.openPaymentDialog('First', 10);
    // Refused at once, although the first dialog is still loading: the service marks itself as
    // busy before the load begins.
    const refused = [service.openPaymentDialog('Second', 10), service.openPaymentCounterDialog('Third', 10)];
    const paid = vi.fn();
    const hasClosed = vi.fn();
    for (const handle of refused) {
      handle.submit.subscribe(paid);
      handle.afterClosed.subscribe(hasClosed);
    }
    // A refused handle reports its end on subscription, so both calls are there before anything
    // has loaded.
    expect(hasClosed).toHaveBeenCalledTimes(2);
    await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(1));
    submit.next(submission);
    expect(paid).not.toHaveBeenCalled();

    first.close();
    // Closed before its code has loaded, so it must not reach open. The second call of open below
    // therefore belongs to the fifth checkout.
    service.openPaymentDialog('Fourth', 10).close();
    service.openPaymentDialog('Fifth', 10);
    await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
  });

  it('closes when its code does not load, and says so once', async () => {
    // Replaced before the opening, because the service reads the loader at that moment.
    TestBed.inject(PaymentServiceImpl)['loadDialog'] = () => Promise.reject(new Error('offline'));
    const { hasClosed } = await openCounter();
    expect(hasClosed).toHaveBeenCalledTimes(1);
    // Joins the calls of both mocks, so that a second message through either one would fail the
    // test.
    expect([...failure.mock.calls, ...error.mock.calls]).toEqual([
      [new Error('offline'), 'common.loadError'],
    ]);
  });

  it('tells the caller that it closed when the citizen signs out while its code loads', async () => {
    const hasClosed = vi.fn();
    TestBed.inject(Store).dispatch(setAuthInfo({ authInfo: { sub: 'anna', org: 'LORIMONT' } as AuthInfo }));
    const service = TestBed.inject(PaymentServiceImpl);
    // The half second keeps the load pending while the logout is dispatched. No dialog exists at
    // that point, so the end has to come from the opening itself.
    service['loadDialog'] = () => new Promise((resolve) => setTimeout(resolve, 500));
    service.openPaymentDialog('Permit', 10).afterClosed.subscribe(hasClosed);
    TestBed.inject(Store).dispatch(logout());
    await vi.advanceTimersByTimeAsync(1000);
    expect(hasClosed).toHaveBeenCalledOnce();
    expect(open).not.toHaveBeenCalled();
  });
});
