import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import { firstValueFrom } from 'rxjs';
import { WINDOW } from '../window';
import { GeolocationServiceImpl } from './location.services.impl';

vi.mock('@capacitor/geolocation', () => ({
  Geolocation: { checkPermissions: vi.fn(), requestPermissions: vi.fn(), getCurrentPosition: vi.fn() },
}));

const { checkPermissions, requestPermissions, getCurrentPosition } = vi.mocked(Geolocation);
const here = { coords: { latitude: 45.5, longitude: -73.6 } } as GeolocationPosition;
const position = { lat: 45.5, lng: -73.6 };
const askBrowser = vi.fn();

const create = (platform: string) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      GeolocationServiceImpl,
      { provide: WINDOW, useValue: { navigator: { geolocation: { getCurrentPosition: askBrowser } } } },
    ],
  });
  return TestBed.inject(GeolocationServiceImpl);
};

beforeEach(() => {
  vi.resetAllMocks();
  getCurrentPosition.mockResolvedValue(here);
});

afterEach(() => vi.restoreAllMocks());

const granted = { location: 'granted', coarseLocation: 'granted' } as const;
const denied = { location: 'denied', coarseLocation: 'denied' } as const;
const prompt = { location: 'prompt', coarseLocation: 'prompt' } as const;

interface PhoneCase {
  name: string;
  check: () => Promise<typeof granted | typeof denied | typeof prompt>;
  request?: () => Promise<typeof granted | typeof denied>;
  read?: () => Promise<GeolocationPosition>;
  found: boolean;
  disabled: boolean;
  /** How often two calls in a row check the permission. */
  checks: number;
}

it.each<PhoneCase>([
  { name: 'granted', check: async () => granted, found: true, disabled: false, checks: 1 },
  { name: 'denied', check: async () => denied, found: false, disabled: false, checks: 2 },
  {
    name: 'asked and granted',
    check: async () => prompt,
    request: async () => granted,
    found: true,
    disabled: false,
    checks: 1,
  },
  {
    name: 'asked and refused',
    check: async () => prompt,
    request: async () => denied,
    found: false,
    disabled: false,
    checks: 2,
  },
  {
    name: 'asked in vain',
    check: async () => prompt,
    request: () => Promise.reject(new Error()),
    found: false,
    disabled: false,
    checks: 2,
  },
  {
    name: 'switched off',
    check: () => Promise.reject(new Error()),
    found: false,
    disabled: true,
    checks: 1,
  },
  {
    name: 'granted but unreadable',
    check: async () => granted,
    read: () => Promise.reject(new Error()),
    found: false,
    disabled: true,
    checks: 1,
  },
])('phone, location $name', async ({ check, request, read, found, disabled, checks }) => {
  checkPermissions.mockImplementation(check);
  if (request) requestPermissions.mockImplementation(request);
  if (read) getCurrentPosition.mockImplementation(read);
  const service = create('ios');
  const expected = found ? position : undefined;

  expect(await firstValueFrom(service.getCurrentPosition())).toEqual(expected);
  expect(await firstValueFrom(service.getCurrentPosition())).toEqual(expected);
  expect(await firstValueFrom(service.location$)).toEqual(expected);
  expect(service.getIsLocationServiceDisabled()).toBe(disabled);
  expect(checkPermissions).toHaveBeenCalledTimes(checks);
});

it('asks the browser again after a refusal, and no more once it agreed', async () => {
  const service = create('web');
  askBrowser.mockImplementationOnce((_found, refused) => refused());
  expect(await firstValueFrom(service.getCurrentPosition())).toBeUndefined();

  askBrowser.mockImplementation((found) => found(here));
  expect(await firstValueFrom(service.getCurrentPosition())).toEqual(position);
  expect(await firstValueFrom(service.getCurrentPosition())).toEqual(position);
  expect(askBrowser).toHaveBeenCalledTimes(2);
});
