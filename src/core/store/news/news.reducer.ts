import type { NewsItem } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { setNews } from './news.actions';

export interface NewsState {
  newsList: NewsItem[];
}

const initialState: NewsState = { newsList: [] };

export const newsReducer = createReducer<NewsState>(
  initialState,
  on(logout, switchOrganisationSuccess, () => initialState),
  // An organisation without news is answered by a record that says so, not by a list.
  on(setNews, (state, { newsList }) => ({ ...state, newsList: Array.isArray(newsList) ? newsList : [] })),
);
