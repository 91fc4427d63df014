/*
 * Gives the app one access point to the gateway's classic requests and to the browser's position.
 * Callers inject the abstract class, which resolves to the implementation below, so another
 * implementation can be provided under the same token without touching them. The methods keep no
 * state here: each builds its address and passes the work to HttpClient or a shared helper.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl, readCoreConfig, readPage, upload } from '@core/services/gateway';
import { readBrowserPosition } from '@core/services/location/browser-position';
import { WINDOW } from '@core/services/window';
import type {
  ClassicRequest,
  ClassicRequestCategory,
  CoreConfig,
  CreateClassicRequestPayload,
  Page,
} from '@models';
import type { Observable } from 'rxjs';

/**
 * The factory reads the implementation only when the service is first injected. That delay is
 * needed, because the implementation is declared further down and extends this class, so it does
 * not exist yet when this decorator is evaluated.
 */
@Injectable({ providedIn: 'root', useFactory: () => inject(RequestsServiceImpl) })
export abstract class RequestsService {
  /**
   * Defaults cannot stand on an abstract method; the implementation sets them.
   */
  abstract getRequests(page?: number, limit?: number): Observable<Page<ClassicRequest>>;
  abstract getRequestsNearMe(): Observable<ClassicRequest[]>;
  abstract getRequest(id: string): Observable<ClassicRequest>;
  abstract getRequestCategories(): Observable<ClassicRequestCategory[]>;
  abstract postRequestImage(file: File): Observable<string[]>;
  abstract postRequest(payload: CreateClassicRequestPayload): Observable<ClassicRequest>;
  abstract getAllCoreConfig(): Observable<CoreConfig>;
  /** Never fails: emits undefined when the browser gives no position. */
  abstract getLocation(): Observable<GeolocationPosition | undefined>;
}

/**
 * It is not exported, so other modules can reach it only through the abstract token. It needs its
 * own registration because the factory above injects it.
 */
@Injectable({ providedIn: 'root' })
class RequestsServiceImpl extends RequestsService {
  private readonly http = inject(HttpClient);
  private readonly window = inject(WINDOW);

  /**
   * Called without arguments, it asks for "/requests?page=1&limit=10"; pages count from 1.
   */
  getRequests(page = 1, limit = 10): Observable<Page<ClassicRequest>> {
    return readPage(this.http, gatewayUrl`/requests?page=${page}&limit=${limit}`);
  }

  getRequestsNearMe(): Observable<ClassicRequest[]> {
    // HttpClient sends nothing until someone subscribes, and every further subscription sends the
    // call again.
    return this.http.get<ClassicRequest[]>(gatewayUrl`/requests/nearMe`);
  }

  getRequest(id: string): Observable<ClassicRequest> {
    return this.http.get<ClassicRequest>(gatewayUrl`/requests/${id}`);
  }

  getRequestCategories(): Observable<ClassicRequestCategory[]> {
    return this.http.get<ClassicRequestCategory[]>(gatewayUrl`/requests/categories`);
  }

  postRequestImage(file: File): Observable<string[]> {
    return upload(this.http, gatewayUrl`/requests/fileupload/temp`, file);
  }

  postRequest(payload: CreateClassicRequestPayload): Observable<ClassicRequest> {
    // As with any HttpClient call, subscribing twice would post the request twice.
    return this.http.post<ClassicRequest>(gatewayUrl`/requests`, payload);
  }

  getAllCoreConfig(): Observable<CoreConfig> {
    return readCoreConfig(this.http);
  }

  getLocation(): Observable<GeolocationPosition | undefined> {
    // The window is injected rather than taken from the global scope, so a test can supply its
    // own.
    return readBrowserPosition(this.window);
  }
}
