import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { isRefusal } from '@core/services/failure';
import {
  formType,
  readVehicle,
  type Vehicle,
  vendorToken,
  vendorUrl,
  whateverItSays,
} from '@features/parking';
import {
  AsyncSubject,
  catchError,
  concat,
  defer,
  EMPTY,
  ignoreElements,
  map,
  type Observable,
  of,
  switchMap,
  throwError,
  timeout,
} from 'rxjs';
import { vehicleText } from '../permit-rules';
import type { VehicleChange } from '../vehicles/vehicle-changes';

/** Beyond this nobody waits for a request: what stands behind it would never go out. */
const patience = 30_000;

/**
 * The citizen's vehicles at the parking vendor. Changes go out one after the other, for each citizen apart, and also
 * when nobody listens. Readings wait for the changes before them.
 */
@Injectable({ providedIn: 'root' })
export class VehiculeService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly headers = { ...formType, ...vendorToken };
  /** The end of the last change, by address. */
  private readonly changes = new Map<string, Observable<never>>();
  private user = '';

  assignValues(user: string): void {
    this.user = user;
  }

  /** Of the citizen who was named last, when given -1. */
  getVehicules(user: string | -1): Observable<Vehicle[]> {
    if (user !== -1) this.assignValues(user);
    const { url } = this;
    return defer(() => this.afterChanges(url, this.read(url)));
  }

  addVehicule(vehicle: Vehicle): Observable<unknown> {
    const { url } = this;
    const addition$ = this.http.post(url, JSON.stringify(vehicle), { headers: this.headers });
    return this.send(url, addition$.pipe(whateverItSays()), (vehicles) =>
      vehicles.some((other) => vehicleText(other) === vehicleText(vehicle)),
    );
  }

  updateVehicule(change: VehicleChange): Observable<unknown> {
    const { url } = this;
    const update$ = this.read(url).pipe(
      switchMap((vehicles) =>
        this.http
          .put(url, JSON.stringify(change(vehicles)), { headers: this.headers })
          .pipe(whateverItSays()),
      ),
    );
    return this.send(
      url,
      update$,
      (vehicles) => JSON.stringify(change(vehicles)) === JSON.stringify(vehicles),
    );
  }

  deleteVehicule(id: number): Observable<unknown> {
    const { url } = this;
    return this.send(
      url,
      this.http.delete(`${url}/${id}`).pipe(whateverItSays()),
      (vehicles) => !vehicles.some((vehicle) => vehicle.id === id),
    );
  }

  private get url(): string {
    return vendorUrl`${this.user}/vehicle`;
  }

  private read(url: string): Observable<Vehicle[]> {
    return this.http.get<Vehicle[]>(url).pipe(map((vehicles) => vehicles.map(readVehicle)));
  }

  /** Without a clear answer the list shows whether the change was made. */
  private send(
    url: string,
    change$: Observable<unknown>,
    isMade: (vehicles: Vehicle[]) => boolean,
  ): Observable<unknown> {
    const session = this.sessions.hold();
    const answer = new AsyncSubject<unknown>();
    const unlessMade = (failure: unknown) =>
      session.send(this.read(url)).pipe(
        timeout(patience),
        map(isMade),
        catchError(() => of(false)),
        switchMap((wasMade) => (wasMade ? of(undefined) : throwError(() => failure))),
      );
    this.afterChanges(url, change$)
      .pipe(
        catchError((failure: unknown) =>
          isRefusal(failure) ? throwError(() => failure) : unlessMade(failure),
        ),
      )
      .subscribe(answer);
    this.changes.set(
      url,
      answer.pipe(
        ignoreElements(),
        catchError(() => EMPTY),
      ),
    );
    return answer;
  }

  private afterChanges<Answer>(url: string, request$: Observable<Answer>): Observable<Answer> {
    const session = this.sessions.hold();
    return concat(this.changes.get(url) ?? EMPTY, session.send(request$).pipe(timeout(patience)));
  }
}
