import { inject, Injectable } from '@angular/core';
import { WINDOW } from '@core/services/window';
import type { TicketCategory } from '@models';

const storageKey = 'TICKET_SHOPS';

/** Which shop sells a type of ticket: the server's cart does not tell. The browser's tab remembers those seen. */
@Injectable({ providedIn: 'root' })
export class TicketShopsService {
  private readonly storage = inject(WINDOW).sessionStorage;

  find(typeId: string | undefined): TicketCategory | undefined {
    return typeId === undefined ? undefined : this.read()[typeId];
  }

  remember(shop: TicketCategory, types: readonly { id: string }[]): void {
    const seen = Object.fromEntries(types.map(({ id }) => [id, shop]));
    this.storage.setItem(storageKey, JSON.stringify({ ...this.read(), ...seen }));
  }

  private read(): Record<string, TicketCategory | undefined> {
    return JSON.parse(this.storage.getItem(storageKey) ?? '{}') as Record<string, TicketCategory | undefined>;
  }
}
