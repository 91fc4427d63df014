import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { DonationsService } from '@core/services/market/donations.service';
import { DonationsServiceImpl } from '@core/services/market/donations.service.impl';
import { MarketCartService } from '@core/services/market/market-cart.service';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { reducers } from '@core/store/app.state';
import type { MarketCart } from '@models';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { MarketCheckoutService } from './market-checkout.service';

it('does not wait for ever for the histories before it opens the checkout', () => {
  vi.useFakeTimers();
  localStorage.clear();
  const cart: MarketCart = { _id: 'cart', items: [{ _id: 'line', item: { _id: 'river' }, subtotal: 10 }] };
  const failure = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore(reducers),
      provideEffects(),
      provideTranslateService(),
      { provide: ClassicUserSubscriptionService, useValue: {} },
      { provide: PaymentService, useValue: {} },
      { provide: MarketCartService, useValue: { read: () => of(cart), clearCache: () => undefined } },
      { provide: DonationsService, useClass: DonationsServiceImpl },
      { provide: MessageService, useValue: { failure } },
    ],
  });
  const checkout = TestBed.inject(MarketCheckoutService);
  const heard: string[] = [];
  checkout.pay({ cart, title: 'Gifts', failureText: 'failed' }).subscribe(({ state }) => heard.push(state));
  expect(checkout.isPaying()).toBe(true);
  vi.advanceTimersByTime(60_000);
  expect(heard).toEqual(['refused']);
  expect(failure).toHaveBeenCalledOnce();
  expect(checkout.isPaying()).toBe(false);
  vi.useRealTimers();
});
