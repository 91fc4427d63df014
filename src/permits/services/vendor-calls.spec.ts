/*
 * Checks what the permit services send to the vendor and what they make of its answers, against an
 * HTTP backend that records requests instead of sending them. A test takes its service from the
 * injector, calls it, claims the request from the shared `server` and answers it by hand, so the
 * order of claims and answers in a test decides what the service gets to see. Collaborators
 * provided as empty objects have no methods: a path that called one would throw.
 */
import { HttpClient, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { MessageService } from '@core/services/message/message.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { UserReceiptsService } from '@core/services/user-receipts/user-receipts.service';
import { environment, privateSettings } from '@environments';
import type { Vehicle } from '@features/parking';
import type { UserProfile } from '@models';
import { MockStore, provideMockStore } from '@ngrx/store/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { type BasketItem, PermitPaymentOption, university } from '../permit-records';
import { NewPermitService } from './new-permit.service';
import { PermitBasketService } from './permit-basket.service';
import { sendAction } from './permit-endpoint';
import { arrangeLike, changeVehicle } from '../vehicles/vehicle-changes';
import { VehiculeService } from './vehicule.service';

/**
 * The id mixes text and a number on purpose of the assertions below: an addition to the basket
 * carries 'user 1' whole, while the check-out carries the number 1.
 */
const profile = (changes: Partial<UserProfile> = {}) => ({ id: 'user 1', ...changes }) as UserProfile;
/**
 * A basket line as the vendor answers it, with its price and vehicles as texts. Later properties
 * win, so `changes` can replace any default.
 */
const line = (changes: object) => ({ id: 5, titre: 'A', fPrice: '12.5', fVehicules: '3', ...changes });

let server: HttpTestingController;

beforeEach(() => {
  // The testing provider has to follow provideHttpClient(), whose backend it replaces. The store
  // begins with 'anna' signed in; the test about a former citizen changes that.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: UserReceiptsService, useValue: {} },
      provideMockStore({ initialState: { auth: { sub: 'anna' } } }),
      { provide: MessageService, useValue: {} },
      { provide: PaymentService, useValue: {} },
      { provide: ClassicUserSubscriptionService, useValue: {} },
    ],
  });
  server = TestBed.inject(HttpTestingController);
});

// Fails a test that leaves a request unclaimed, so one request too many is noticed even where no
// assertion mentions it.
afterEach(() => server.verify());

