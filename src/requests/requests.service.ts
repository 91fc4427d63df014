/*
 * Turns the calls of the request screens into HTTP requests to the gateway and passes the answers
 * on as they come. It keeps no state and handles no errors, so callers normalise the records,
 * retry and tell the citizen. The observables are cold: a request goes out on subscribing, and
 * again on subscribing anew.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl, upload } from '@core/services/gateway';
import type {
  CitizenRequest,
  CivicAddress,
  CreateRequestPayload,
  CreateRequestResult,
  RequestCategoryRecord,
  RequestState,
} from '@models';
import { type Observable, throwError } from 'rxjs';

/** Some organisations' back ends wrap the list and count along. */
export type RequestListAnswer = CitizenRequest[] | { requests?: CitizenRequest[]; total?: number } | null;

/** The position lookup answers one address, several, or a line of text. */
export type PositionAnswer = Partial<CivicAddress> | Partial<CivicAddress>[] | string | null;

@Injectable({ providedIn: 'root' })
export class RequestsV2Service {
  private readonly http = inject(HttpClient);

  getRequestCategories(search = ''): Observable<RequestCategoryRecord[]> {
    // A search of blanks alone sends no parameter at all; ' road ' is sent as 'road'.
    const params = search.trim() ? { search: search.trim() } : undefined;
    return this.http.get<RequestCategoryRecord[]>(gatewayUrl`/request-v2/request-category`, { params });
  }

  getRequestStatuses(): Observable<RequestState[]> {
    return this.http.get<RequestState[]>(gatewayUrl`/request-v2/request-status`);
  }

  getRequestList(status?: string, category?: string): Observable<RequestListAnswer> {
    // Spreading an empty string or undefined adds nothing, so a filter that is not set stays out
    // of the query.
    const params = { ...(status && { status }), ...(category && { category }) };
    return this.http.get<RequestListAnswer>(gatewayUrl`/request-v2/request`, { params });
  }

  createRequest(payload: CreateRequestPayload): Observable<CreateRequestResult> {
    return this.http.post<CreateRequestResult>(gatewayUrl`/request-v2/request`, payload);
  }

  uploadFile(file: File): Observable<string[]> {
    return upload(this.http, gatewayUrl`/requests/fileupload/temp`, file);
  }

  getAddressFromCoordinates(latitude?: number | null, longitude?: number | null): Observable<PositionAnswer> {
    // The loose comparison catches null and undefined but lets 0 through, which is a valid
    // coordinate. The failure reaches the subscriber as a plain string.
    if (latitude == null || longitude == null) return throwError(() => 'Latitude and Longitude are required');
    return this.http.get<PositionAnswer>(gatewayUrl`/address/geopos?lat=${latitude}&lng=${longitude}`);
  }
}
