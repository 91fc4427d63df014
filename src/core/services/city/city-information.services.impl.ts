/*
 * Fetches collection days, calendar events, resources, service states and iframe settings from the
 * gateway, and reshapes some answers for display. Collection entries get a lighter colour from a
 * fixed table. Calendar ranges are sent as compact local times, and the moments that come back are
 * parsed into Date objects. The remaining calls hand the answer on as received, and no class keeps
 * state between calls.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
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
import { map, type Observable, of } from 'rxjs';
import { gatewayUrl, platformWide } from '../gateway';
import {
  CollectionsService,
  EventsService,
  IframeModulesConfigService,
  ResourceService,
  ServiceStateService,
} from './city-information.services';

/** The edition that the service-state, collection and calendar back ends answer for. */
const headers = { 'X-nuvik-provider': 'Vell' };

/**
 * Maps a collection's colour to its pale tint. Keys are compared exactly, including upper case.
 * The collections service in the collections folder holds its own copy of this table, so a new
 * colour belongs in both.
 */
const tints = new Map([
  ['#363E41', '#E2E1E1'],
  ['#6AB547', '#E1F0D5'],
  ['#3359D9', '#C5CDFF'],
  ['#F6A513', '#FFEDCD'],
  ['#13DBF6', '#D1FAFF'],
  ['#EE4266', '#FFDBE2'],
  ['#8A2BD6', '#ECD6FC'],
  ['#C8E12D', '#EEF5C3'],
  ['#A46A01', '#F5E7CC'],
  ['#F6DE00', '#FFF9C7'],
]);

/**
 * Copies each entry and leaves the received one untouched. #6AB547 becomes #E1F0D5, while a colour
 * missing from the table stays as it is.
 */
const tinted = (collects: CollectionEntry[]) =>
  collects.map((entry) => ({ ...entry, color: tints.get(entry.color) ?? entry.color }));

/**
 * toISOString writes UTC, so the time is first shifted by the zone offset to make the local clock
 * time appear. At UTC-4 the offset is 240 minutes: 12:00Z on 1 May 2024 becomes 08:00 and is sent
 * as 20240501T080000.
 */
const compactLocalTime = (date: Date) =>
  new Date(date.getTime() - date.getTimezoneOffset() * 60_000)
    .toISOString()
    .slice(0, 'YYYY-MM-DDTHH:mm:ss'.length)
    .replace(/[-:]/g, '');

/**
 * The groups are year, month, day, hour, minute, Z, offset hours and offset minutes. Seconds and
 * fractions are matched but not captured, so they are dropped.
 */
const isoMoment = /^(\d{4})-?(\d\d)-?(\d\d)(?:[T ](\d\d):?(\d\d)[\d:.,]*(?:(Z)|([+-]\d\d):?(\d\d)?)?)?$/i;

/** ISO 8601 with or without its separators, which `Date` alone does not read; to the minute, local without a zone. */
const readMoment = (text: string): Date => {
  const parts = isoMoment.exec(text);
  // Text in another form is left to Date, which may give an invalid date and does not throw.
  if (!parts) return new Date(text);
  // Parts that did not match are undefined and take the defaults. 20240501T083015-0400 is rebuilt
  // as 2024-05-01T08:30-04:00. A bare 20240501 becomes 2024-05-01T00:00, which is local midnight;
  // Date would read the date alone as UTC midnight.
  const [, year, month, day, hours = '00', minutes = '00', utc = '', offset, offsetMinutes = '00'] = parts;
  const zone = offset ? `${offset}:${offsetMinutes}` : utc;
  return new Date(`${year}-${month}-${day}T${hours}:${minutes}${zone}`);
};

@Injectable()
export class CollectionsServiceImpl extends CollectionsService {
  private readonly http = inject(HttpClient);

  getNextCollections(area: string): Observable<CollectionDay[]> {
    return this.http
      .get<CollectionDay[]>(gatewayUrl`/service-state/collect/next?area=${area}`, { headers })
      .pipe(map((days) => days.map((day) => ({ ...day, collects: tinted(day.collects) }))));
  }

