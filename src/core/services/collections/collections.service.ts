/*
 * Declares the collection calendar calls and serves as the token that CoreModule binds to
 * CollectionsServiceImpl.
 */
import type { CollectionDay, CollectionEntry } from '@models';
import type { Observable } from 'rxjs';

export abstract class CollectionsService {
  abstract getNextCollections(area: string): Observable<CollectionDay[]>;
  /**
   * Emits an empty list when the answer holds no entries.
   */
  abstract getCollectionsPerYear(year: number, area: string): Observable<CollectionEntry[]>;
  abstract getCollectionsPDF(year: number, area: string, logo: string): Observable<string>;
  abstract getCollectionsICS(year: number, area: string): Observable<string>;
}
