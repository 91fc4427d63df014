/*
 * Reads the news list from the feature state registered under 'news'.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { NewsState } from './news.reducer';

const selectNewsState = createFeatureSelector<NewsState>('news');
export const selectNewsList = createSelector(selectNewsState, (state) => state.newsList);
