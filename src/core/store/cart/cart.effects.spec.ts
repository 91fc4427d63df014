/*
 * Runs the cart effects against the app's reducers and the browser's session storage, with just
 * the message service replaced. The helpers dispatch sign-ins and add requests, then compare the
 * list in the store with what a fresh load from the tab gives. The cases cover duplicates, a
 * change of town, sign-out and a second user in the same tab.
 */
import { TestBed } from '@angular/core/testing';
import { MessageService } from '@core/services/message/message.service';
import type { AuthInfo, CartItem } from '@models';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { reducers } from '../app.state';
import { logout, setAuthInfo, switchOrganisationSuccess } from '../auth/auth.actions';
import { loadCart, tryAddSubscription } from './cart.actions';
import { CartEffects } from './cart.effects';
import { selectCartItems } from './cart.selectors';

describe('the subscription cart', () => {
  const error = vi.fn();
  let store: Store;

  beforeEach(() => {
    // Session storage outlives a test, so a cart left by one case could otherwise load in the
    // next.
    sessionStorage.clear();
    TestBed.configureTestingModule({
      providers: [
        provideStore(reducers),
        provideEffects(CartEffects),
        { provide: MessageService, useValue: { error } },
      ],
    });
    store = TestBed.inject(Store);
  });

  const signIn = (sub: string, org = 'LORIMONT') =>
    store.dispatch(setAuthInfo({ authInfo: { sub, org, iat: 1, accessToken: 'token' } as AuthInfo }));
  const add = (_id: string, targetUser: string) =>
    store.dispatch(tryAddSubscription({ subscription: { _id, targetUser } as CartItem }));
  /** What the cart holds now, and after a reload of the page. */
  const contents = () => {
    const read = () =>
      TestBed.runInInjectionContext(() => store.selectSignal(selectCartItems))().map(
        ({ _id, targetUser }) => `${_id} ${targetUser}`,
      );
    const now = read();
    // The load replaces the list with what the tab holds, so equality shows that the list and the
    // storage agree.
    store.dispatch(loadCart());
    expect(read()).toEqual(now);
    return now;
  };

  it('takes a plan once for each person, and never reaches another user or town', () => {
    signIn('anna');
    add('pool', 'anna');
    add('pool', 'child');
    add('pool', 'anna');
    expect(error).toHaveBeenCalledExactlyOnceWith('Subscription is already in the cart!');
    expect(contents()).toEqual(['pool anna', 'pool child']);

    signIn('anna', 'KESTRIN');
    store.dispatch(switchOrganisationSuccess());
    expect(contents()).toEqual([]);
    signIn('anna');
    // The switch empties the list in the store but leaves the two plans in storage; the sign-out
    // after it has to remove them.
    store.dispatch(switchOrganisationSuccess());
    store.dispatch(logout());
    expect(contents()).toEqual([]);
    signIn('anna');
    add('pool', 'anna');
    store.dispatch(logout());
    expect(sessionStorage).toHaveLength(0);
    signIn('ben');
    expect(contents()).toEqual([]);
  });

  it('outlives the late sign-out of whoever used the tab before', () => {
    sessionStorage.setItem('SUBSCRIPTION_CART_OWNER', 'ben LORIMONT');
    sessionStorage.setItem('SUBSCRIPTION_CART', '[{ "_id": "pool", "targetUser": "ben" }]');
    signIn('anna');
    // The stored owner starts with ben, not anna, so this sign-out must leave both keys alone.
    store.dispatch(logout());
    signIn('ben');
    expect(contents()).toEqual(['pool ben']);
  });
});
