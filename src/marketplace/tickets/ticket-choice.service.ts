import { inject, Injectable } from '@angular/core';
import { WINDOW } from '@core/services/window';
import type { MarketCart, TicketCategory } from '@models';
import { toDayText } from '../market/market-rules';
import type { ShopTicketType } from './tickets.service';

interface ChosenTicket extends ShopTicketType {
  shop: TicketCategory;
}

interface TicketChoice {
  cartId: string;
  /** YYYY-MM-DD. All tickets of a cart are for one day. */
  day: string;
  tickets: ChosenTicket[];
}

const storageKey = 'TICKET_CHOICE';

/** What the server's cart does not tell about the tickets in it. The browser's tab remembers it. */
@Injectable({ providedIn: 'root' })
export class TicketChoiceService {
  private readonly storage = inject(WINDOW).sessionStorage;

  /** Nothing for a cart that was filled elsewhere, or has been emptied since. */
  recall({ _id, items }: MarketCart): TicketChoice | undefined {
    const choice = this.read();
    const isKnown = items.some(({ item }) => choice?.tickets.some(({ id }) => id === item?._id));
    return choice?.cartId === _id && isKnown ? choice : undefined;
  }

  /** The day on which a shop's page opens: that of the tickets chosen before, unless it has passed. */
  firstDay(): string {
    const today = toDayText(new Date());
    const day = this.read()?.day ?? today;
    return day < today ? today : day;
  }

  remember(cart: MarketCart, day: string, ticket: ChosenTicket): void {
    const known = this.recall(cart);
    const others = known?.day === day ? known.tickets.filter(({ id }) => id !== ticket.id) : [];
    const choice: TicketChoice = { cartId: cart._id, day, tickets: [...others, ticket] };
    this.storage.setItem(storageKey, JSON.stringify(choice));
  }

  forget(): void {
    this.storage.removeItem(storageKey);
  }

  private read(): TicketChoice | undefined {
    return (JSON.parse(this.storage.getItem(storageKey) ?? 'null') as TicketChoice | null) ?? undefined;
  }
}
