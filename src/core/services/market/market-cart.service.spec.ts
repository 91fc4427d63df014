/*
 * Plays the gateway for `MarketCartService` and follows paid lines until they have left the cart.
 * Three readings share one state, the list of paid lines in `localStorage`: the first removes one
 * line and fails to remove another, the second repeats what was left, and the third finds nothing
 * to do. The answers must be given in the order in which the service asks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { reducers } from '@core/store/app.state';
import { setAuthInfo } from '@core/store/auth/auth.actions';
import { setLanguage } from '@core/store/global/global.actions';
import type { AuthInfo } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { MarketCartService } from './market-cart.service';

const ticket = { _id: 'line 1', item: { _id: 'adult' }, quantity: 2 };
/**
 * Has a quantity just as the ticket does, so the quantity alone does not tell them apart: the list
 * of organisations, which holds `river`, does.
 */
const gift = { _id: 'line 2', item: { _id: 'river' }, quantity: 1 };
const later = { _id: 'line 3', item: { _id: 'food bank' } };

describe('MarketCartService', () => {
  let http: HttpTestingController;
  // `expectOne` throws unless exactly one open request matches, so each call also checks that the
  // service has got this far.
  const answer = (method: string, path: string) =>
    http.expectOne((request) => request.method === method && request.url.endsWith(path));

  beforeEach(() => {
    // Paid lines outlive a test in the browser's storage and would cause removals in the next one.
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideStore(reducers)],
    });
    const store = TestBed.inject(Store);
    store.dispatch(
      setAuthInfo({ authInfo: { sub: 'anna', org: 'LORIMONT', iat: 1, accessToken: 't' } as AuthInfo }),
    );
    store.dispatch(setLanguage({ language: 'en' }));
    http = TestBed.inject(HttpTestingController);
  });

  it('takes out what was paid, tickets by their type, and minds nothing that is gone already', () => {
    const service = TestBed.inject(MarketCartService);
    service.takeOut(['line 1', 'line 2']);
    answer('GET', '/market/cart').flush({ _id: 'cart', items: [ticket, gift, later] });
    answer('GET', '/donation/browse').flush([{ _id: 'river' }, { _id: 'food bank' }]);
    answer('DELETE', '/market/cart/adult').flush({}, { status: 404, statusText: 'Not Found' });
    // The 404 before this did not stop the removals. The donation goes by its line, with the space
    // escaped, where the ticket went by `adult`.
    answer('DELETE', '/market/cart/line%202').flush({});
    // The first answer was wrong.
    answer('GET', '/market/cart').flush({ _id: 'cart', items: [ticket, later] });

    service.read().subscribe();
    answer('GET', '/market/cart').flush({ _id: 'cart', items: [ticket, later] });
    answer('DELETE', '/market/cart/adult').flush({});
    answer('GET', '/market/cart').flush({ _id: 'cart', items: [later] });

    // The paid list is empty by now: one GET and no DELETE, which `verify` confirms.
    const next = vi.fn();
    service.read().subscribe(next);
    answer('GET', '/market/cart').flush({ _id: 'cart', items: [later] });
    expect(next).toHaveBeenCalledWith({ _id: 'cart', items: [later] });
    http.verify();
  });
});
