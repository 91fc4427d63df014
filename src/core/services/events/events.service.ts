import type { CalendarEvent, CalendarEvents, CategoryPreferences, EventCategory } from '@models';
import type { Observable } from 'rxjs';

export abstract class EventsService {
  abstract getUpcomingEvents(limit: number): Observable<CalendarEvent[]>;
  abstract getCalendarEvents(from: Date, to: Date): Observable<CalendarEvents>;
  abstract getEventsCategories(): Observable<{ categories: EventCategory[] }>;
  abstract getEventItemICS(id: string): Observable<string>;
  abstract patchCategoriesPreferences(preferences: CategoryPreferences): Observable<unknown>;
}