  /**
   * The answer wraps the whole year's entries in one object, which is unpacked here.
   */
  getCollectionsPerYear(year: number, area: string): Observable<CollectionEntry[]> {
    return this.http
      .get<Pick<CollectionDay, 'collects'>>(gatewayUrl`/service-state/collect?year=${year}&area=${area}`, {
        headers,
      })
      .pipe(map(({ collects }) => tinted(collects)));
  }

  getCollectionsPDF(year: number, area: string, logo: string): Observable<string> {
    return this.http.get<string>(
      gatewayUrl`/service-state/collect/pdf?year=${year}&area=${area}&logo=${logo}`,
      { headers },
    );
  }

  /**
   * Calendar files are plain text, and the default JSON parsing would fail on them.
   */
  getCollectionsICS(year: number, area: string): Observable<string> {
    return this.http.get(gatewayUrl`/service-state/collect/ics?year=${year}&area=${area}`, {
      headers,
      responseType: 'text',
    });
  }
}

@Injectable()
export class EventsServiceImpl extends EventsService {
  private readonly http = inject(HttpClient);

  /**
   * The answer may be one calendar or a list of them, so callers must handle both. Starts and ends
   * are not converted here, unlike in getCalendarEvents.
   */
  getUpcomingEvents(limit: number): Observable<CalendarEvents | CalendarEvents[]> {
    return this.http.get<CalendarEvents | CalendarEvents[]>(
      gatewayUrl`/organisations/calendars/events/upcoming?limit=${limit}`,
      { headers },
    );
  }

  /**
   * Both bounds are sent as local clock time without a zone, to the second.
   */
  getCalendarEvents(from: Date, to: Date): Observable<CalendarEvents<Date>> {
    return this.http
      .get<CalendarEvents>(
        gatewayUrl`/organisations/calendars/events?from=${compactLocalTime(from)}&to=${compactLocalTime(to)}`,
        { headers },
      )
      .pipe(
        map((answer) => ({
          ...answer,
          events: answer.events.map((event) => ({
            ...event,
            start: readMoment(event.start),
            end: readMoment(event.end),
          })),
        })),
      );
  }

  getEventsCategories(): Observable<{ categories: EventCategory[] }> {
    return this.http.get<{ categories: EventCategory[] }>(gatewayUrl`/organisations/calendars/categories`);
  }

  getEventItemICS(id: string): Observable<string> {
    return this.http.get(gatewayUrl`/organisations/calendars/events/${id}/ics`, {
      headers,
      responseType: 'text',
    });
  }

  patchCategoriesPreferences(preferences: CategoryPreferences): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/preferences/calendar`, preferences, { headers });
  }
}

@Injectable()
export class ResourceServiceImpl extends ResourceService {
  private readonly http = inject(HttpClient);

  getResources(): Observable<OrganisationResource[]> {
    return this.http.get<OrganisationResource[]>(gatewayUrl`/organisations/resources`);
  }
}

@Injectable()
export class ServiceStateServiceImpl extends ServiceStateService {
  private readonly http = inject(HttpClient);

  getServices(): Observable<ServiceState[]> {
    return this.http.get<ServiceState[]>(gatewayUrl`/service-state/service`, { headers });
  }

  /**
   * Emits one empty list and completes without any request.
   */
  getServiceCategories(): Observable<unknown[]> {
    return of([]);
  }
}

@Injectable()
export class IframeModulesConfigServiceImpl extends IframeModulesConfigService {
  private readonly http = inject(HttpClient);

  /**
   * Sends the platformWide headers in place of the provider header used above.
   */
  getConfiguration(): Observable<IframeModulesConfiguration> {
    return this.http.get<IframeModulesConfiguration>(gatewayUrl`/configurations/iframemodules`, {
      headers: platformWide,
    });
  }
}
