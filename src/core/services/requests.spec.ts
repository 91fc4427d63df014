import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { authReducer } from '@core/store/auth/auth.reducer';
import { globalReducer } from '@core/store/global/global.reducer';
import { initialGlobalState } from '@core/store/global/global.state';
import { environment } from '@environments';
import { CardType } from '@models';
import { provideStore } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, of } from 'rxjs';
import { UserCardsServiceImpl } from './cards/user-cards.service.impl';
import { CollectionsServiceImpl } from './collections/collections.service.impl';
import { EventsServiceImpl } from './events/events.service.impl';
import { GeoidServiceImpl } from './location/location.services.impl';
import { TovantaBusinessServiceImpl } from './market/tovanta-business.service.impl';
import { MessageService } from './message/message.service';
import { NewsServiceImpl } from './news/news.service.impl';
import { NotificationSettingsServiceImpl } from './notification-settings/notification-settings.service.impl';
import { OrganisationServiceImpl } from './organisation/organisation.service.impl';
import { UserReceiptsServiceImpl } from './user-receipts/user-receipts.service.impl';
import { WINDOW } from './window';

const vell = { 'x-nuvik-provider': 'Vell' };
const address = { streetAddress: '12 rue "A&B"', city: 'Saint-Éloi', postalCode: 'H2X 1Y4' };
const encodedAddress = 'streetAddress=12%20rue%20%22A%26B%22&city=Saint-%C3%89loi&postCode=H2X%201Y4';

let http: HttpTestingController;
const showError = vi.fn();
const page = { location: { hostname: '' } };

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore(
        { auth: authReducer, global: globalReducer },
        { initialState: { global: { ...initialGlobalState, language: 'en' } } },
      ),
      CollectionsServiceImpl,
      EventsServiceImpl,
      GeoidServiceImpl,
      NewsServiceImpl,
      NotificationSettingsServiceImpl,
      OrganisationServiceImpl,
      TovantaBusinessServiceImpl,
      UserCardsServiceImpl,
      UserReceiptsServiceImpl,
      { provide: MessageService, useValue: { error: showError } },
      { provide: TranslateService, useValue: { get: (key: string) => of(key) } },
      { provide: WINDOW, useValue: page },
    ],
  });
  http = TestBed.inject(HttpTestingController);
  showError.mockClear();
});

afterEach(() => http.verify());

const cases: [string, () => Observable<unknown>, Record<string, string>?][] = [
  [
    'GET /service-state/collect/pdf?year=2024&area=&logo=https%3A%2F%2Fa.example%2Fl.png%3Fw%3D1%26h%3D2',
    () =>
      TestBed.inject(CollectionsServiceImpl).getCollectionsPDF(2024, '', 'https://a.example/l.png?w=1&h=2'),
    vell,
  ],
  [
    'GET /organisations/calendars/events?from=20240501T000000&to=20240531T235959',
    () =>
      TestBed.inject(EventsServiceImpl).getCalendarEvents(
        new Date(2024, 4, 1),
        new Date(2024, 4, 31, 23, 59, 59),
      ),
    vell,
  ],
  [
    'GET /configurations/core',
    () => TestBed.inject(UserCardsServiceImpl).getAllCoreConfig(),
    { 'x-organisation': 'ALL' },
  ],
  [
    'PATCH /cards/family/renew/C1/user/M%2F1',
    () =>
      TestBed.inject(UserCardsServiceImpl).familyPatchRenewalCard(
        { _id: 'C1', cardType: CardType.CITIZEN } as never,
        'M/1',
      ),
  ],
  [
    'GET /cards/wallet/pass/generate/P?passType=ios&cardType=CITIZEN',
    () => TestBed.inject(UserCardsServiceImpl).addToAppWallet('P', CardType.CITIZEN, 'ios'),
  ],
  [
    `GET /address?${encodedAddress}`,
    () => TestBed.inject(GeoidServiceImpl).searchAddress({ ...address, unit: '' }),
  ],
  [
    `GET /address?forceSearch=true&${encodedAddress}&unit=4`,
    () => TestBed.inject(GeoidServiceImpl).forceSearchAddress({ ...address, unit: '4' }),
  ],
  [
    'GET /address/search?query=12%20rue%20%23%2B',
    () => TestBed.inject(GeoidServiceImpl).searchAddressQuery('12 rue #+'),
  ],
  [
    'GET /market/vendor/VILLE/shops?onHomepage=true&digest=true&sort=distance&page=1&limit=100',
    () =>
      TestBed.inject(TovantaBusinessServiceImpl).getShopsByOrganisation('VILLE', {
        distance: 0,
        onHomepage: true,
        digest: true,
        limit: 100,
      }),
  ],
  [
    'GET /market/vendor/VILLE/shops?category=BAKERY%2CCAFE&distance=25&sort=name&page=1&limit=100&search=p%C3%A2te+%26+pain',
    () =>
      TestBed.inject(TovantaBusinessServiceImpl).getShopsByOrganisation('VILLE', {
        categories: ['BAKERY', 'CAFE'],
        distance: 25,
        sort: 'name',
        page: 3,
        search: 'pâte & pain',
      }),
  ],
  ['GET /news/T/en-CA', () => TestBed.inject(NewsServiceImpl).getNews('T')],
  ['GET /payments/history?page=1&limit=10', () => TestBed.inject(UserReceiptsServiceImpl).getUserReceipts()],
  [
    'GET /contents/menu',
    () => TestBed.inject(OrganisationServiceImpl).getOrganisationNavigation('VILLE'),
    { 'x-organisation': 'VILLE' },
  ],
];

