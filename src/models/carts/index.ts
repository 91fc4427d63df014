/** An entry of the store's one cart list; `_id` and `targetUser` together identify it. */
export interface CartItem {
  _id: string;
  targetUser?: string;
  code: string;
  name: string;
  description: string;
  /** As the plan's record gives it; only subscriptions have it. */
  category?: string;
  subscriptionCategory?: string;
  subscriptionType?: string;
  cost: number;
  taxable: boolean;
  purposeStartDate: string;
  purposeEndDate: string;
  /** The line of the server-side cart, for donations. */
  cartItemId?: string;
}

export interface Donation {
  _id: string;
  name: string;
  organisationId?: string;
  description?: string;
  startDate?: string;
  endDate?: string;
  cost?: number;
}

export interface MarketCartLine {
  _id: string;
  item?: Donation;
  subtotal?: number;
  targetUser?: { _id: string };
}

/** The server-side cart of donations and tickets. */
export interface MarketCart {
  _id: string;
  items: MarketCartLine[];
  subtotal?: number;
  total?: number;
}
