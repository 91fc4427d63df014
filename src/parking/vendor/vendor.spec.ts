/*
 * Checks the payment and permit services against a fake HTTP backend and a mock store: what they
 * send, to which address and with which credentials, and how they read the answers. No request
 * leaves the test; each one waits until the test claims it with expectOne or match and, where the
 * outcome matters, answers it. Both services are root singletons, so calls within one test share
 * their state, while a new test starts afresh.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment, privateSettings } from '@environments';
import { PaymentMethodType, TransactionType, type UserProfile } from '@models';
import { MockStore, provideMockStore } from '@ngrx/store/testing';
import type { Observable, Subscription } from 'rxjs';
import type { ParkingCheckout } from './vendor-records';
import { VeskPaymentService } from './vesk-payment.service';
import { VeskPermitsService } from './vesk-permits.service';

const { CREDIT_CARD, FREE, PREPAID } = PaymentMethodType;
const { PARKING, PARKING_PERMIT } = TransactionType;

/**
 * Sets the members that only a card payment keeps, so that the other methods show which ones they
 * drop or zero. It has no transactionId, which makes the service generate one.
 */
const payment = {
  reference: 'card',
  totalAmount: 2.5,
  totalTaxAmount: 0.33,
  serviceFees: 0.22,
  retainCard: true,
  items: [],
};

