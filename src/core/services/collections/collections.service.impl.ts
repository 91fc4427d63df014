/*
 * Fetches waste of no particular kind assumed, the collection days and yearly entries of an area,
 * and swaps their colours for pale tints. The PDF and calendar answers are passed on as received.
 * Requests carry the cityProvider headers, and no state is kept between calls.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { CollectionDay, CollectionEntry } from '@models';
import { map, type Observable } from 'rxjs';
import { cityProvider, gatewayUrl } from '../gateway';
import { CollectionsService } from './collections.service';

/**
 * The same table stands in the city information services, so a changed colour has to be changed
 * there too. A colour must match its key exactly, upper case included.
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
 * Accepts a missing list and then gives undefined. Entries are copied, and an unknown colour is
 * kept: #EE4266 turns into #FFDBE2, but #000000 stays.
 */
const tinted = (collects?: CollectionEntry[]) =>
  collects?.map((entry) => ({ ...entry, color: tints.get(entry.color) ?? entry.color }));

@Injectable()
export class CollectionsServiceImpl extends CollectionsService {
  private readonly http = inject(HttpClient);

  /**
   * A day without collects keeps it undefined, so readers of a day must allow for that.
   */
  getNextCollections(area: string): Observable<CollectionDay[]> {
    return this.http
      .get<CollectionDay[]>(gatewayUrl`/service-state/collect/next?area=${area}`, { headers: cityProvider })
      .pipe(map((days) => days.map((day) => ({ ...day, collects: tinted(day.collects) }))));
  }

  /**
   * Falls back to an empty list, so callers can loop over the result without a check.
   */
  getCollectionsPerYear(year: number, area: string): Observable<CollectionEntry[]> {
    return this.http
      .get<Pick<CollectionDay, 'collects'>>(gatewayUrl`/service-state/collect?year=${year}&area=${area}`, {
        headers: cityProvider,
      })
      .pipe(map(({ collects }) => tinted(collects) ?? []));
  }

  /**
   * Parsed as JSON by default, so the body has to be a JSON string, while getCollectionsICS asks
   * for raw text.
   */
  getCollectionsPDF(year: number, area: string, logo: string): Observable<string> {
    return this.http.get<string>(
      gatewayUrl`/service-state/collect/pdf?year=${year}&area=${area}&logo=${logo}`,
      { headers: cityProvider },
    );
  }

  getCollectionsICS(year: number, area: string): Observable<string> {
    return this.http.get(gatewayUrl`/service-state/collect/ics?year=${year}&area=${area}`, {
      headers: cityProvider,
      responseType: 'text',
    });
  }
}
