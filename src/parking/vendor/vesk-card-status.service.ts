/*
 * Asks the gateway for the status of the citizen's cards, sending a new request for each
 * subscription and passing the entries on as they come.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl } from '@core/services/gateway';
import type { Observable } from 'rxjs';

/** A citizen card, as street parking asks about residents. */
export interface CardStatusEntry {
  carte: string;
  subtype?: string;
}

@Injectable({ providedIn: 'root' })
export class VeskCardStatusService {
  private readonly http = inject(HttpClient);

  getCard(): Observable<CardStatusEntry[]> {
    return this.http.get<CardStatusEntry[]>(gatewayUrl`/cards/status`);
  }
}
