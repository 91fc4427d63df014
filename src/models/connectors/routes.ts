/*
 * Holds the base routes of connectors by tag, and the action routes of request and notice
 * connectors. Four of the 21 tags have no base route, so a lookup can give undefined.
 */
import { ConnectorTag } from './connector';

/** Not every connector has a base route. */
export const ConnectorBaseRoutes: Readonly<Partial<Record<ConnectorTag, string>>> = {
  [ConnectorTag.ATOM]: 'connectors/atom',
  [ConnectorTag.BIBLIOMONDO]: 'connectors/bibliomondo',
  [ConnectorTag.CALE]: 'connectors/cale',
  [ConnectorTag.CODERED]: 'connectors/codered',
  [ConnectorTag.COMALERT]: 'connectors/comalert',
  [ConnectorTag.ICO]: 'connectors/ico',
  [ConnectorTag.INFOR]: 'connectors/infor',
  [ConnectorTag.ZUNELREQUEST]: 'connectors/zunelrequest',
  [ConnectorTag.LUDIK]: 'connectors/ludik',
  [ConnectorTag.PGACTIVITEK]: 'connectors/pgactivitek',
  [ConnectorTag.PGREQUETES]: 'connectors/pgrequetes',
  [ConnectorTag.REGARD]: 'connectors/regard',
  [ConnectorTag.VESKVOICE]: 'connectors/veskvoice',
  [ConnectorTag.SIRSIDYNIX]: 'connectors/sirsidynix',
  [ConnectorTag.SOMUM]: 'connectors/somum',
  [ConnectorTag.SPORTPLUS]: 'connectors/sportplus',
  [ConnectorTag.PSDCITYWIDE]: 'connectors/psdcitywide',
};

/**
 * The first three are the matching ActionType values in lower case: 'RequestsSync' becomes
 * 'requestssync'.
 */
export enum RequestConnectorActionRoutes {
  REQUEST_CREATION = 'requestcreation',
  REQUEST_SYNC = 'requestssync',
  REQUEST_CATEGORIES_SYNC = 'requestcategoriessync',
  /**
   * The part after the colon is a route parameter, whose place the real id takes in a request.
   */
  REQUEST_LOOKUP = 'lookup/:externalId',
}

export enum NoticeConnectorActionRoutes {
  NOTICE_CHANNELS_UPDATE = 'noticechannelsupdate',
  /**
   * The same text as REQUEST_LOOKUP, so the route alone does not tell which kind of connector is
   * meant.
   */
  NOTICE_LOOKUP = 'lookup/:externalId',
}
