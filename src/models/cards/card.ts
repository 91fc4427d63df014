/**
 * Holds the fixed words for a card's type, subtype, status and requested action; every value
 * repeats its member's name exactly.
 */
export enum CardType {
  NUVIK = 'NUVIK',
  SPORTS = 'SPORTS',
  LIBRARY = 'LIBRARY',
  CITIZEN = 'CITIZEN',
  LEGACY = 'LEGACY',
}

export enum CardSubType {
  RESIDENT = 'RESIDENT',
  NONRESIDENT = 'NONRESIDENT',
  MAIN = 'MAIN',
  OTHER = 'OTHER',
}

export enum CardStatus {
  PROCESSING = 'PROCESSING',
  ACTIVE = 'ACTIVE',
  REFUSED = 'REFUSED',
  DELETED = 'DELETED',
  ACTIVATING = 'ACTIVATING',
  EXPIRED = 'EXPIRED',
}

export enum CardActionType {
  SUBSCRIBE = 'SUBSCRIBE',
  LINK = 'LINK',
}
