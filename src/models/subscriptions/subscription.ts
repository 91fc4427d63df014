export enum SubscriptionType {
  FAMILY = 'FAMILY',
  INDIVIDUAL = 'INDIVIDUAL',
  BRONZE = 'BRONZE',
  SILVER = 'SILVER',
  GOLD = 'GOLD',
  EMERALD = 'EMERALD',
  PLATINIUM = 'PLATINIUM',
  DIAMS = 'DIAMS',
}

/** `RE` is for residents, `NR` for non-residents. */
export enum SubscriptionCategory {
  DONATION = 'DONATION',
  RE_LEISURE = 'RE-LEISURE',
  RE_LIBRARY = 'RE-LIBRARY',
  RE_OTHER = 'RE-OTHER',
  RE_PARC = 'RE-PARC',
  RE_POOL = 'RE-POOL',
  RE_TENNIS = 'RE-TENNIS',
  NR_LEISURE = 'NR-LEISURE',
  NR_LIBRARY = 'NR-LIBRARY',
  NR_OTHER = 'NR-OTHER',
  // The one prefixed category that the gateway writes with an underscore.
  NR_PARC = 'NR_PARC',
  NR_POOL = 'NR-POOL',
  NR_TENNIS = 'NR-TENNIS',
}

export enum SubscriptionMessageCategories {
  USER_BIRTHDATE = 'USER_BIRTHDATE',
  CARD_EXP = 'CARD_EXP',
  CARD_TYPE = 'CARD_TYPE',
  MIN_AGE = 'MIN_AGE',
  MAX_AGE = 'MAX_AGE',
  MIN_AGE_BY_DATE = 'MIN_AGE_BY_DATE',
  MAX_AGE_BY_DATE = 'MAX_AGE_BY_DATE',
  RESIDENT = 'RESIDENT',
  NONRESIDENT = 'NONRESIDENT',
  PARENT = 'PARENT',
}

/** An error bars the purchase, a warning does not. */
export enum SubscriptionMessageTypes {
  WARNING = 'WARNING',
  ERROR = 'ERROR',
}
