import type { NewsItem } from '@models';
import { createReducer, on } from '@ngrx/store';
import { setNews } from './news.actions';

export interface NewsState {
  newsList: NewsItem[];
}

export const newsReducer = createReducer<NewsState>(
  { newsList: [] },
  // An organisation without news is answered by a record that says so, not by a list.
  on(setNews, (state, { newsList }) => ({ ...state, newsList: Array.isArray(newsList) ? newsList : [] })),
);
