/*
 * Turns donation cart requests into server calls and dispatches each result as a success or
 * failure action, from which the reducer updates the cart. Errors are caught inside the call's own
 * pipe, so one failed call does not end the stream for later requests. The sign-out operator wraps
 * the outer stream, so it covers calls still running as well as new requests.
 */
import { inject, Injectable } from '@angular/core';
import { DonationsService } from '@core/services/market/donations.service';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, tap } from 'rxjs';
import { answering } from '../action-sender';
import { untilSignedOut } from '../auth/leaving';
import * as DonationsActions from './donations.actions';

/** The cart of donations lives on the server; the store mirrors each answer. */
@Injectable()
export class DonationsEffects {
  private readonly actions$ = inject(Actions);
  private readonly donationsService = inject(DonationsService);

  /**
   * With mergeMap several adds can run side by side, so their answers may come in another order
   * than the requests. The answering step stands after catchError so that it gets the failure
   * action as well as the success.
   */
  addDonationToCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DonationsActions.addDonationToCart),
      mergeMap((request) =>
        this.donationsService
          .addDonationToCart({ donationId: request.donation._id, cost: request.donation.cost })
          .pipe(
            map((cart) => DonationsActions.addDonationToCartSuccess({ cart })),
            tap({ error: (error) => console.error('Effect: addDonationToCart service error:', error) }),
            catchError((error) => of(DonationsActions.addDonationToCartFailure({ error }))),
            answering(request),
          ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  removeDonationFromCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DonationsActions.removeDonationFromCart),
      mergeMap((request) =>
        this.donationsService.removeDonationFromCartAPI(request.cartItemId).pipe(
          map((cart) => DonationsActions.removeDonationFromCartSuccess({ cart })),
          tap({
            // The log runs before catchError turns the error into an ordinary action; placed after
            // it, this callback would not see the error.
            error: (error) =>
              console.error(
                `Effect: removeDonationFromCartAPI failed for item ID ${request.cartItemId}:`,
                error,
              ),
          }),
          catchError((error) => of(DonationsActions.removeDonationFromCartFailure({ error }))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  clearCartAPI$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DonationsActions.donationsCartClearCart),
      mergeMap(() =>
        this.donationsService.clearCartAPI().pipe(
          map((cart) => DonationsActions.donationsCartClearCartSuccess({ cart })),
          tap({ error: (error) => console.error('Effect: clearCartAPI failed:', error) }),
          catchError((error) => of(DonationsActions.donationsCartClearCartFailure({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * With mergeMap a second read does not cancel the first, so each can have its own outcome;
   * switchMap would leave the earlier request without one.
   */
  getCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DonationsActions.donationsCartGetCart),
      mergeMap((request) =>
        this.donationsService.getDonationCart().pipe(
          map((cart) => DonationsActions.donationsCartGetCartSuccess({ cart })),
          tap({ error: (error) => console.error('Effect: getDonationCart failed:', error) }),
          catchError((error) => of(DonationsActions.donationsCartGetCartFailure({ error }))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );
}
