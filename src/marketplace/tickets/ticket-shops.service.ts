import { inject, Injectable } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { WINDOW } from '@core/services/window';
import { selectLanguage } from '@core/store/global/global.selectors';
import type { MarketCart, MarketCartItem, TicketCategory } from '@models';
import { Store } from '@ngrx/store';
import { isTicket, toDayText } from '../market/market-rules';

interface Choice {
  shop: TicketCategory;
  /** By language: what the shop calls the type, which may be the key of a text. */
  names?: Record<string, string>;
  /** The day that was chosen for this line of the cart; other devices may have put another one in its place. */
  line?: string;
  day?: string;
}

/**
 * Which shop sells a type of ticket, under which name, and for which day it was chosen: the server's cart does not
 * tell. The browser's tab remembers it for each citizen and town.
 */
@Injectable({ providedIn: 'root' })
export class TicketShopsService {
  private readonly storage = inject(WINDOW).sessionStorage;
  private readonly sessions = inject(Sessions);
  private readonly language = inject(Store).selectSignal(selectLanguage);

  find(typeId: string | undefined): TicketCategory | undefined {
    return typeId === undefined ? undefined : this.read()[typeId]?.shop;
  }

  nameOf(typeId: string): string | undefined {
    return this.read()[typeId]?.names?.[this.language() ?? ''];
  }

  /** All tickets of a cart are for one day, YYYY-MM-DD; nothing when it is not known here, or has passed. */
  dayOf({ items }: MarketCart): string | undefined {
    const choices = this.read();
    const days = items.filter(isTicket).map(({ _id, item }) => {
      const choice = choices[item?._id ?? ''];
      return choice?.line === _id ? choice.day : undefined;
    });
    const [day] = days;
    return day && day >= toDayText(new Date()) && days.every((other) => other === day) ? day : undefined;
  }

  remember(shop: TicketCategory, types: readonly { id: string; name: string }[]): void {
    const choices = this.read();
    const language = this.language() ?? '';
    this.write(
      Object.fromEntries(
        types.map(({ id, name }) => {
          const names = { ...choices[id]?.names, [language]: name };
          return [id, { ...choices[id], shop, names }];
        }),
      ),
    );
  }

  rememberDay({ _id: line, item }: MarketCartItem, day: string): void {
    const choice = item && this.read()[item._id];
    if (choice) this.write({ [item._id]: { ...choice, line, day } });
  }

  private read(): Record<string, Choice | undefined> {
    return JSON.parse(this.storage.getItem(this.key()) ?? '{}') as Record<string, Choice | undefined>;
  }

  private write(changes: Record<string, Choice>): void {
    this.storage.setItem(this.key(), JSON.stringify({ ...this.read(), ...changes }));
  }

  private key(): string {
    return `TICKET_SHOPS ${this.sessions.current().key}`;
  }
}