describe('parking vendor', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    // The organisation's name holds blanks and an ampersand so that missing encoding would show in
    // the addresses, and the access token is the one expected later in the checkout's body.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideMockStore({
          initialState: {
            global: { organisation: { name: 'Bourg & Cie' } },
            user: { profile: { id: 'u1' } },
            auth: { accessToken: 'later' },
          },
        }),
      ],
    });
    http = TestBed.inject(HttpTestingController);
  });
  // Fails a test that leaves a request unclaimed, cancelled ones included.
  afterEach(() => http.verify());

  describe('VeskPaymentService', () => {
    const send = (...[type, method, changes]: [TransactionType, PaymentMethodType, object?]) =>
      TestBed.inject(VeskPaymentService).sendPayment(type, method, { ...payment, ...changes });

    // Each row gives the type, the method asked for and the members expected in the body. The last
    // row asks for a prepaid permit and still expects a card payment, because permits are paid by
    // card whatever the caller says.
    it.each([
      [PARKING, CREDIT_CARD, { paymentMethodType: CREDIT_CARD, ...payment }],
      [
        PARKING,
        PREPAID,
        { paymentMethodType: PREPAID, reference: null, totalAmount: 2.5, retainCard: false },
      ],
      [PARKING, FREE, { paymentMethodType: FREE, reference: null, totalAmount: 0, totalTaxAmount: 0 }],
      [PARKING_PERMIT, PREPAID, { paymentMethodType: CREDIT_CARD, ...payment }],
    ])('sends for %s by %s what belongs to it', (type, method, expected) => {
      send(type, method).subscribe();
      const { request } = http.expectOne(environment.PARKING_PAYMENT_URL);
      expect(request.body).toMatchObject({ ...expected, transactionType: type });
      // Date.now() gives the thirteen digits, and substring(2, 15) leaves at most thirteen base-36
      // characters.
      expect(request.body.transactionId).toMatch(/^\d{13}-[\da-z]{1,13}$/);
      // toMatchObject tolerates extra members, so the absence of the fees needs a check of its
      // own.
      expect('serviceFees' in request.body).toBe(request.body.paymentMethodType === CREDIT_CARD);
    });

    it('lets one payment be on its way, until it ends or is left', () => {
      const refused = vi.fn();
      // The three ways a payment can stop: an answer, a failure and a subscriber who leaves.
      const ends: ((running: Subscription) => void)[] = [
        () => http.expectOne(environment.PARKING_PAYMENT_URL).flush({}),
        () => http.expectOne(environment.PARKING_PAYMENT_URL).flush({}, { status: 500, statusText: 'No' }),
        (running) => running.unsubscribe(),
      ];
      for (const end of ends) {
        // The empty error handler keeps the status 500 from surfacing as an unhandled error.
        const running = send(PARKING, FREE).subscribe({ error: () => undefined });
        send(PARKING, FREE).subscribe({ error: refused });
        // The refusal comes at once and without a request; with a second request open, expectOne
        // would fail in the endings that use it.
        expect(refused).toHaveBeenLastCalledWith(new Error('Payment already in progress'));
        end(running);
        // Unsubscribing cancels the request but leaves it in the controller's list, where verify
        // would still find it. After the other two endings there is nothing left to take out.
        http.match(environment.PARKING_PAYMENT_URL);
      }
      expect(refused).toHaveBeenCalledTimes(3);
    });

    it('lets the next citizen pay while the payment of the former one is on its way', () => {
      const isLocked = vi.fn();
      TestBed.inject(VeskPaymentService).paymentLock$.subscribe(isLocked);
      send(PARKING, FREE).subscribe();
      expect(isLocked).toHaveBeenLastCalledWith(true);
      const store = TestBed.inject(MockStore);
      // The list of locks stays as it is; only the session changes, and paymentLock$ looks up the
      // new key in the same list.
      store.setState({ global: {}, user: {}, auth: { sub: 'other', accessToken: 'other' } });
      expect(isLocked).toHaveBeenLastCalledWith(false);
      send(PARKING, FREE).subscribe();
      // Both requests are open together, so the second payment neither waited for the first nor
      // cancelled it.
      expect(http.match(environment.PARKING_PAYMENT_URL)).toHaveLength(2);
    });
  });

  it('reads numbers that come as texts, and takes any words for a yes', () => {
    const service = TestBed.inject(VeskPermitsService);
    const read = vi.fn();
    // Each row holds a call, the vendor's answer and the record expected from it. The requests are
    // cold and go out one by one in the loop below, which is why a predicate that accepts any
    // address finds exactly one.
    const answers: [Observable<unknown>, object, object][] = [
      [service.getZone(), [{ id: '0', fPrix: '0.75' }], [{ id: 0, fPrix: 0.75 }]],
      [
        service.getZoneInfo('1'),
        { current: { id: '1', price: '3.00', futureBuy: '1' }, schedule: [{ id: '1', maxTime: '0' }] },
        { current: { id: 1, price: 3, futureBuy: 1 }, schedule: [{ id: 1, maxTime: 0 }] },
      ],
      [
        service.newGetUser({ id: 'u1' } as UserProfile),
        { prepaid: '2.5', activeParking: [{ id: '7', fDateValidFrom: '9' }], history: [{ price: '1.5' }] },
        { prepaid: 2.5, activeParking: [{ id: 7, fDateValidFrom: 9 }], history: [{ price: 1.5 }] },
      ],
      [service.checkPromo('A'), { message: { promoPercentage: '0.2' } }, { promoPercentage: 0.2 }],
    ];
    for (const [request, sent, expected] of answers) {
      request.subscribe(read);
      http.expectOne(() => true).flush(sent);
      expect(read).toHaveBeenLastCalledWith(expected);
    }

    const checkout = { fNuvikIdentifiant: 'u1', fLocalisationTxt: '12' } as ParkingCheckout;
    const refused = vi.fn();
    for (const status of [200, 409]) {
      service.addPermit(checkout).subscribe({ next: () => read(status), error: refused });
      // A network-style error with status 200 stands for a success whose body is no JSON. The same
      // error with 409 must still reach the caller as a failure.
      const failure = new ProgressEvent('error');
      http.expectOne(() => true).error(failure, { status, statusText: 'No JSON' });
    }
    // Had 409 been taken for a yes, it would be the last value read.
    expect(read).toHaveBeenLastCalledWith(200);
    expect(refused).toHaveBeenCalledTimes(1);
  });

  it('addresses the vendor with encoded values and the right credentials', () => {
    const service = TestBed.inject(VeskPermitsService);
    const base = `${environment.VEHICULE_URL}u1/organisation/Bourg%20%26%20Cie`;
    // Must come first: subscribing stores the user and the organisation from which the next
    // addresses are built. No answer is needed for that.
    service.getZone().subscribe();
    http.expectOne(`${base}/parking/zone`);
    service.getZoneInfo('12').subscribe();
    http.expectOne(`${base}/parking/zone/12/`);
    // Unencoded, the slash in the zone would add a segment to the path.
    service.getZoneInfoQora('a/b', 'ABC 1').subscribe();
    http.expectOne(`${base}/parking/zone/a%2Fb/ABC%201`);
    // The start is in milliseconds and is sent in whole seconds, so 1999 becomes 1.
    service.getDailySchedule('fr', 'É', 1999).subscribe();
    http.expectOne(`${environment.PARKING_API_URL}?action=getDailySchedule&lang=fr&zone=%C3%89&time=1`);

    service.newGetUser({ id: 'u1', creditCards: [{ token: 'secret' }] } as UserProfile).subscribe();
    // The saved cards are set to undefined, and JSON.stringify leaves such a member out.
    expect(JSON.parse(http.expectOne(base).request.body)).toEqual({ id: 'u1' });

    const checkout = { fNuvikIdentifiant: 'u1', fLocalisationTxt: '12' } as ParkingCheckout;
    service.checkOut(checkout).subscribe();
    const sent = http.expectOne(`${base}/parking/zone/12/permit/checkout`).request;
    expect(sent.body).toEqual({ data: { ...checkout, token: 'later' } });
    expect(sent.headers.get('Content-Type')).toBe('application/x-www-form-urlencoded;charset=utf-8;');
    // No interceptor is provided here, so the headers seen are those the service sets itself.
    // Checkout identifies the citizen by the token in its body instead.
    expect(sent.headers.has('Authorization')).toBe(false);

    service.addPermit(checkout).subscribe();
    service.releasePermit({ zone: '12', id: 7 }).subscribe();
    for (const url of [`${base}/parking/zone/12/permit`, `${base}/parking/zone/12/permit/7`]) {
      const { headers } = http.expectOne(url).request;
      expect(headers.get('Authorization')).toBe(`Bearer ${privateSettings.VESK_API_TOKEN}`);
    }
  });
});
