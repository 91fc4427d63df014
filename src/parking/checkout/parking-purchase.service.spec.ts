import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GaService } from '@core/services/analytics/ga.service';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import { patience } from '@core/services/payment/paid-memory';
import { PaymentService } from '@core/services/payment/payment.service';
import { environment } from '@environments';
import type { PaymentSubmission, UserProfile } from '@models';
import { provideMockStore } from '@ngrx/store/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { Edition } from '../editions';
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { ParkingPurchaseService } from './parking-purchase.service';
import { computePrice } from './price';
import type { Purchase } from './purchase';

const terms = { edition: Edition.General, payRate: 1, units: 4 };

const purchase: Purchase = {
  edition: Edition.General,
  user: 'u',
  organisationName: 'Lorimont',
  zone: '12',
  plate: 'ABC',
  units: 4,
  hours: 0,
  period: { start: 0, end: 3600_000 },
  price: computePrice(terms),
  promoCode: null,
  isRestOfDay: false,
};

describe('ParkingPurchaseService', () => {
  const town = `${environment.VEHICULE_URL}u/organisation/Lorimont`;
  const checkout = `${town}/parking/zone/12/permit/checkout`;
  const submission: PaymentSubmission = { token: 't', cardType: 'visa', retainCard: false };
  const error = vi.fn();
  const failure = vi.fn();
  const customSuccess = vi.fn();
  let submit: Subject<PaymentSubmission>;
  let http: HttpTestingController;
  let service: ParkingPurchaseService;

  beforeEach(() => {
    vi.useFakeTimers({ now: 0 });
    submit = new Subject();
    const openPaymentDialog = () => ({ submit, close: () => submit.complete(), setLoading: () => undefined });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideMockStore({
          initialState: { global: { organisation: { name: 'Lorimont' } }, user: {}, auth: {} },
        }),
        { provide: PaymentService, useValue: { openPaymentDialog } },
        { provide: MessageService, useValue: { success: () => undefined, customSuccess, error, failure } },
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
    localStorage.clear();
    vi.clearAllMocks();
    vi.useRealTimers();
  });

  const pay = (choice = purchase, start?: number) => {
    const ended = vi.fn();
    service.pay(choice, { profile: { id: 'u' } as UserProfile, start }).subscribe(ended);
    return ended;
  };
  const charge = () => http.expectOne(`${town}/payment`);
  /** What the vendor lists, when it is asked. */
  const list = (...activeParking: object[]) => http.expectOne(town).flush({ activeParking, history: [] });

  it('ends a purchase in the town where it was begun', () => {
    pay();
    submit.next(submission);
    Object.assign(TestBed.inject(VeskPermitsService), { organisationName: 'Orlac', user: 'other' });
    // No card is charged before the vendor has agreed.
    http.expectNone(`${town}/payment`);
    http.expectOne(checkout).flush({});
    charge().flush({});

    pay({ ...purchase, plate: 'DEF', price: computePrice({ ...terms, free: 'day' }) });
    http.expectOne(environment.PARKING_PAYMENT_URL).flush({});
    http.expectOne(`${town}/parking/zone/12/permit`).flush({});
  });

  it('charges nobody for time that passes while the card is typed', () => {
    const ended = pay({ ...purchase, isRestOfDay: true });
    http.expectOne(checkout).flush({});
    vi.setSystemTime(purchase.period.end);
    submit.next(submission);
    expect(failure).toHaveBeenCalledWith(expect.anything(), 'user-parking.timeOver');
    expect(ended).toHaveBeenCalledWith(expect.objectContaining({ state: 'refused' }));
  });

  it('gives up a charge that never answers, and lets nobody pay while it may still arrive', () => {
    const ended = pay();
    http.expectOne(checkout).flush({});
    submit.next(submission);
    charge();
    vi.advanceTimersByTime(patience);
    list();
    expect(ended).toHaveBeenCalledWith({ state: 'unknown' });
    expect(error).toHaveBeenCalledWith('user-parking.paymentUnknown');
    let isLocked: boolean | undefined;
    TestBed.inject(VeskPaymentService).paymentLock$.subscribe((locked) => (isLocked = locked));
    expect(isLocked).toBe(false);
  });

  it('charges nobody twice for time that the vendor does not list yet, and sells all other', () => {
    pay();
    http.expectOne(checkout).flush({});
    submit.next(submission);
    charge().flush({});

    expect(pay()).toHaveBeenCalledWith(expect.objectContaining({ state: 'unsold' }));
    expect(customSuccess).toHaveBeenCalledWith('user-parking.paidEarlier');
    const [found] = service.complete([]);
    expect(found).toMatchObject({ zone: '12', vehicules: 'ABC', fDateValidFrom: 0 });
    const listed = { ...found, id: 1 };
    expect(service.complete([listed])).toEqual([listed]);

    for (const [other, start] of [
      [{ ...purchase, plate: 'DEF' }, 0],
      [purchase, purchase.period.end],
    ] as const) {
      submit = new Subject();
      pay(other, start);
      http.expectOne(checkout).flush({});
      submit.complete();
    }
    service.forget(listed);
    submit = new Subject();
    pay();
    http.expectOne(checkout);
  });

  it('holds up no other parking while one is in doubt, which ends as soon as the vendor lists it', () => {
    const ended = pay();
    http.expectOne(checkout).flush({});
    vi.setSystemTime(60_000);
    submit.next(submission);
    charge().error(new ProgressEvent('error'));
    list();
    expect(ended).toHaveBeenCalledWith({ state: 'unknown' });

    submit = new Subject();
    pay({ ...purchase, plate: 'DEF' });
    http.expectOne(checkout).flush({});
    submit.complete();

    // The start of which the vendor heard first.
    const parking = { zone: '12', vehicules: 'ABC', fDateValidFrom: 0, fDateValidTo: '' };
    service.complete([{ ...parking, fDateValidFrom: 30_000 }]);
    expect(customSuccess).not.toHaveBeenCalled();
    service.complete([parking]);
    expect(customSuccess).toHaveBeenCalledWith('user-parking.paidEarlier');
    submit = new Subject();
    pay();
    http.expectOne(checkout);
  });

  it('asks for no other card when the vendor refuses the parking itself', () => {
    const ended = pay();
    http.expectOne(checkout).flush({}, { status: 409, statusText: 'No' });
    expect(ended).toHaveBeenCalledWith(expect.objectContaining({ state: 'unsold' }));
  });

  it('is refused, and not in doubt, when nothing has reached the vendor', () => {
    const ended = pay({ ...purchase, price: computePrice({ ...terms, free: 'day' }) });
    http.expectOne(environment.PARKING_PAYMENT_URL).flush({}, { status: 500, statusText: 'No' });
    expect(ended).toHaveBeenCalledWith(expect.objectContaining({ state: 'refused' }));
  });

  const found = { zone: '12 ', vehicules: 'ABC', fDateValidFrom: 0, fDateValidTo: '1970-01-01T01:00Z' };
  it.each([
    ['a failure halfway is no refusal', 500, [], 'unknown'],
    ['a refusal is one', 409, [{ ...found, fDateValidFrom: 600_000 }], 'refused'],
    [
      'also for time that was freed before',
      409,
      [{ ...found, fDateValidTo: '1970-01-01T00:00Z' }],
      'refused',
    ],
    ['unless its request was a repetition', 409, [found], 'paid'],
  ])('%s', (_, status, listed, state) => {
    const ended = pay();
    http.expectOne(checkout).flush({});
    submit.next(submission);
    charge().flush({}, { status, statusText: 'No' });
    list(...listed);
    expect(ended).toHaveBeenCalledWith(expect.objectContaining({ state }));
  });
});
