/** A shop that sells tickets. */
export interface TicketCategory {
  shopId: string;
  shopName: string;
  icon?: string;
  name?: string;
}

/** The tickets that a citizen has bought for one day. */
export interface PurchasedTicket {
  /** YYYY-MM-DD. */
  date: string;
  name: string;
  shopName: string;
  icon?: string;
  description?: string;
  /** A type may be the key of a text. */
  ticketTypes?: { type: string; quantity: number; price: number }[];
}
