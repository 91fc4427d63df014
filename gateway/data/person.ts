import type { Language } from '../values/text';

export interface Address {
  unit?: string;
  number?: string;
  street?: string;
  streetName?: string;
  city?: string;
  province?: string;
  postCode?: string;
  country?: string;
  latitude?: number;
  longitude?: number;
  isPrimary?: boolean;
}

export interface SavedCard {
  _id: string;
  name: string;
  ownerName: string;
  token: string;
  cardType: string;
  favorite: boolean;
  /** "08" and "2028". */
  expirationMonth: string;
  expirationYear: string;
  lastDigits: string;
}

export interface Profile {
  _id: string;
  firstName: string;
  lastName: string;
  email: string;
  secEmail?: string;
  picture?: string;
  phone?: string;
  secPhone?: string;
  secPhoneExt?: string;
  cellPhone?: string;
  otherPhone?: string;
  sex?: string;
  birthDate?: string;
  addresses: Address[];
  preferences: {
    language?: Language;
    organisations: { tag: string; order: number }[];
    reminders: { type: string; delayAmount: number; channels: string[] }[];
    areas: { area: string; organisation: string }[];
    [key: string]: unknown;
  };
  noticeCategories: string[];
  cellPhoneValidated: boolean;
  emailValidate: boolean;
  device?: { uuid: string; deviceType: string; passes?: { cardId: string; passType: string }[] };
  organisations: string[];
  creditCards: SavedCard[];
  channelSubscriptions: { organisation: string; channelTypes: string[] }[];
  linkedAccounts: LinkedAccount[];
  shopLikes: string[];
  [key: string]: unknown;
}

export interface LinkedAccount {
  provider: string;
  organisation: string;
  identifier: string;
  role: string;
  expired: boolean;
}

/** What others learn of a linked account. */
export const describeAccount = ({ identifier, role }: LinkedAccount) => ({ identifier, role });

export interface CitizenCard {
  _id: string;
  cardType: string;
  subType?: string;
  status: string;
  actionType?: string;
  renewal?: { number: string };
  code?: string;
  firstName?: string;
  lastName?: string;
  photo?: string;
  sex?: string;
  birthDate?: string;
  address?: Address;
  expirationDate?: string;
  passUsers?: string[];
  /** Whether the code may be shown, and what the card still needs. */
  constraints?: { displayInfo?: boolean; message?: string };
}

export interface FamilyTie {
  member: string;
  link: string;
  familyApproved: boolean;
  cityApproved: boolean;
  isSource: boolean;
  deleted: boolean;
}

/** What becomes of a sign-in with the right password. */
export type Standing = 'active' | 'unverified' | 'merged' | 'broken' | 'invited' | 'noAccount';

export interface Person {
  profile: Profile;
  password: string;
  standing: Standing;
  /** Citizen cards by organisation tag. */
  wallets: Record<string, CitizenCard[]>;
  family: FamilyTie[];
  receipts: Record<string, unknown>[];
  /** The code that was last sent to the cell phone, with its number. */
  phoneCode?: { phoneNumber: string; code: string };
  favouriteEvents: string[];
}
