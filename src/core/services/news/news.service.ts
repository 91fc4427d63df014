import type { NewsItem } from '@models';
import type { Observable } from 'rxjs';

export abstract class NewsService {
  /** An organisation without news has an empty list, or a record whose `status` is 404. */
  abstract getNews(organisationTag: string): Observable<NewsItem[] | { status: number }>;
}
