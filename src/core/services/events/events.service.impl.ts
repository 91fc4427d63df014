import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { CalendarEvent, CalendarEvents, CategoryPreferences, EventCategory } from '@models';
import { map, type Observable } from 'rxjs';
import { cityProvider, gatewayUrl } from '../gateway';
import { EventsService } from './events.service';

const compactLocalTime = (date: Date) =>
  new Date(date.getTime() - date.getTimezoneOffset() * 60_000)
    .toISOString()
    .slice(0, 'YYYY-MM-DDTHH:mm:ss'.length)
    .replace(/[-:]/g, '');

const isoMoment = /^(\d{4})-?(\d\d)-?(\d\d)(?:[T ](\d\d):?(\d\d)[\d:.,]*(?:(Z)|([+-]\d\d):?(\d\d)?)?)?$/i;

/** ISO 8601 with or without its separators, which `Date` alone does not read; to the minute, local without a zone. */
const readMoment = (text: string): Date => {
  const parts = isoMoment.exec(text);
  if (!parts) return new Date(text);
  const [, year, month, day, hours = '00', minutes = '00', utc = '', offset, offsetMinutes = '00'] = parts;
  const zone = offset ? `${offset}:${offsetMinutes}` : utc;
  return new Date(`${year}-${month}-${day}T${hours}:${minutes}${zone}`);
};

const readEvents = (answer: Partial<CalendarEvents<string>> | null): CalendarEvent[] =>
  (answer?.events ?? []).map((event) => ({
    ...event,
    start: readMoment(event.start),
    end: readMoment(event.end),
  }));

@Injectable()
export class EventsServiceImpl extends EventsService {
  private readonly http = inject(HttpClient);

  /** The answer is one record, or one for each of the town's calendars. */
  getUpcomingEvents(limit: number): Observable<CalendarEvent[]> {
    return this.http
      .get<CalendarEvents<string> | CalendarEvents<string>[] | null>(
        gatewayUrl`/organisations/calendars/events/upcoming?limit=${limit}`,
        { headers: cityProvider },
      )
      .pipe(map((answer) => [answer].flat().flatMap(readEvents)));
  }

  getCalendarEvents(from: Date, to: Date): Observable<CalendarEvents> {
    return this.http
      .get<CalendarEvents<string>>(
        gatewayUrl`/organisations/calendars/events?from=${compactLocalTime(from)}&to=${compactLocalTime(to)}`,
        { headers: cityProvider },
      )
      .pipe(map((answer) => ({ events: readEvents(answer) })));
  }

  getEventsCategories(): Observable<{ categories: EventCategory[] }> {
    return this.http.get<{ categories: EventCategory[] }>(gatewayUrl`/organisations/calendars/categories`);
  }

  getEventItemICS(id: string): Observable<string> {
    return this.http.get(gatewayUrl`/organisations/calendars/events/${id}/ics`, {
      headers: cityProvider,
      responseType: 'text',
    });
  }

  patchCategoriesPreferences(preferences: CategoryPreferences): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/preferences/calendar`, preferences, { headers: cityProvider });
  }
}
