/*
 * Defines the actions for loading news: getNews asks for those of one organisation, and the
 * outcome is getNewsSuccess with setNews, or an error carrying the HTTP response.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type { NewsItem } from '@models';
import { createAction, props } from '@ngrx/store';

export const getNews = createAction('[News Module] - Get News', props<{ org: string }>());
export const getNewsSuccess = createAction('[News Module] - Get News Success');
export const getNewsError = createAction(
  '[News Module] - Get News Error',
  props<{ error: HttpErrorResponse }>(),
);
export const setNews = createAction(
  '[News Module] - Set News',
  props<{ newsList: NewsItem[] | { status: number } }>(),
);