describe('PermitBasketService', () => {
  // open() comes before any other call, since it tells the basket whose it is and for which town.
  // The town also decides the address: the university's basket is expected at BASKET_URL_QORA,
  // that of 'Tessaloup' at BASKET_URL.
  const setUp = (organisation = 'Tessaloup') => {
    const basket = TestBed.inject(PermitBasketService);
    basket.open(profile(), organisation);
    return basket;
  };

  it('names the basket in each call about it', async () => {
    const basket = setUp();
    const item = { PromoID: 9, plate: 'X | Y', options: ['a', 'b'], name: '', price: 1 };
    const files = [new File(['x'], 'one.pdf'), new File(['y'], 'two.pdf')];
    basket.addToBasket({ ...item, files }).subscribe();
    const addition = server.expectOne(environment.BASKET_URL);
    // Files are compared by name, the other fields by their text, which turns the form into plain
    // pairs that toEqual can check together with their order.
    const form = [...(addition.request.body as FormData)].map(([name, value]) => [
      name,
      value instanceof File ? value.name : value,
    ]);
    // The session is 'none' because no answer has given one yet. The options are joined by a
    // comma, each file gets a numbered field of its own, and the item's name and price are not
    // sent.
    expect(form).toEqual([
      ['actions', 'addItem'],
      ['PromoID', '9'],
      ['userID', 'user 1'],
      ['fVehicules', 'X | Y'],
      ['basketSession', 'none'],
      ['options', 'a,b'],
      ['file_0', 'one.pdf'],
      ['file_1', 'two.pdf'],
    ]);

    // Set by hand, since the addition above is claimed but not answered. checkOut() is not
    // subscribed to here and its request still goes out; the session travels in its Authorization
    // header, not in the body.
    basket.basketSession = '77';
    basket.checkOut();
    const checkOut = server.expectOne(environment.BASKET_URL);
    expect(checkOut.request.body).toEqual({ params: { action: 'checkOut', userID: 1 } });
    expect(checkOut.request.headers.get('Authorization')).toBe('77');

    basket.clearBasket().subscribe();
    // The request still names session 77, although the basket has already let go of it: the next
    // line finds 'none' without any answer having been flushed.
    expect(server.expectOne(environment.BASKET_URL).request.body.params.session).toBe('77');
    expect(basket.basketSession).toBe('none');
  });

  it('reads prices, discounts, and the lines in the order of their keys', () => {
    const basket = setUp();
    basket.getBasket().subscribe();
    // JavaScript lists integer-like keys first, in ascending order, and then the other keys as
    // inserted: 2, 7, b. Hence the ids come out as 3, 2, 1, not in the order written here.
    server.expectOne(environment.BASKET_URL).flush({
      b: line({ id: 1, discountHappening: '0', fOgPrice: '20' }),
      7: line({ id: 2, discountHappening: '1', fOgPrice: '20' }),
      2: line({ id: 3 }),
    });
    // `fOgPrice` counts just where `discountHappening` is '1', as for id 2 with 20. With '0', or
    // with neither field, the original price is the current one, 12.5.
    expect(basket.basket().map(({ id, ogPrice }) => [id, ogPrice])).toEqual([
      [3, 12.5],
      [2, 20],
      [1, 12.5],
    ]);
    // Three lines at 12.5 make 37.5: the sum takes the current prices, not the original ones, and
    // adds them as numbers although they arrive as texts.
    expect(basket.price()).toBe(37.5);
  });

  it('drops a line only when the vendor has', () => {
    const basket = setUp();
    basket.getBasket().subscribe();
    // The lines may come as an array as well as an object with keys. The second one holds an
    // ampersand and a bar, which have to be encoded in the address when it is deleted.
    server.expectOne(environment.BASKET_URL).flush([line({}), line({ id: 6, fVehicules: 'A&B | C' })]);
    // Starts a deletion and returns its request unanswered, so that each call below can choose the
    // outcome. The line is looked up anew each time, which works because the refused deletion
    // leaves it in second place. The empty error handler keeps the expected failure from being
    // reported as unhandled.
    const remove = () => {
      basket.deleteBasketItem(basket.basket()[1] as BasketItem).subscribe({ error: () => undefined });
      return server.expectOne(({ url }) => url.includes('ID=6&fQte=-1&fVehicules=A%26B%20%7C%20C&'));
    };
    // After a failure both lines are still there; the same deletion, once accepted, leaves one.
    // Dropping the line before the answer would break the first expectation.
    remove().flush('', { status: 500, statusText: 'Down' });
    expect(basket.basket()).toHaveLength(2);
    remove().flush({});
    expect(basket.basket()).toHaveLength(1);
  });

  it('repeats an order as it stood when it was paid', () => {
    const basket = setUp(university);
    basket.getBasket().subscribe();
    server.expectOne(environment.BASKET_URL_QORA).flush([line({ fPanierWebGuid: 'Annuel' })]);
    basket.basketSession = '77';
    basket.PaymentOption = PermitPaymentOption.CreditCard;
    // finalize() returns the order as a value and sends nothing itself, or expectOne below would
    // find two requests. The session, the payment option and the period must be copied into it
    // here, because the basket is destroyed before the order is sent.
    const order = basket.finalize();
    basket.destroyBasket();
    sendAction(TestBed.inject(HttpClient), order).subscribe();
    const { request } = server.expectOne(environment.BASKET_URL_QORA);
    expect(request.headers.get('Authorization')).toBe('77');
    // The period comes from the line's `fPanierWebGuid`. toMatchObject leaves further parameters
    // of the order unchecked.
    expect(request.body.params).toMatchObject({ paymentOption: 'Carte de crédit', periode: 'Annuel' });
  });

  it.each([
    [[{ role: 'Employee' }, { role: 'Student' }], true],
    [[{ role: 'Student' }, { role: 'Employee' }], false],
    [undefined, false],
  ])('tells an employee by the first account of %j', (linkedAccounts, isEmployee) => {
    // The basket is opened for a town first and then again for the university, so the flag has to
    // follow the latest profile. The order of accounts matters: an employee's account in second
    // place does not count, and a profile without linked accounts is no employee.
    const basket = setUp();
    basket.open(profile({ linkedAccounts } as Partial<UserProfile>), university);
    expect(basket.qoraEmployee).toBe(isEmployee);
  });

  it('does not hand the basket of a former citizen on to the next', () => {
    const basket = setUp();
    // This addition is still under way when the citizen changes, which is the case that matters:
    // its late answer would bring session 77 into the next citizen's basket.
    basket.addToBasket({ PromoID: 9, plate: '', options: '', name: '', price: 1, files: null }).subscribe();
    const addition = server.expectOne(environment.BASKET_URL);
    TestBed.inject(MockStore).setState({ auth: { sub: 'bruno' } });
    basket.leave();
    basket.open(profile({ id: 'bruno' }), 'Tessaloup');
    // Flushing a cancelled request throws, hence the check. The test accepts either way of keeping
    // the session out, cancelling the request or ignoring its answer.
    if (!addition.cancelled) addition.flush({ session: 77 });
    expect(basket.basketSession).toBe('none');
  });

  it('keeps the basket for the same citizen and town only', () => {
    const basket = setUp();
    basket.basketSession = '77';
    // keep() has to come before leave(), which would otherwise drop the session. It is called
    // again before the second departure, so the result there depends on the town alone: same
    // citizen, but Lorimont in place of Tessaloup.
    basket.keep();
    basket.leave();
    basket.open(profile(), 'Tessaloup');
    expect(basket.basketSession).toBe('77');
    basket.keep();
    basket.leave();
    basket.open(profile(), 'Lorimont');
    expect(basket.basketSession).toBe('none');
  });
});

