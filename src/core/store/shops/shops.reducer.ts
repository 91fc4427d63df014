/*
 * Stores whether the shop carousel is shuffled and in which order. One action sets both together,
 * and sign-out or a switch of organisations resets both. The reducer does no shuffling itself: it
 * keeps the order it is given.
 */
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { markBusinessCarouselShuffle } from './shops.actions';

/** The carousel of local shops is shuffled once, then keeps its order. */
export interface ShopsState {
  business: { carouselShuffle: boolean; order: string[] };
}

export const initialShopsState: ShopsState = { business: { carouselShuffle: false, order: [] } };

export const shopsReducer = createReducer<ShopsState>(
  initialShopsState,
  on(logout, switchOrganisationSuccess, () => initialShopsState),
  on(markBusinessCarouselShuffle, (state, { isShuffled, order }) => ({
    ...state,
    business: { carouselShuffle: isShuffled, order },
  })),
);
