import type { PostalAddress } from '../addresses';
import type { NoticeCategory } from '../organisations';
import type { RequestStatus } from '../requests';
import type { WeekHours } from '../services';

export interface CollectionEntry {
  name: string;
  icon: string;
  color: string;
  date: string;
  rRuleDate?: string;
  fromTime?: string;
  areas?: string[];
}

export interface CollectionDay {
  date: string;
  collects?: CollectionEntry[];
}

export interface EventCategory {
  _id: string;
  title: string;
  color?: string;
  favorite?: boolean;
}

/** The gateway writes both moments as text, in several forms: see the `EventsService`. */
export interface CalendarEvent<Moment = Date> {
  _id: string;
  title: string;
  description?: string;
  image?: string;
  location?: string;
  externalLink?: string;
  start: Moment;
  end: Moment;
  category?: EventCategory;
}

export interface CalendarEvents<Moment = Date> {
  events: CalendarEvent<Moment>[];
}

export interface CategoryPreferences {
  organisation: string;
  categories: string[];
}

export interface OrganisationResource {
  name: string;
  description?: string;
  icon?: string;
  /** Label of the resource's button. */
  caption?: string;
  link?: string;
  onClickMessage?: string;
  order?: number;
}

/** As the gateway names it; the name may hold markup. */
export interface ServiceStatus {
  name: string;
  color?: string;
}

export interface ServiceState {
  name: string;
  description?: string;
  image?: string;
  starred?: boolean;
  category?: { name: string; icon?: string };
  address?: {
    number?: string;
    streetName?: string;
    direction?: string;
    city?: string;
    province?: string;
    postCode?: string;
  };
  link?: { url: string; label: string };
  currentStatus?: ServiceStatus;
  /** What comes after the current status, the next change first. */
  nextStates?: string[];
  /** A temporary change; an empty record is none. */
  override?: { status?: ServiceStatus; reason?: string };
  availableStatus?: ServiceStatus;
  nonAvailableStatus?: ServiceStatus;
  /** This week's hours with their changes, and the regular ones. */
  operationTime?: WeekHours;
  nonOverrideOperationTime?: WeekHours;
  displaySchedules?: boolean;
}

/** Where the embedded external pages live, by module id. */
export type IframeModulesConfiguration = Record<string, { host: string }>;

export interface Notice {
  id: string;
  title: string;
  resume?: string;
  description: string;
  startDate: string;
  endDate?: string;
  category?: NoticeCategory;
}

export interface NewsItem {
  _id: string;
  title: string;
  description: string;
  pubDate: string;
  images?: string[];
  link?: string;
  author?: string;
  source?: string;
}

export interface ClassicRequest {
  _id?: string;
  id?: string;
  requestNum: string;
  external_id?: string;
  category: { name: string; icon?: string };
  subject: { name: string };
  description: string;
  status: RequestStatus;
  isPublic?: boolean;
  updated_at: string;
  address?: PostalAddress;
  /** Longitude first, then latitude. */
  localisation?: { coordinates: [number, number] };
  linkedPieces?: string[];
}

export interface ClassicRequestSubject {
  _id: string;
  id: string;
  name: string;
}

export interface ClassicRequestCategory {
  id: string;
  name: string;
  icon?: string;
  subjects: ClassicRequestSubject[];
}

export interface CreateClassicRequestPayload {
  category: string;
  subject: string;
  description: string;
  /** Says where it comes from when the program found it itself. */
  address?: PostalAddress & { fromGeoposition?: boolean };
  /** Addresses of pictures that were uploaded before. */
  linkedPieces: string[];
}
