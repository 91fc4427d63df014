/*
 * Loads an organisation's news on getNews and hands the answer to the store through setNews, or
 * reports the failure through getNewsError.
 */
import { inject, Injectable } from '@angular/core';
import { NewsService } from '@core/services/news/news.service';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, mergeMap, of, switchMap } from 'rxjs';
import { answering } from '../action-sender';
import { untilSwitched } from '../auth/leaving';
import { unlessTranslated } from '../unless-translated';
import * as NewsActions from './news.actions';

@Injectable()
export class NewsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly newsService = inject(NewsService);

  /**
   * A newer request replaces one still under way. The error is caught inside the inner stream:
   * caught outside, it would end the effect's own stream, and later requests would depend on a
   * resubscription.
   */
  getNews$ = createEffect(() =>
    this.actions$.pipe(
      ofType(NewsActions.getNews),
      switchMap((request) =>
        this.newsService.getNews(request.org).pipe(
          untilSwitched(this.store),
          unlessTranslated(this.store),
          mergeMap((newsList) => [NewsActions.getNewsSuccess(), NewsActions.setNews({ newsList })]),
          catchError((error) => of(NewsActions.getNewsError({ error }))),
          answering(request),
        ),
      ),
    ),
  );
}
