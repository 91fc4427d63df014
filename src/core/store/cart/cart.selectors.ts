import { createSelector } from '@ngrx/store';
import { selectGlobalState } from '../global/global.selectors';
import { isDonation } from './cart.reducer';

/** The subscriptions of this tab and the donations that the server keeps. */
export const selectCartItems = createSelector(selectGlobalState, (global) => global.cartItems);
export const selectSubscriptionCartItems = createSelector(selectCartItems, (items) =>
  items.filter((item) => !isDonation(item)),
);
