import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { readVehicle, type Vehicle, withoutCards } from '@features/parking';
import type { UserProfile } from '@models';
import { map, type Observable } from 'rxjs';
import type { PermitsAnswer } from '../permit-records';
import { askForPermits, permitUrl, sendAction } from './permit-endpoint';

/** The citizen at the permit vendor, with the permits and the vehicles that it knows. */
@Injectable({ providedIn: 'root' })
export class MyPermitService {
  private readonly http = inject(HttpClient);

  organisation = '';
  nuvikID = '';

  /** Makes the citizen known to the vendor; nothing waits for that. */
  getUsers(user: UserProfile): void {
    this.ask({ action: 'getUser', user: withoutCards(user), city: this.organisation }).subscribe({
      error: () => undefined,
    });
  }

  getPermits(): Observable<PermitsAnswer> {
    return sendAction(this.http, askForPermits(this.nuvikID, this.organisation));
  }

  getVehicles(): Observable<Vehicle[]> {
    return this.ask<Vehicle[]>({
      action: 'getPermitVehicules',
      userID: this.nuvikID,
      city: this.organisation,
    }).pipe(map((vehicles) => vehicles.map(readVehicle)));
  }

  private ask<Answer>(params: object): Observable<Answer> {
    return this.http.post<Answer>(permitUrl(this.organisation), { params });
  }
}
