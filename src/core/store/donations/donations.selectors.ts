/*
 * Reads the donation side of the global state: the organisations, the donation entries of the
 * shared cart list, and the server's cart.
 */
import { createSelector } from '@ngrx/store';
import { isDonation } from '../cart/cart.reducer';
import { selectCartItems } from '../cart/cart.selectors';
import { selectGlobalState } from '../global/global.selectors';

export const selectDonationOrganisations = createSelector(
  selectGlobalState,
  (global) => global.donationOrganisations,
);
/**
 * An item takes the name of the organisation with its _id, then its own, then 'Donation'; an empty
 * name counts as missing.
 */
export const selectDonationCartItems = createSelector(
  selectCartItems,
  selectDonationOrganisations,
  (items, organisations) =>
    items.filter(isDonation).map((item) => ({
      ...item,
      name: organisations.find(({ _id }) => _id === item._id)?.name || item.name || 'Donation',
    })),
);
export const selectActiveDonationCart = createSelector(
  selectGlobalState,
  (global) => global.activeDonationCart,
);
