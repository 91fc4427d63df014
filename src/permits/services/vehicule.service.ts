import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { formType, type Vehicle, vendorToken, vendorUrl } from '@features/parking';
import {
  AsyncSubject,
  catchError,
  concat,
  defer,
  EMPTY,
  ignoreElements,
  type Observable,
  switchMap,
  timeout,
} from 'rxjs';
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
    return defer(() => this.afterChanges(url, this.http.get<Vehicle[]>(url)));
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

  private send<Answer>(url: string, change$: Observable<Answer>): Observable<Answer> {
    const answer = new AsyncSubject<Answer>();
    this.afterChanges(url, change$).subscribe(answer);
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