it.each([
  [university, environment.PERMIT_URL_QORA, 'QORA'],
  ['Tessaloup', environment.PERMIT_URL, 'TESSALOUP'],
  ['Lorimont', environment.PERMIT_URL, ''],
])('reads the catalogue of %s', (organisation, url, code) => {
  const service = TestBed.inject(NewPermitService);
  // getNewPermits() takes no arguments and reads both fields from the service, so they must be set
  // first. The ampersand in the id has to arrive as %26, or it would begin a new query parameter.
  Object.assign(service, { organisation, nuvikID: 'a&b' });
  service.getNewPermits().subscribe();
  server.expectOne(`${url}a%26b&permitTown=${code}`);
});

describe('VehiculeService', () => {
  const url = `${environment.VEHICULE_URL}7/vehicle`;
  // The order equals the id unless `changes` says otherwise, so a list written in ascending ids is
  // also in its proper order.
  const vehicle = (id: number, changes: Partial<Vehicle> = {}) =>
    ({ id, make: 'Honda', favorite: 0, order: id, ...changes }) as Vehicle;

  const setUp = () => {
    const service = TestBed.inject(VehiculeService);
    // Tells the service that its calls concern citizen 7. With -1, getVehicules() reads that
    // citizen's list; another id reads someone else's.
    service.assignValues('7');
    return service;
  };

  it('lets nothing wait for a request that never ends', () => {
    // The fake clock must be running before the service starts a timer, or advancing it later
    // would not reach that timer.
    vi.useFakeTimers();
    const service = setUp();
    service.getVehicules(-1).subscribe({ error: () => undefined });
    service.getVehicules(-1).subscribe({ error: () => undefined });
    // Reads do not queue behind each other: both are out at once. They stay unanswered, and the
    // deletion below goes out all the same.
    expect(server.match({ url, method: 'GET' })).toHaveLength(2);
    // Sent without a subscriber. The read after it is held back, as expectNone shows, until the
    // deletion is given up; 30 seconds on the clock are enough for that.
    service.deleteVehicule(2);
    service.getVehicules(-1).subscribe();
    server.expectOne({ url: `${url}/2`, method: 'DELETE' });
    server.expectNone({ url, method: 'GET' });
    vi.advanceTimersByTime(30_000);
    server.expectOne({ url, method: 'GET' });
    vi.useRealTimers();
  });

  it('sends one change after the other, also after a failure, and reads after them', () => {
    const service = setUp();
    // Three calls in a row, of which just the addition may go out at first. The deletion waits for
    // its end, and the read for the end of both.
    service.addVehicule(vehicle(1)).subscribe({ error: () => undefined });
    service.deleteVehicule(2);
    service.getVehicules(-1).subscribe();
    const addition = server.expectOne({ url, method: 'POST' });
    expect(addition.request.headers.get('Content-Type')).toBe(
      'application/x-www-form-urlencoded;charset=utf-8;',
    );
    expect(addition.request.headers.get('Authorization')).toBe(`Bearer ${privateSettings.VESK_API_TOKEN}`);
    // Another citizen does not wait for them.
    service.getVehicules('8').subscribe();
    // The queue belongs to one citizen: this read goes out while the changes of citizen 7 are
    // still pending.
    server.expectOne(`${environment.VEHICULE_URL}8/vehicle`);
    // A refusal is an answer, so the service does not look up whether the vehicle was added. It
    // moves on to the deletion, and the one read at the end is the one asked for above.
    addition.flush('', { status: 400, statusText: 'Refused' });
    server.expectOne({ url: `${url}/2`, method: 'DELETE' }).flush({});
    server.expectOne({ url, method: 'GET' });
  });

  // Each row gives a change, its method, and the list as it stands without and with that change.
  // The added vehicle comes back with 9 as id and order although 0 was sent, so it has to be
  // recognised by something other than those two.
  it.each<[string, (service: VehiculeService) => Observable<unknown>, string, Vehicle[], Vehicle[]]>([
    ['an addition', (service) => service.addVehicule(vehicle(0)), 'POST', [], [vehicle(9)]],
    ['a deletion', (service) => service.deleteVehicule(1), 'DELETE', [vehicle(1)], []],
    [
      'a star',
      (service) => service.updateVehicule(changeVehicle(1, { favorite: 1 })),
      'PUT',
      [vehicle(1)],
      [vehicle(1, { favorite: 1 })],
    ],
  ])('looks whether %s was made whose answer got lost', (_case, send, method, before, after) => {
    // Both outcomes run on the same service instance, so the first round must also leave nothing
    // behind that holds up the second.
    for (const [found, outcome] of [
      [before, 'failed'],
      [after, 'made'],
    ] as const) {
      const outcomes: string[] = [];
      send(setUp()).subscribe({ next: () => outcomes.push('made'), error: () => outcomes.push('failed') });
      // An update reads the current list before it sends the whole of it; an addition and a
      // deletion go out directly.
      if (method === 'PUT') server.expectOne({ url, method: 'GET' }).flush(before);
      // An error without a status leaves open whether the vendor made the change. The service
      // reads the list and decides by it: the old list means failure, the changed one success.
      server.expectOne((request) => request.method === method).error(new ProgressEvent('error'));
      server.expectOne({ url, method: 'GET' }).flush(found);
      expect(outcomes).toEqual([outcome]);
    }
  });

  it('changes nothing in a list that cannot be read', () => {
    const failed = vi.fn();
    setUp()
      .updateVehicule(changeVehicle(1, { favorite: 1 }))
      .subscribe({ error: failed });
    // An error with status 200 is what HttpClient reports for an answer whose body it cannot
    // parse. The list is asked for twice, and no PUT may follow: an unreadable list must not be
    // taken for an empty one and sent back.
    for (const _reading of ['before the change', 'after it'])
      server
        .expectOne({ url, method: 'GET' })
        .error(new ProgressEvent('error'), { status: 200, statusText: 'OK' });
    expect(failed).toHaveBeenCalled();
  });

  it.each([
    ['a star', changeVehicle(2, { favorite: 1 }), [vehicle(1), vehicle(2, { favorite: 1 }), vehicle(3)]],
    [
      'an edit',
      changeVehicle(2, { make: 'Ford' }),
      [vehicle(1, { favorite: 1 }), vehicle(2, { make: 'Ford' }), vehicle(3)],
    ],
    [
      'a new order',
      arrangeLike([vehicle(2), vehicle(1)]),
      [vehicle(2, { order: 0 }), vehicle(1, { order: 1, favorite: 1 }), vehicle(3, { order: 2 })],
    ],
  ])('keeps what another device has added when it sends %s', (_case, change, expected) => {
    setUp().updateVehicule(change);
    // The list as it stands at the vendor: vehicle 1 has the star, and vehicle 3 is missing from
    // the new order. A star for 2 takes that of 1, an edit leaves it, and the arrangement 2, 1
    // puts the unknown 3 last with order 2.
    server.expectOne({ url, method: 'GET' }).flush([vehicle(1, { favorite: 1 }), vehicle(2), vehicle(3)]);
    // The PUT goes out after the list has been read, with the whole list as JSON text in its body.
    expect(JSON.parse(server.expectOne({ url, method: 'PUT' }).request.body)).toEqual(expected);
  });
});
