import { Injectable } from '@angular/core';

/** How long the permit basket stays reserved. */
@Injectable({ providedIn: 'root' })
export class BasketReservation {
  /** The end of the reservation in milliseconds since the epoch, 0 when nothing is reserved. */
  dateExpiration = 0;

  getDateExp(): number {
    return this.dateExpiration;
  }
}
