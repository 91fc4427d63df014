/*
 * Defines the requests for the donation cart and their outcomes, plus two events for the list of
 * organisations. Each cart request has a success event with the cart from the answer and a failure
 * event with the HTTP error. The reducers act on the outcomes, not on the requests.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type { Donation, DonationOrganisation, MarketCart } from '@models';
import { createAction, props } from '@ngrx/store';

interface Failure {
  error: HttpErrorResponse;
}

export const donationsCartGetCart = createAction('[Donations Cart API] Get Cart');
/**
 * The cart may be undefined; the cart reducer then takes it as one with no donations and sums of
 * 0.
 */
export const donationsCartGetCartSuccess = createAction(
  '[Donations Cart API] Get Cart Success',
  props<{ cart: MarketCart | undefined }>(),
);
export const donationsCartGetCartFailure = createAction(
  '[Donations Cart API] Get Cart Failure',
  props<Failure>(),
);
export const donationsCartClearCart = createAction('[Donations Cart API] Clear Cart');
export const donationsCartClearCartSuccess = createAction(
  '[Donations Cart API] Clear Cart Success',
  props<{ cart: MarketCart | undefined }>(),
);
export const donationsCartClearCartFailure = createAction(
  '[Donations Cart API] Clear Cart Failure',
  props<Failure>(),
);
/**
 * Just the id and the cost are needed; the effect sends the id as donationId.
 */
export const addDonationToCart = createAction(
  '[Donations] Add Donation To Cart',
  props<{ donation: Pick<Donation, '_id' | 'cost'> }>(),
);
export const addDonationToCartSuccess = createAction(
  '[Donations] Add Donation To Cart Success',
  props<{ cart: MarketCart | undefined }>(),
);
export const addDonationToCartFailure = createAction(
  '[Donations] Add Donation To Cart Failure',
  props<Failure>(),
);
/**
 * The cart reducer fills cartItemId from the _id of the cart line, which is not the donation's own
 * _id.
 */
export const removeDonationFromCart = createAction(
  '[Donations] Remove Donation From Cart',
  props<{ cartItemId: string }>(),
);
export const removeDonationFromCartSuccess = createAction(
  '[Donations] Remove Donation From Cart Success',
  props<{ cart: MarketCart | undefined }>(),
);
export const removeDonationFromCartFailure = createAction(
  '[Donations] Remove Donation From Cart Failure',
  props<Failure>(),
);
export const setDonationOrganisations = createAction(
  '[Donations] Set Donation Organisations',
  props<{ organisations: DonationOrganisation[] }>(),
);
export const loadDonationOrganisationsFailure = createAction(
  '[Donations] Load Donation Organisations Failure',
  props<Failure>(),
);
