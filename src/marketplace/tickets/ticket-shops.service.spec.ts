/*
 * Checks for which cart lines TicketShopsService still knows the chosen day. The setup signs a
 * citizen in, remembers three types of one shop and gives two of them a day, all in the real
 * sessionStorage and with a fixed clock. The cases then vary the lines of the cart, the citizen,
 * the town and the time.
 */
import { TestBed } from '@angular/core/testing';
import { reducers } from '@core/store/app.state';
import { setAuthInfo } from '@core/store/auth/auth.actions';
import type { AuthInfo, MarketCart, MarketCartItem } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TicketShopsService } from './ticket-shops.service';

/**
 * The line's id equals the type's unless given; another one stands for a line that this tab did
 * not choose.
 */
const ticket = (id: string, line = id): MarketCartItem => ({ _id: line, item: { _id: id }, quantity: 1 });
const gift: MarketCartItem = { _id: 'gift', item: { _id: 'river' } };

describe('the day of the tickets in the cart', () => {
  const signIn = (sub: string, org = 'LORIMONT') =>
    TestBed.inject(Store).dispatch(setAuthInfo({ authInfo: { sub, org, accessToken: 't' } as AuthInfo }));
  const dayOf = (...items: MarketCart['items']) =>
    TestBed.inject(TicketShopsService).dayOf({ _id: 'cart', items });

  beforeEach(() => {
    // Months count from 0, so this is 8 March, half an hour before the day ends.
    vi.useFakeTimers({ now: new Date(2025, 2, 8, 23, 30) });
    sessionStorage.clear();
    TestBed.configureTestingModule({ providers: [provideStore(reducers)] });
    // Has to come before anything is remembered, as the session is part of the storage key.
    signIn('anna');
    const shops = TestBed.inject(TicketShopsService);
    const museum = { shopId: 'museum', shopName: 'Museum', name: 'Museum' };
    shops.remember(
      museum,
      ['adult', 'child', 'student'].map((id) => ({ id, name: id })),
    );
    // Works for types already remembered. The student type gets no day, which the mixed case below
    // relies on.
    shops.rememberDay(ticket('adult'), '2025-03-08');
    shops.rememberDay(ticket('child'), '2025-03-08');
    // The shop's page is opened again.
    shops.remember(museum, [{ id: 'adult', name: 'adult' }]);
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    ['is the chosen one', [ticket('adult'), ticket('child'), gift], '2025-03-08'],
    ['is unknown for tickets of another device', [ticket('adult', 'chosen elsewhere')], undefined],
    ['is unknown unless it is for all', [ticket('adult'), ticket('student')], undefined],
    ['is nothing to donations', [gift], undefined],
  ])('%s', (_case, items, expected) => expect(dayOf(...items)).toBe(expected));

  it('ends with the day itself, and is known to its citizen in its town alone', () => {
    signIn('bob');
    expect(dayOf(ticket('adult'))).toBeUndefined();
    signIn('anna', 'KESTRIN');
    expect(dayOf(ticket('adult'))).toBeUndefined();
    signIn('anna');
    expect(dayOf(ticket('adult'))).toBe('2025-03-08');
    // One hour later it is 9 March, and '2025-03-08' sorts before today.
    vi.setSystemTime(new Date(2025, 2, 9, 0, 30));
    expect(dayOf(ticket('adult'))).toBeUndefined();
  });
});
