/*
 * Declares the city services as abstract classes, so that each can serve both as a type and as an
 * injection token. The implementations beside it extend them one to one.
 */
import type {
  CalendarEvents,
  CategoryPreferences,
  CollectionDay,
  CollectionEntry,
  EventCategory,
  IframeModulesConfiguration,
  OrganisationResource,
  ServiceState,
} from '@models';
import type { Observable } from 'rxjs';

/**
 * A different token from the class of the same name in the collections folder, which is the one
 * CoreModule binds. The import path decides which of them a consumer gets.
 */
export abstract class CollectionsService {
  abstract getNextCollections(area: string): Observable<CollectionDay[]>;
  abstract getCollectionsPerYear(year: number, area: string): Observable<CollectionEntry[]>;
  abstract getCollectionsPDF(year: number, area: string, logo: string): Observable<string>;
  abstract getCollectionsICS(year: number, area: string): Observable<string>;
}

export abstract class EventsService {
  abstract getUpcomingEvents(limit: number): Observable<CalendarEvents | CalendarEvents[]>;
  /**
   * Emits events whose start and end are Date objects, while getUpcomingEvents leaves them as
   * received.
   */
  abstract getCalendarEvents(from: Date, to: Date): Observable<CalendarEvents<Date>>;
  abstract getEventsCategories(): Observable<{ categories: EventCategory[] }>;
  /**
   * Emits the calendar file's text, not a link to it.
   */
  abstract getEventItemICS(id: string): Observable<string>;
  abstract patchCategoriesPreferences(preferences: CategoryPreferences): Observable<unknown>;
}

export abstract class ResourceService {
  abstract getResources(): Observable<OrganisationResource[]>;
}

export abstract class ServiceStateService {
  abstract getServices(): Observable<ServiceState[]>;
  abstract getServiceCategories(): Observable<unknown[]>;
}

export abstract class IframeModulesConfigService {
  abstract getConfiguration(): Observable<IframeModulesConfiguration>;
}
