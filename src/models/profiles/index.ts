import type { PostalAddress } from '../addresses';
import type { FamilyLinkType, Sex } from '../common';
import type { SSOProviderBehavior } from '../connectors';
import type { NotificationChannel } from '../notices';
import type { CreditCardType } from '../payments';
import type { ReminderType } from '../reminders';
import type { LinkedAccountState } from '../users';
import type { Wallet } from '../wallet';

/** The sign-in record, also the JSON object kept in local storage. */
export interface AuthInfo {
  /** Expiry of the access token, seconds since the epoch. */
  exp: number;
  /** When the token was issued, seconds since the epoch. */
  iat: number;
  /** The user's id. */
  sub: string;
  /** Tag of the organisation the sign-in belongs to. */
  org: string;
  accessToken: string;
  refreshToken: string;
}

/** A sign-in record for another organisation, with the address of that organisation's own site. */
export interface SwitchOrganisationAnswer extends AuthInfo {
  url: string;
}

export interface Credentials {
  username: string;
  password: string;
}

export interface TokenCredentials {
  token: string;
  password: string;
}

export interface Position {
  lat: number;
  lng: number;
}

export interface ReminderPreference {
  type: ReminderType;
  /** How long before the event the reminder goes out, in seconds. */
  delayAmount: number;
  channels: NotificationChannel[];
}

export interface AreaPreference {
  /** Missing where the citizen chose none. */
  area?: string;
  organisation: string;
}

export interface OrganisationPreference {
  tag: string;
  order?: number;
}

export interface UserPreferences {
  organisations?: OrganisationPreference[];
  language?: string;
  reminders?: ReminderPreference[];
  areas?: AreaPreference[];
  [key: string]: unknown;
}

export interface CreditCard {
  _id: string;
  name: string;
  /** The payment vault's token for the card. */
  token: string;
  cardType: CreditCardType;
  favorite?: boolean;
  /** As texts or numbers: "08" and "2028". */
  expirationMonth: string | number;
  expirationYear: string | number;
  lastDigits: string;
  ownerName: string;
}

export interface NewCreditCard {
  token: string;
  name: string;
}

export type CreditCardChanges = Partial<Pick<CreditCard, 'name' | 'favorite'>>;

/** The gateway names the changed card by `id`. */
export type UpdatedCreditCard = Partial<CreditCard> & { id: string };

export interface ChannelSubscription {
  organisation: string;
  channelTypes: NotificationChannel[];
}

export interface ChannelSubscriptionUpdate {
  channel: NotificationChannel;
  user: string;
  enabled: boolean;
}

export interface LinkedAccount {
  identifier: string;
  role?: string;
  [key: string]: unknown;
}

export interface UserProfile {
  _id: string;
  id: string;
  firstName: string;
  lastName: string;
  picture?: string;
  email: string;
  phone?: string;
  secPhone?: string;
  secPhoneExt?: string;
  cellPhone?: string;
  otherPhone?: string;
  sex?: Sex;
  birthDate?: string;
  addresses: PostalAddress[];
  family?: OrganisationFamily[];
  preferences?: UserPreferences;
  noticeCategories?: string[];
  cellPhoneValidated?: boolean;
  emailValidate?: boolean;
  device?: DeviceRegistration;
  organisations?: unknown[];
  creditCards?: CreditCard[];
  channelSubscriptions?: ChannelSubscription[];
  linkedAccounts?: LinkedAccount[];
  shopLikes: string[];
  /** The last known position; set by the screens, never taken from the gateway's profile. */
  geolocation?: Position;
}

/** The profile as the gateway answers it; only here is the communication e-mail address present. */
export type ProfileAnswer = Partial<Omit<UserProfile, 'id' | 'geolocation'>> & {
  _id: string;
  secEmail?: string;
};

/** The members that a profile update may send. */
export type ProfileChanges = Partial<Omit<UserProfile, '_id' | 'id'>> & { secEmail?: string };

export interface SecEmailState {
  initialEmail?: string;
  changePending?: boolean;
  targetEmail?: string;
  /** Milliseconds since the epoch. */
  expires?: number;
}

export interface DeviceRegistration {
  uuid: string;
  deviceType: string;
  /** The phone-wallet passes on the user's phone, each named by its card's `_id`. */
  passes?: { cardId: string; passType: string }[];
}

export interface Registration {
  firstName: string;
  lastName: string;
  email: string;
  password: string;
  [key: string]: unknown;
}

export interface OrganisationOrderEntry {
  tag: string;
  order: number;
}

/** The record of a relative, with the cards held in the current organisation. */
export type FamilyMember = Omit<ProfileAnswer, 'firstName' | 'lastName'> & {
  firstName: string;
  lastName: string;
  wallets?: Wallet[];
};

export interface FamilyLink {
  userId: FamilyMember;
  link: FamilyLinkType;
  familyApproved: boolean;
  cityApproved: boolean;
  isSource: boolean;
  deleted: boolean;
}

/** The links as one organisation knows them. */
interface OrganisationFamily {
  /** Its tag, in upper case. */
  organisation: string;
  links: FamilyLink[];
}

export interface FamilyConfirmation {
  id: string;
  family_member_id: string;
  confirmed: boolean;
}

/** An external sign-in provider of an organisation, with the state of the user's link to it. */
export interface SsoProvider {
  organisation: string;
  provider: string;
  behavior: SSOProviderBehavior;
  redirectUrl: string;
  state: LinkedAccountState;
  associatedAccount?: LinkedAccount;
  image?: string;
  name: string;
  instructionTranslationKey?: string;
}
