import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { AddressSearch, CivicAddress, Position } from '@models';
import { BehaviorSubject, defer, firstValueFrom, map, type Observable } from 'rxjs';
import { readWallet } from '../cards/read-wallet';
import { gatewayUrl } from '../gateway';
import { WINDOW } from '../window';
import { readBrowserPosition } from './browser-position';
import { GeoidService, GeolocationService } from './location.services';

@Injectable()
export class GeolocationServiceImpl extends GeolocationService {
  private readonly window = inject(WINDOW);
  private readonly location = new BehaviorSubject<Position | undefined>(undefined);
  readonly location$ = this.location.asObservable();

  private isGeolocationGranted = false;
  /** Once set, no position is asked for until the page loads again. */
  private isLocationServicesDiabled = false;

  getCurrentPosition(): Observable<Position | undefined> {
    return defer(() => this.readPosition());
  }

  getIsLocationServiceDisabled(): boolean {
    return this.isLocationServicesDiabled;
  }

  private async readPosition(): Promise<Position | undefined> {
    if (this.isLocationServicesDiabled) return undefined;
    try {
      this.isGeolocationGranted ||= await this.askPermission();
      if (!this.isGeolocationGranted) return undefined;

      const { Geolocation } = await import('@capacitor/geolocation');
      const { coords } = await Geolocation.getCurrentPosition();
      const position = { lat: coords.latitude, lng: coords.longitude };
      this.location.next(position);
      return position;
    } catch {
      this.isLocationServicesDiabled = true;
      this.isGeolocationGranted = false;
      return undefined;
    }
  }

  /** Fails when the location services are switched off; a refusal is an answer like any other. */
  private async askPermission(): Promise<boolean> {
    if (Capacitor.getPlatform() === 'web') {
      return !!(await firstValueFrom(readBrowserPosition(this.window)));
    }
    const { Geolocation } = await import('@capacitor/geolocation');
    const { location } = await Geolocation.checkPermissions();
    if (location !== 'prompt' && location !== 'prompt-with-rationale') return location === 'granted';
    return Geolocation.requestPermissions().then(
      (answer) => answer.location === 'granted',
      () => false,
    );
  }
}

@Injectable()
export class GeoidServiceImpl extends GeoidService {
  private readonly http = inject(HttpClient);

  searchAddress(search: AddressSearch): Observable<CivicAddress[]> {
    return this.search(gatewayUrl`/address?`, search);
  }

  forceSearchAddress(search: AddressSearch): Observable<CivicAddress[]> {
    return this.search(gatewayUrl`/address?forceSearch=true&`, search);
  }

  searchAddressQuery(text: string): Observable<CivicAddress[]> {
    return this.http.get<CivicAddress[]>(gatewayUrl`/address/search?query=${text}`);
  }

  forceSearchAddressQuery(text: string): Observable<CivicAddress[]> {
    return this.http.get<CivicAddress[]>(gatewayUrl`/address/search?forceSearch=true&query=${text}`);
  }

  getAddressFromPosition(latitude: number, longitude: number): Observable<CivicAddress[]> {
    return this.http.get<CivicAddress[]>(gatewayUrl`/address/geopos?lat=${latitude}&lng=${longitude}`);
  }

  getUserCardsLength(): Observable<number> {
    return readWallet(this.http, gatewayUrl`/cards`).pipe(map(({ cards }) => cards.length));
  }

  private search(
    url: string,
    { streetAddress, city, postalCode, unit }: AddressSearch,
  ): Observable<CivicAddress[]> {
    const query = Object.entries({ streetAddress, city, postCode: postalCode, ...(unit && { unit }) })
      .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
      .join('&');
    return this.http.get<CivicAddress[]>(url + query);
  }
}
