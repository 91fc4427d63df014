/*
 * Declares the content reads and serves as their injection token.
 */
import type { Observable } from 'rxjs';

export abstract class ContentService {
  abstract getContent(key: string): Observable<unknown>;
  abstract getAnonymousContent(key: string): Observable<unknown>;
}
