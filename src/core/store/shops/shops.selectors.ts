/*
 * Reads the carousel's shuffle mark and order from the business part of the global state.
 */
import { createSelector } from '@ngrx/store';
import { selectGlobalState } from '../global/global.selectors';

export const selectBusinessCarouselShuffle = createSelector(
  selectGlobalState,
  (global) => global.business.carouselShuffle,
);
export const selectBusinessOrder = createSelector(selectGlobalState, (global) => global.business.order);
