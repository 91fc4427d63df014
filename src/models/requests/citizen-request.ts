/** The four states that every organisation's own states stand for. */
export enum RequestStateId {
  NotStarted = '67c7271dece67b495c8efcc1',
  InProgress = '67c7271dece67b495c8efcc2',
  Pending = '67c7271dece67b495c8efcc3',
  Completed = '67c7271dece67b495c8efcc4',
}

export interface RequestState {
  _id: string;
  /** The base state; its own id says it when this is missing. */
  type?: string | null;
  name: string;
  color: string;
}

export interface RequestSubcategory {
  _id: string;
  name: string;
  slaInDays?: number | null;
}

/** A category as the gateway sends it: any part may be missing. */
export interface RequestCategoryRecord {
  _id?: string;
  name?: string;
  description?: string | null;
  /** Style class of the icon font. */
  icon?: string | null;
  organisation?: string;
  color?: string | null;
  order?: number;
  subCategories?: Partial<RequestSubcategory>[] | null;
  department?: unknown;
  assignedTo?: unknown;
  /** Days until a request should be completed. */
  slaInDays?: number | null;
  statuses?: unknown;
}

export enum GeoJsonGeometryType {
  Point = 'Point',
  LineString = 'LineString',
  Polygon = 'Polygon',
  MultiPoint = 'MultiPoint',
  MultiLineString = 'MultiLineString',
  MultiPolygon = 'MultiPolygon',
}

export interface GeoJsonPoint {
  type: GeoJsonGeometryType.Point;
  /** Longitude first. */
  coordinates: number[];
}

export interface RequestAddress {
  formattedAddress: string;
  unit: string;
  number: string;
  direction: string;
  street: string;
  streetName: string;
  typeStreet: string;
  city: string;
  province: string;
  postCode: string;
  country: string;
}

export interface RequestLocation {
  type: 'home' | 'address' | 'coordinates';
  geometry: GeoJsonPoint;
  address: RequestAddress;
}

export interface CitizenRequestAttachment {
  name?: string;
  type?: string;
  icon?: string;
  url: string;
}

export interface RequestHistoryEntry {
  message: string;
  date: string;
}

export interface CitizenRequest {
  _id: string;
  requestId: string | number;
  /** Number in the organisation's own system: absent when it has none, null while it is being made. */
  externalId?: string | null;
  user: string;
  isPrivate?: boolean | null;
  subject?: string;
  description: string;
  category?: RequestCategoryRecord;
  subCategory?: Partial<RequestSubcategory>;
  state?: RequestState;
  location?: { geometry?: Partial<GeoJsonPoint>; address?: Partial<RequestAddress> } | null;
  files?: string[];
  attachments?: CitizenRequestAttachment[];
  history?: RequestHistoryEntry[];
  createdAt: string;
  resolvedAt?: string | null;
}

export interface CreateRequestPayload {
  description: string;
  category: string;
  /** Left out when there is none. */
  subCategory?: string;
  location: RequestLocation | null;
  files: string[];
  isPrivate: boolean;
}

export type CreateRequestResult = Pick<CitizenRequest, 'requestId' | 'externalId'>;
