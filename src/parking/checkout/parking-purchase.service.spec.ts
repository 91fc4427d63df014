import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GaService } from '@core/services/analytics/ga.service';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { environment } from '@environments';
import type { PaymentSubmission } from '@models';
import { provideMockStore } from '@ngrx/store/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { Edition } from '../editions';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { ParkingPurchaseService } from './parking-purchase.service';
import { computePrice } from './price';
import type { Purchase } from './purchase';

const purchase: Purchase = {
  edition: Edition.General,
  user: 'u',
  organisationName: 'Lorimont',
  zone: '12',
  plate: 'ABC',
  units: 4,
  hours: 0,
  period: { start: 0, end: 3600_000 },
  price: computePrice({ edition: Edition.General, payRate: 1, units: 4 }),
  promoCode: null,
  isRestOfDay: false,
};

it('ends a purchase in the town where it was begun', () => {
  const submit = new Subject<PaymentSubmission>();
  const dialog = { submit, close: () => submit.complete(), setLoading: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideMockStore({ initialState: { global: {}, user: {}, auth: {} } }),
      { provide: PaymentService, useValue: { openPaymentDialog: () => dialog } },
      { provide: MessageService, useValue: { success: () => undefined } },
      { provide: GaService, useValue: { event: () => undefined } },
      { provide: ClassicUserSubscriptionService, useValue: {} },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const service = TestBed.inject(ParkingPurchaseService);
  const town = `${environment.VEHICULE_URL}u/organisation/Lorimont`;

  service.payByCard(purchase, () => purchase);
  service.book(service.newBooking(purchase, purchase)).subscribe();
  Object.assign(TestBed.inject(VeskPermitsService), { organisationName: 'Orlac', user: 'other' });

  submit.next({ token: 't', cardType: 'visa', retainCard: false });
  http.expectOne(`${town}/parking/zone/12/permit/checkout`).flush({});
  http.expectOne(`${town}/payment`).flush({});
  http.expectOne(environment.PARKING_PAYMENT_URL).flush({});
  http.expectOne(`${town}/parking/zone/12/permit`).flush({});
  http.verify();
});
