/*
 * Fetches an organisation's news in the citizen's language and makes a 404 an empty list. Other
 * failures go on to the caller.
 */
import { HttpClient, type HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { selectLanguage } from '@core/store/global/global.selectors';
import type { NewsItem } from '@models';
import { Store } from '@ngrx/store';
import { catchError, type Observable, of, throwError } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { NewsService } from './news.service';

@Injectable()
export class NewsServiceImpl extends NewsService {
  private readonly http = inject(HttpClient);
  private readonly language = inject(Store).selectSignal(selectLanguage);

  getNews(organisationTag: string): Observable<NewsItem[] | { status: number }> {
    // French stands in while the store has no language, giving `fr-CA`. The language is read at
    // the call, so a later change needs a new call.
    const language = this.language() ?? 'fr';
    // A successful answer passes unchanged, even when it is a record with a `status`, so the
    // caller has to tell it from a list.
    return this.http
      .get<NewsItem[] | { status: number }>(gatewayUrl`/news/${organisationTag}/${language}-CA`)
      .pipe(
        catchError((failure: HttpErrorResponse) =>
          failure.status === 404 ? of([]) : throwError(() => failure),
        ),
      );
  }
}
