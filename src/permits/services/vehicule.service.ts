import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { formType, type Vehicle, vendorToken, vendorUrl } from '@features/parking';
import {
  AsyncSubject,
  BehaviorSubject,
  catchError,
  concatMap,
  EMPTY,
  finalize,
  first,
  type Observable,
  Subject,
  switchMap,
  tap,
} from 'rxjs';

/**
 * The citizen's vehicles at the parking vendor. Changes go out one after the other, also when nobody listens, and
 * a reading waits for those before it.
 */
@Injectable({ providedIn: 'root' })
export class VehiculeService {
  private readonly http = inject(HttpClient);
  private readonly headers = { ...formType, ...vendorToken };
  private readonly changes = new Subject<Observable<unknown>>();
  private readonly pending = new BehaviorSubject(0);
  private user = '';

  constructor() {
    this.changes.pipe(concatMap((change) => change)).subscribe();
  }

  assignValues(user: string): void {
    this.user = user;
  }

  /** Of the citizen who was named last, when given -1. */
  getVehicules(user: string | -1): Observable<Vehicle[]> {
    if (user !== -1) this.assignValues(user);
    const { url } = this;
    return this.pending.pipe(
      first((count) => count === 0),
      switchMap(() => this.http.get<Vehicle[]>(url)),
    );
  }

  addVehicule(vehicle: Vehicle): Observable<unknown> {
    return this.send(this.http.post(this.url, JSON.stringify(vehicle), { headers: this.headers }));
  }

  updateVehicule(vehicles: readonly Vehicle[]): Observable<unknown> {
    return this.send(this.http.put(this.url, JSON.stringify(vehicles), { headers: this.headers }));
  }

  deleteVehicule(id: number): Observable<unknown> {
    return this.send(this.http.delete(`${this.url}/${id}`));
  }

  private get url(): string {
    return vendorUrl`${this.user}/vehicle`;
  }

  private send(change: Observable<unknown>): Observable<unknown> {
    const answer = new AsyncSubject<unknown>();
    this.pending.next(this.pending.value + 1);
    this.changes.next(
      change.pipe(
        tap({
          next: (value) => answer.next(value),
          error: (failure: unknown) => answer.error(failure),
          complete: () => answer.complete(),
        }),
        catchError(() => EMPTY),
        finalize(() => this.pending.next(this.pending.value - 1)),
      ),
    );
    return answer;
  }
}
