import { Injectable, signal } from '@angular/core';

/** How long the permit basket stays reserved. */
@Injectable({ providedIn: 'root' })
export class BasketReservation {
  /** Set while the basket's payment is on its way: until it has ended, the basket must not expire. */
  readonly isPaying = signal(false);

  /** The end of the reservation in milliseconds since the epoch, 0 when nothing is reserved. */
  dateExpiration = 0;

  getDateExp(): number {
    return this.dateExpiration;
  }
}
