import { Injectable, signal } from '@angular/core';

/** The one overlay that blocks the whole page, for example while the organisation changes. */
@Injectable({ providedIn: 'root' })
export class PageOverlayService {
  private readonly blocked = signal(false);
  readonly isBlocked = this.blocked.asReadonly();

  start(): void {
    this.blocked.set(true);
  }

  stop(): void {
    this.blocked.set(false);
  }
}
