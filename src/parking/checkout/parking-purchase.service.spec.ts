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

describe('ParkingPurchaseService', () => {
  const town = `${environment.VEHICULE_URL}u/organisation/Lorimont`;
  const checkout = `${town}/parking/zone/12/permit/checkout`;
  const submission: PaymentSubmission = { token: 't', cardType: 'visa', retainCard: false };
  const error = vi.fn();
  let submit: Subject<PaymentSubmission>;
  let http: HttpTestingController;
  let service: ParkingPurchaseService;

  beforeEach(() => {
    vi.useFakeTimers({ now: 0 });
    submit = new Subject();
    const dialog = { submit, close: () => submit.complete(), setLoading: () => undefined };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideMockStore({ initialState: { global: {}, user: {}, auth: {} } }),
        { provide: PaymentService, useValue: { openPaymentDialog: () => dialog } },
        { provide: MessageService, useValue: { success: () => undefined, error } },
        { provide: GaService, useValue: { event: () => undefined } },
        { provide: ClassicUserSubscriptionService, useValue: {} },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(ParkingPurchaseService);
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it('ends a purchase in the town where it was begun', () => {
    service.payByCard(purchase, () => purchase);
    submit.next(submission);
    Object.assign(TestBed.inject(VeskPermitsService), { organisationName: 'Orlac', user: 'other' });
    // No card is charged before the vendor has agreed.
    http.expectNone(`${town}/payment`);
    http.expectOne(checkout).flush({});
    http.expectOne(`${town}/payment`).flush({});

    service.book(service.newBooking(purchase, purchase)).subscribe();
    http.expectOne(environment.PARKING_PAYMENT_URL).flush({});
    http.expectOne(`${town}/parking/zone/12/permit`).flush({});
  });

  it('charges nobody for time that passes while the card is typed', () => {
    const ended = vi.fn();
    service.payByCard(purchase, () => purchase).subscribe(ended);
    http.expectOne(checkout).flush({});
    vi.setSystemTime(purchase.period.end);
    submit.next(submission);
    expect(error).toHaveBeenCalledWith('user-parking.timeOver');
    expect(ended).toHaveBeenCalledWith('failed');
  });
});
