import type { PostalAddress } from '../addresses';
import type { CardActionType, CardPrintLayouts, CardStatus, CardType } from '../cards';
import type { SubscriptionType } from '../subscriptions';

export interface UserCard {
  _id: string;
  cardType: CardType;
  subType?: string;
  status: CardStatus;
  actionType?: CardActionType;
  /** A renewal is under way once it has a number. */
  renewal?: { number?: string };
  code?: string;
  firstName?: string;
  lastName?: string;
  photo?: string;
  sex?: string;
  birthDate?: string;
  address?: PostalAddress;
  expirationDate?: string;
  passUsers?: string[];
  constraints?: { displayInfo?: boolean; message?: string };
}

/** What the cards show of a subscription. */
export interface CardSubscription {
  _id?: string;
  cardType?: CardType;
  /** Only "ACTIVE" ones count. */
  status?: string;
  name: string;
  code?: string;
  subscriptionType?: SubscriptionType;
  endDate?: string;
  /** Class of the icon font. */
  icon?: string;
}

export interface Wallet {
  cards: UserCard[];
}

/** Body of a card request; a renewal also names the card's `_id`. */
export interface CardRequest {
  _id?: string;
  cardType: CardType;
  address?: PostalAddress;
  firstName: string;
  lastName: string;
  photo?: string;
  sex?: string;
  birthDate?: string;
  proofOfIdentity: string[];
}

export interface CardLink {
  cardType: CardType;
  cardNumber: string;
}

export interface AppUpdateThresholds {
  forceUpdateOlderThan?: string;
  recommendUpdateOlderThan?: string;
}

/** Update thresholds by phone platform. */
export type AppUpdateConfig = Partial<Record<'ios' | 'android', AppUpdateThresholds>>;

/** Platform-wide configuration, the same for every organisation. */
export interface CoreConfig {
  maximumFileAttachments?: number;
  defaultCardPrint?: CardPrintLayouts;
  appUpdate?: AppUpdateConfig;
}
