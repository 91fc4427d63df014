import { TestBed } from '@angular/core/testing';
import { logout, setAuthInfo } from '@core/store/auth/auth.actions';
import { authReducer } from '@core/store/auth/auth.reducer';
import type { AuthInfo } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { config, defer, NEVER, of, Subject, throwError } from 'rxjs';
import { CartQueue } from './cart-queue';

const signIn = (org: string) => setAuthInfo({ authInfo: { sub: 'anna', org } as AuthInfo });

describe('CartQueue', () => {
  afterEach(() => (config.onUnhandledError = null));

  it('tells a failure to the asker alone', async () => {
    const unhandled = vi.fn();
    config.onUnhandledError = unhandled;
    TestBed.configureTestingModule({ providers: [provideStore({ auth: authReducer })] });
    const error = vi.fn();
    TestBed.inject(CartQueue)
      .send(throwError(() => 'offline'))
      .subscribe({ error });
    expect(error).toHaveBeenCalledWith('offline');
    await new Promise((resolve) => setTimeout(resolve));
    expect(unhandled).not.toHaveBeenCalled();
  });

  it('does not wait for ever for an answer', () => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideStore({ auth: authReducer })] });
    const queue = TestBed.inject(CartQueue);
    const error = vi.fn();
    const next = vi.fn();
    queue.send(NEVER).subscribe({ error });
    queue.send(of('cart')).subscribe(next);
    vi.advanceTimersByTime(60_000);
    expect(error).toHaveBeenCalledOnce();
    expect(next).toHaveBeenCalledWith('cart');
    vi.useRealTimers();
  });

  it.each([
    ['a sign-out', logout()],
    ['a change of towns', signIn('KESTRIN')],
  ])('ends with %s: nothing waits for the next cart, nor goes there', (_, leave) => {
    TestBed.configureTestingModule({ providers: [provideStore({ auth: authReducer })] });
    const store = TestBed.inject(Store);
    const queue = TestBed.inject(CartQueue);
    store.dispatch(signIn('LORIMONT'));
    const complete = vi.fn();
    const waiting = vi.fn(() => NEVER);
    queue.send(NEVER).subscribe({ complete });
    queue.send(defer(waiting)).subscribe({ complete });
    store.dispatch(leave);
    expect(complete).toHaveBeenCalledTimes(2);
    expect(waiting).not.toHaveBeenCalled();

    const next = vi.fn(() => NEVER);
    queue.send(defer(next)).subscribe();
    expect(next).toHaveBeenCalledOnce();
  });

  it('finishes a purchase without its citizen, and lets nobody wait for it', () => {
    TestBed.configureTestingModule({ providers: [provideStore({ auth: authReducer })] });
    const store = TestBed.inject(Store);
    const queue = TestBed.inject(CartQueue);
    store.dispatch(signIn('LORIMONT'));
    const purchase = new Subject<string>();
    const bought = vi.fn();
    queue.finish(purchase).subscribe(bought);
    store.dispatch(logout());
    const next = vi.fn(() => NEVER);
    queue.send(defer(next)).subscribe();
    expect(next).toHaveBeenCalledOnce();

    purchase.next('paid');
    purchase.complete();
    expect(bought).toHaveBeenCalledWith('paid');
  });
});
