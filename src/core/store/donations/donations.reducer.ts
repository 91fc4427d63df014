/*
 * Holds the list of donation organisations: a loaded list replaces the old one whole, and sign-out
 * or a switch of organisation empties it.
 */
import type { DonationOrganisation } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { loadDonationOrganisationsFailure, setDonationOrganisations } from './donations.actions';

export interface DonationsState {
  donationOrganisations: DonationOrganisation[];
}

export const initialDonationsState: DonationsState = { donationOrganisations: [] };

export const donationsReducer = createReducer<DonationsState>(
  initialDonationsState,
  on(logout, switchOrganisationSuccess, () => initialDonationsState),
  on(setDonationOrganisations, (state, { organisations }) => ({
    ...state,
    donationOrganisations: organisations,
  })),
  on(loadDonationOrganisationsFailure, (state, { error }) => {
    // A failed load is only logged; the same state object goes back, so an earlier list stays.
    console.error('Failed to load donation organisations:', error);
    return state;
  }),
);
