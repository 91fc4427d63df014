/**
 * Names the actions of connectors and groups them by kind of connector. ActionType owns the
 * strings, and ConnectorActions only points to its members, so a string is changed in one place.
 * The same short key leads to different actions in different groups: SPORTS.CardLink is
 * 'SportsCardLink', and LIBRARY.CardLink is 'LibraryCardLink'. A group holds just what it offers,
 * so CITIZEN has no CardUpdate or CardRenew.
 */
export enum ActionType {
  SPORTS_CARD_LINK = 'SportsCardLink',
  SPORTS_CARD_CREATE = 'SportsCardCreate',
  /**
   * The member says CARDS but the value is singular; go by the value when comparing with received
   * text.
   */
  SPORTS_CARDS_UPDATE = 'SportsCardUpdate',
  SPORTS_CARD_RENEW = 'SportsCardRenew',
  LIBRARY_CARD_LINK = 'LibraryCardLink',
  LIBRARY_CARD_CREATE = 'LibraryCardCreate',
  LIBRARY_CARD_UPDATE = 'LibraryCardUpdate',
  LIBRARY_CARD_RENEW = 'LibraryCardRenew',
  CITIZEN_CARD_CREATE = 'CitizenCardCreate',
  CITIZEN_CARD_LINK = 'CitizenCardLink',
  LEGACY_CARD_CREATE = 'LegacyCardCreate',
  LEGACY_CARD_UPDATE = 'LegacyCardUpdate',
  LEGACY_CARD_LINK = 'LegacyCardLink',
  /**
   * The value contains "Link", which the member name leaves out.
   */
  FAMILY_CREATE = 'FamilyLinkCreate',
  FAMILY_DELETE = 'FamilyLinkDelete',
  NOTICE_PROFILE_UPDATE = 'NoticeProfileUpdate',
  NOTICE_CHANNELS_UPDATE = 'NoticeChannelsUpdate',
  PARKING_PURCHASED = 'ParkingPurchased',
  REQUEST_CREATION = 'RequestCreation',
  /**
   * The two sync actions are not in ConnectorActions.REQUESTS, so they are reached through
   * ActionType itself.
   */
  REQUEST_SYNC = 'RequestsSync',
  REQUEST_CATEGORIES_SYNC = 'RequestCategoriesSync',
  SUBSCRIPTION_CREATE = 'SubscriptionCreate',
  SUBSCRIPTION_UPDATE = 'SubscriptionUpdate',
  SUBSCRIPTION_DELETE = 'SubscriptionDelete',
  SUBSCRIPTION_CARD_CREATE = 'SubscriptionCardCreate',
  SUBSCRIPTION_CARD_UPDATE = 'SubscriptionCardUpdate',
}

/** The actions each kind of connector offers. */
export const ConnectorActions = {
  SPORTS: {
    CardCreate: ActionType.SPORTS_CARD_CREATE,
    CardLink: ActionType.SPORTS_CARD_LINK,
    CardUpdate: ActionType.SPORTS_CARDS_UPDATE,
    CardRenew: ActionType.SPORTS_CARD_RENEW,
  },
  LIBRARY: {
    CardCreate: ActionType.LIBRARY_CARD_CREATE,
    CardLink: ActionType.LIBRARY_CARD_LINK,
    CardUpdate: ActionType.LIBRARY_CARD_UPDATE,
    CardRenew: ActionType.LIBRARY_CARD_RENEW,
  },
  CITIZEN: {
    CardCreate: ActionType.CITIZEN_CARD_CREATE,
    CardLink: ActionType.CITIZEN_CARD_LINK,
  },
  LEGACY: {
    CardCreate: ActionType.LEGACY_CARD_CREATE,
    CardLink: ActionType.LEGACY_CARD_LINK,
    CardUpdate: ActionType.LEGACY_CARD_UPDATE,
  },
  FAMILY: {
    Create: ActionType.FAMILY_CREATE,
    Delete: ActionType.FAMILY_DELETE,
  },
  PARKING: {
    ParkingPurchased: ActionType.PARKING_PURCHASED,
  },
  REQUESTS: {
    Create: ActionType.REQUEST_CREATION,
  },
  NOTICE: {
    ProfileUpdate: ActionType.NOTICE_PROFILE_UPDATE,
    ChannelsUpdate: ActionType.NOTICE_CHANNELS_UPDATE,
  },
  SUBSCRIPTION: {
    SubscriptionCreate: ActionType.SUBSCRIPTION_CREATE,
    SubscriptionUpdate: ActionType.SUBSCRIPTION_UPDATE,
    SubscriptionDelete: ActionType.SUBSCRIPTION_DELETE,
    SubscriptionCardCreate: ActionType.SUBSCRIPTION_CARD_CREATE,
    SubscriptionCardUpdate: ActionType.SUBSCRIPTION_CARD_UPDATE,
  },
} as const;

/**
 * Has no members, so it puts hardly any limit on what is passed as one; being a class, it also
 * exists at run time.
 */
export class ISubscriptionUser {}
