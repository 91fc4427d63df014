/*
 * Carries the shuffle mark together with the order to keep.
 */
import { createAction, props } from '@ngrx/store';

export const markBusinessCarouselShuffle = createAction(
  '[Business] Mark Business Carousel Shuffle',
  props<{ isShuffled: boolean; order: string[] }>(),
);