it.each(cases)('%s', (expected, call, headers = {}) => {
  call().subscribe();
  const { request } = http.expectOne(() => true);
  expect(`${request.method} ${request.urlWithParams}`).toBe(
    expected.replace(' ', ` ${environment.API_GATEWAY_URL}`),
  );
  expect(
    Object.fromEntries(request.headers.keys().map((key) => [key.toLowerCase(), request.headers.get(key)])),
  ).toEqual(headers);
});

it('tints the collections of every day that has some, and keeps unknown colours', () => {
  const collects = [{ color: '#6AB547' }, { color: '#6ab547' }];
  const answer = vi.fn();
  TestBed.inject(CollectionsServiceImpl).getNextCollections('Nord').subscribe(answer);
  http.expectOne(() => true).flush([{ date: '1', collects }, { date: '2', collects }, { date: '3' }]);
  const expected = [{ color: '#E1F0D5' }, { color: '#6ab547' }];
  expect(answer).toHaveBeenCalledWith([
    { date: '1', collects: expected },
    { date: '2', collects: expected },
    { date: '3', collects: undefined },
  ]);
});

it.each([
  ['20240507T153045', new Date(2024, 4, 7, 15, 30)],
  ['2024-05-07T15:30:45.120', new Date(2024, 4, 7, 15, 30)],
  ['20240507', new Date(2024, 4, 7)],
  ['20240507T153045Z', new Date(Date.UTC(2024, 4, 7, 15, 30))],
  ['20240507T153045-0400', new Date(Date.UTC(2024, 4, 7, 19, 30))],
  ['2024-05-07T15:30:00+05:30', new Date(Date.UTC(2024, 4, 7, 10, 0))],
])('reads the event time %s', (start, expected) => {
  const read: Date[] = [];
  const service = TestBed.inject(EventsServiceImpl);
  service.getCalendarEvents(new Date(), new Date()).subscribe(({ events }) => read.push(events[0].start));
  http.expectOne(() => true).flush({ events: [{ start, end: start }] });
  service.getUpcomingEvents(3).subscribe(([event]) => read.push(event.end));
  http.expectOne(() => true).flush([{}, { events: [{ start, end: start }] }]);
  expect(read).toEqual([expected, expected]);
});

it('shows why the notices could not be read and goes on with none', () => {
  const answer = vi.fn();
  const getNotifications = () => TestBed.inject(NotificationSettingsServiceImpl).getNotifications();
  getNotifications().subscribe(answer);
  http
    .expectOne(() => true)
    .flush({ messages: ['first', 'second'] }, { status: 500, statusText: 'Server Error' });
  expect(showError.mock.calls).toEqual([['first'], ['second']]);

  getNotifications().subscribe(answer);
  http.expectOne(() => true).error(new ProgressEvent('error'));
  expect(showError).toHaveBeenLastCalledWith('common.errors.noticesNotLoaded');
  expect(answer.mock.calls).toEqual([[[]], [[]]]);
});

it.each([
  ['uat-admin-city.nuvik.example', 'city'],
  ['uat-city.nuvik.example', 'city'],
  ['city-dev-.nuvik.example', 'city-dev-'],
  ['lorimont.example', 'lorimont'],
  ['nuvik.example', undefined],
])('finds the subdomain of %s', (hostname, expected) => {
  page.location.hostname = hostname;
  let subdomain: string | undefined;
  TestBed.inject(OrganisationServiceImpl)
    .getSubdomain()
    .subscribe((found) => (subdomain = found));
  expect(subdomain).toBe(expected);
});
