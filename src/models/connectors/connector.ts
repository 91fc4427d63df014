/**
 * Sorts connectors by the kind of service they give and by the outside system behind them, and
 * names the kinds of match.
 */
export enum ConnectorTypes {
  NUVIK = 'Nuvik',
  SPORTS = 'Sports',
  LIBRARY = 'Library',
  LEGACY = 'Legacy',
  CITIZEN = 'Citizen',
  SUBSCRIPTION = 'Subscription',
  /**
   * Plural in the value only, so the member name cannot be turned into it by changing case.
   */
  NOTICE = 'Notices',
  PARKING = 'Parking',
  REQUESTS = 'Requests',
  CONSULTATION = 'Consultation',
  AUTHENTICATION = 'Authentication',
}

/** The outside systems that have a connector. */
export enum ConnectorTag {
  ATOM = 'ATOM',
  BIBLIOMONDO = 'BIBLIOMONDO',
  CODERED = 'CODERED',
  COMALERT = 'COMALERT',
  INFOR = 'INFOR',
  ZUNELREQUEST = 'ZUNELREQUEST',
  LUDIK = 'LUDIK',
  PGACTIVITEK = 'PGACTIVITEK',
  PGREQUETES = 'PGREQUETES',
  REGARD = 'REGARD',
  SIRSIDYNIX = 'SIRSIDYNIX',
  SOMUM = 'SOMUM',
  SPORTPLUS = 'SPORTPLUS',
  ICO = 'ICO',
  CALE = 'CALE',
  VESKVOICE = 'VESKVOICE',
  COCORIKO = 'COCORIKO',
  ZEN_CITY = 'ZEN_CITY',
  OAUTH2 = 'OAUTH2',
  ACCESS_E11 = 'ACCESS_E11',
  PSDCITYWIDE = 'PSDCITYWIDE',
}

/**
 * The values drop the underscore of the member names: FULL_MATCH is 'FULLMATCH'.
 */
export enum ConnectorMatchType {
  FULL_MATCH = 'FULLMATCH',
  PARTIAL_MATCH = 'PARTIALMATCH',
  NUMBER_MATCH = 'NUMBERMATCH',
}
