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

/** Collects donations; it is itself what a donation puts into the cart. */
export interface DonationOrganisation {
  _id: string;
  name: string;
  description?: string;
  icon?: string;
}

export enum DonationFrequency {
  ONCE = 'ONCE',
  MONTHLY = 'MONTHLY',
  YEARLY = 'YEARLY',
}

export enum DonationStatus {
  PENDING = 'PENDING',
  ACTIVE = 'ACTIVE',
  CANCELLED = 'CANCELLED',
}

/** What a citizen has given to an organisation. */
export interface Donation extends DonationOrganisation {
  organisationId: string;
  cost: number;
  frequency?: DonationFrequency;
  startDate?: string;
  endDate?: string;
  status?: DonationStatus;
  transactionHistory?: { date: string; cost: number }[];
}

export interface MarketCartItem {
  _id: string;
  item?: {
    _id: string;
    name?: string;
    organisationId?: string;
    description?: string;
    startDate?: string;
    endDate?: string;
  };
  subtotal?: number;
  /** How many tickets. */
  quantity?: number;
  targetUser?: { _id: string };
}

/** The server-side cart of donations and tickets. */
export interface MarketCart {
  _id: string;
  items: MarketCartItem[];
  subtotal?: number;
  total?: number;
}

export interface MarketCheckoutRequest {
  /** The cart's id; the gateway's name for it has this letter. */
  cardId: string;
  paymentToken: string;
  retainCard: boolean;
}
