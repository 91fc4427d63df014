import { createSelector } from '@ngrx/store';
import { selectGlobalState } from '../global/global.selectors';

export const selectCartItems = createSelector(selectGlobalState, (global) => global.cartItems);
