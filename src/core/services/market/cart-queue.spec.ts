import { TestBed } from '@angular/core/testing';
import { logout } from '@core/store/auth/auth.actions';
import { provideMockActions } from '@ngrx/effects/testing';
import type { Action } from '@ngrx/store';
import { config, NEVER, Subject, throwError } from 'rxjs';
import { CartQueue } from './cart-queue';

describe('CartQueue', () => {
  afterEach(() => (config.onUnhandledError = null));

  it('tells a failure, or the end at a sign-out, to the asker alone', async () => {
    const unhandled = vi.fn();
    config.onUnhandledError = unhandled;
    const actions = new Subject<Action>();
    TestBed.configureTestingModule({ providers: [provideMockActions(actions)] });
    const queue = TestBed.inject(CartQueue);

    const error = vi.fn();
    queue.send(throwError(() => 'offline')).subscribe({ error });
    expect(error).toHaveBeenCalledWith('offline');

    const complete = vi.fn();
    queue.send(NEVER).subscribe({ complete });
    actions.next(logout());
    expect(complete).toHaveBeenCalled();
    await new Promise((resolve) => setTimeout(resolve));
    expect(unhandled).not.toHaveBeenCalled();
  });
});
