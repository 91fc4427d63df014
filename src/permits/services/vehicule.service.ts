import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { formType, type Vehicle, vendorToken, vendorUrl } from '@features/parking';
import { AsyncSubject, catchError, concatMap, EMPTY, type Observable, Subject, tap } from 'rxjs';

/**
 * The citizen's vehicles at the parking vendor. Calls go out one after the other, also when nobody listens, so
 * that a list sent after an addition knows it, and a reading shows all that was sent before.
 */
@Injectable({ providedIn: 'root' })
export class VehiculeService {
  private readonly http = inject(HttpClient);
  private readonly calls = new Subject<Observable<unknown>>();
  private user = '';

  constructor() {
    this.calls.pipe(concatMap((call) => call)).subscribe();
  }

  assignValues(user: string): void {
    this.user = user;
  }

  /** Of the citizen who was named last, when given -1. */
  getVehicules(user: string | -1): Observable<Vehicle[]> {
    if (user !== -1) this.assignValues(user);
    return this.send(this.http.get<Vehicle[]>(this.url));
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

  private readonly headers = { ...formType, ...vendorToken };

  private get url(): string {
    return vendorUrl`${this.user}/vehicle`;
  }

  private send<Answer>(call: Observable<Answer>): Observable<Answer> {
    const answer = new AsyncSubject<Answer>();
    this.calls.next(
      call.pipe(
        tap(answer),
        catchError(() => EMPTY),
      ),
    );
    return answer;
  }
}
