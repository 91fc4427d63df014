import { Injectable, signal } from '@angular/core';

/** How long the permit basket stays reserved; the permits bind the basket's own. */
@Injectable({ providedIn: 'root', useFactory: () => new NoReservation() })
export abstract class BasketReservation {
  /** Set while the basket's payment is on its way: until it has ended, the basket must not expire. */
  readonly isPaying = signal(false);

  /** The end of the reservation in milliseconds since the epoch, 0 when nothing is reserved. */
  abstract getDateExp(): number;
}

class NoReservation extends BasketReservation {
  getDateExp(): number {
    return 0;
  }
}
