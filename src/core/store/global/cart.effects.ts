/*
 * Handles both carts: subscriptions are kept in session storage, donations go through server
 * calls. An add request is checked against the list, and after the success action has been reduced
 * the resulting list is written to the tab. A sign-in by a different user dispatches cartClear,
 * which takes the same path and so overwrites the stored list. Donation calls end in success or
 * failure actions, with errors caught inside each call so that the effect keeps listening.
 */
import { inject, Injectable } from '@angular/core';
import { DonationsService } from '@core/services/market/donations.service';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import type { CartItem } from '@models';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap, tap, withLatestFrom } from 'rxjs';
import { setAuthInfo } from '../auth/auth.actions';
import { untilSignedOut } from '../auth/leaving';
import * as CartActions from './cart.actions';
import { selectCartItems } from './global.selectors';

const storageKey = 'SUBSCRIPTION_CART';
/** The user whose cart the tab holds: it never reaches another one's sign-in. */
const ownerKey = 'SUBSCRIPTION_CART_OWNER';

/** The subscription cart lives in the browser tab, the cart of donations on the server. */
@Injectable()
export class CartEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly donationsService = inject(DonationsService);
  private readonly messages = inject(MessageService);
  private readonly storage = inject(WINDOW).sessionStorage;

  loadCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.loadCart),
      map(() => CartActions.loadCartSuccess({ cartItems: this.readCart() })),
    ),
  );

  /**
   * The same plan for someone else is new: with pool for anna in the list, pool for child passes,
   * while a second pool for anna stops here with a message.
   */
  preventDuplicates$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.tryAddSubscription),
      withLatestFrom(this.store.select(selectCartItems)),
      filter(([{ subscription }, items]) => {
        const isNew = !items.some(
          ({ _id, targetUser }) => _id === subscription._id && targetUser === subscription.targetUser,
        );
        if (!isNew) this.messages.error('Subscription is already in the cart!');
        return isNew;
      }),
      map(([{ subscription }]) => CartActions.addSubscriptionSuccess({ subscription })),
    ),
  );

  /**
   * NgRx reduces the state before effects see the action, so this stores the list after the
   * change. After cartClear it writes an empty array and does not remove the key.
   */
  storeCart$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(
          CartActions.addSubscriptionSuccess,
          CartActions.removeSubscription,
          CartActions.familySubscriptionClear,
          CartActions.categoryClear,
          CartActions.cartClear,
        ),
        withLatestFrom(this.store.select(selectCartItems)),
        tap(([, items]) => this.storage.setItem(storageKey, JSON.stringify(items))),
      ),
    { dispatch: false },
  );

  clearForNextUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(setAuthInfo),
      map(({ authInfo }) => authInfo.sub),
      filter((user) => {
        // The old owner must be read before the new one is written, or the comparison would find
        // the same user each time. With anna stored, ben's sign-in writes ben and leads to a
        // clear; a first sign-in, or another one by anna, keeps the cart.
        const owner = this.storage.getItem(ownerKey);
        this.storage.setItem(ownerKey, user);
        return !!owner && owner !== user;
      }),
      map(() => CartActions.cartClear()),
    ),
  );

  /**
   * A donation without a cost is sent with 0. An earlier add keeps running when another one
   * starts.
   */
  addDonationToCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.addDonationToCart),
      mergeMap(({ donation: { _id: donationId, cost = 0 } }) =>
        this.donationsService.addDonationToCart({ donationId, cost }).pipe(
          map((cart) => CartActions.addDonationToCartSuccess({ cart })),
          catchError((error) => {
            console.error('Effect: addDonationToCart service error:', error);
            return of(CartActions.addDonationToCartFailure({ error }));
          }),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  removeDonationFromCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.removeDonationFromCart),
      mergeMap(({ cartItemId }) =>
        this.donationsService.removeDonationFromCartAPI(cartItemId).pipe(
          map((cart) => CartActions.removeDonationFromCartSuccess({ cart })),
          catchError((error) => {
            console.error(`Effect: removeDonationFromCartAPI failed for item ID ${cartItemId}:`, error);
            return of(CartActions.removeDonationFromCartFailure({ error }));
          }),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  clearCartAPI$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.donationsCartClearCart),
      mergeMap(() =>
        this.donationsService.clearCartAPI().pipe(
          map((cart) => CartActions.donationsCartClearCartSuccess({ cart })),
          catchError((error) => {
            console.error('Effect: clearCartAPI failed:', error);
            return of(CartActions.donationsCartClearCartFailure({ error }));
          }),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * Here switchMap gives up on an earlier read when a new one starts, so just the latest answer
   * reaches the store. The calls that change the cart use mergeMap, since switching would lose the
   * answer to the earlier change.
   */
  getCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.donationsCartGetCart),
      switchMap(() =>
        this.donationsService.getDonationCart().pipe(
          map((cart) => CartActions.donationsCartGetCartSuccess({ cart })),
          catchError((error) => {
            console.error('Effect: getDonationCart failed:', error);
            return of(CartActions.donationsCartGetCartFailure({ error }));
          }),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  private readCart(): CartItem[] {
    try {
      // A missing key reads as an empty array. Broken JSON lands in the catch, and valid JSON that
      // is no array gives an empty list too, so neither stops the load effect.
      const cart: unknown = JSON.parse(this.storage.getItem(storageKey) || '[]');
      return Array.isArray(cart) ? cart : [];
    } catch {
      return [];
    }
  }
}
