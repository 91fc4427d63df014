import type { AddressSearch, CivicAddress, Position } from '@models';
import type { Observable } from 'rxjs';

export abstract class GeolocationService {
  /** The last position obtained. */
  abstract readonly location$: Observable<Position | undefined>;
  /** Emits once and never fails; undefined when there is no position. */
  abstract getCurrentPosition(): Observable<Position | undefined>;
  abstract getIsLocationServiceDisabled(): boolean;
}

/** The gateway's register of civic addresses. */
export abstract class GeoidService {
  abstract searchAddress(search: AddressSearch): Observable<CivicAddress[]>;
  abstract forceSearchAddress(search: AddressSearch): Observable<CivicAddress[]>;
  abstract searchAddressQuery(text: string): Observable<CivicAddress[]>;
  abstract forceSearchAddressQuery(text: string): Observable<CivicAddress[]>;
  abstract getAddressFromPosition(latitude: number, longitude: number): Observable<CivicAddress[]>;
  abstract getUserCardsLength(): Observable<number>;
}
