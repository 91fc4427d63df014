import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { formType, type Vehicle, vendorToken, vendorUrl } from '@features/parking';
import {
  AsyncSubject,
  catchError,
  concatMap,
  defer,
  EMPTY,
  groupBy,
  mergeMap,
  type Observable,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import type { VehicleChange } from '../vehicles/vehicle-changes';

/**
 * The citizen's vehicles at the parking vendor. Readings and changes go out one after the other, for each citizen
 * apart, and changes also when nobody listens.
 */
@Injectable({ providedIn: 'root' })
export class VehiculeService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly headers = { ...formType, ...vendorToken };
  private readonly requests = new Subject<{ url: string; request$: Observable<unknown> }>();
  private user = '';

  constructor() {
    this.requests
      .pipe(
        groupBy(({ url }) => url),
        mergeMap((line) => line.pipe(concatMap(({ request$ }) => request$))),
      )
      .subscribe();
  }

  assignValues(user: string): void {
    this.user = user;
  }

  /** Of the citizen who was named last, when given -1. */
  getVehicules(user: string | -1): Observable<Vehicle[]> {
    if (user !== -1) this.assignValues(user);
    const { url } = this;
    return defer(() => this.send(url, this.http.get<Vehicle[]>(url)));
  }

  addVehicule(vehicle: Vehicle): Observable<unknown> {
    const { url } = this;
    return this.send(url, this.http.post(url, JSON.stringify(vehicle), { headers: this.headers }));
  }

  updateVehicule(change: VehicleChange): Observable<unknown> {
    const { url } = this;
    const update$ = this.http
      .get<Vehicle[]>(url)
      .pipe(
        switchMap((vehicles) =>
          this.http.put(url, JSON.stringify(change(vehicles)), { headers: this.headers }),
        ),
      );
    return this.send(url, update$);
  }

  deleteVehicule(id: number): Observable<unknown> {
    const { url } = this;
    return this.send(url, this.http.delete(`${url}/${id}`));
  }

  private get url(): string {
    return vendorUrl`${this.user}/vehicle`;
  }

  private send<Answer>(url: string, request$: Observable<Answer>): Observable<Answer> {
    const session = this.sessions.hold();
    const answer = new AsyncSubject<Answer>();
    this.requests.next({
      url,
      request$: session.send(request$).pipe(
        // Not the subject itself: `tap` would subscribe to it as well, and leave its failures unhandled.
        tap({
          next: (value) => answer.next(value),
          error: (failure: unknown) => answer.error(failure),
          complete: () => answer.complete(),
        }),
        catchError(() => EMPTY),
      ),
    });
    return answer;
  }
}
