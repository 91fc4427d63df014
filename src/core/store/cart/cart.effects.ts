/*
 * Keeps the subscription cart in the store in step with a copy in session storage. A change of
 * user or town triggers a load, an add request passes a duplicate check, and the actions that
 * change subscriptions write the resulting list back with its owner. The owner string guards the
 * copy: it is read only when it matches the present user and town.
 */
import { inject, Injectable } from '@angular/core';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import type { CartItem } from '@models';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { filter, map, pairwise, share, switchMap, tap, withLatestFrom } from 'rxjs';
import { selectAuthSub, selectSignedInOrg } from '../auth/auth.selectors';
import * as CartActions from './cart.actions';
import { selectCartItems } from './cart.selectors';

const storageKey = 'SUBSCRIPTION_CART';
/** Whose cart the tab holds, and from which town: it never reaches another user or town. */
const ownerKey = 'SUBSCRIPTION_CART_OWNER';

/**
 * Joins user and town with a space, as in "anna LORIMONT". With either missing there is no owner,
 * and readCart gives an empty list.
 */
const selectOwner = createSelector(selectAuthSub, selectSignedInOrg, (user, town) =>
  user && town ? `${user} ${town}` : undefined,
);

/** The subscription cart lives in the browser tab. */
@Injectable()
export class CartEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly messages = inject(MessageService);
  private readonly storage = inject(WINDOW).sessionStorage;
  private readonly owner = this.store.selectSignal(selectOwner);

  /**
   * The select emits the present owner at once and again when it changes, so a sign-in, a change
   * of town and a sign-out each lead to a load.
   */
  initCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      switchMap(() => this.store.select(selectOwner)),
      map(() => CartActions.loadCart()),
    ),
  );

  loadCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.loadCart),
      map(() => CartActions.loadCartSuccess({ cartItems: this.readCart() })),
    ),
  );

  /**
   * Sharing gives the two effects below one verdict per request, taken before the plan goes in.
   * With separate checks, the second could find the plan just added and report it as a duplicate.
   * This field must stand above them, because field initialisers run in order.
   */
  private readonly wanted$ = this.actions$.pipe(
    ofType(CartActions.tryAddSubscription),
    withLatestFrom(this.store.select(selectCartItems)),
    map(([{ subscription }, items]) => ({
      subscription,
      isDuplicate: items.some(
        ({ _id, targetUser }) => _id === subscription._id && targetUser === subscription.targetUser,
      ),
    })),
    share(),
  );

  preventDuplicates$ = createEffect(() =>
    this.wanted$.pipe(
      filter(({ isDuplicate }) => !isDuplicate),
      map(({ subscription }) => CartActions.addSubscriptionSuccess({ subscription })),
    ),
  );

  reportDuplicate$ = createEffect(
    () =>
      this.wanted$.pipe(
        filter(({ isDuplicate }) => isDuplicate),
        tap(() => this.messages.error('Subscription is already in the cart!')),
      ),
    { dispatch: false },
  );

  /**
   * NgRx runs the reducers before the effects, so the items already include the change. A load is
   * not among these actions and so writes nothing back.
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
        tap(([, items]) => {
          this.storage.setItem(ownerKey, this.owner() ?? '');
          this.storage.setItem(storageKey, JSON.stringify(items));
        }),
      ),
    { dispatch: false },
  );

  /** It names the citizen's family, and the computer may be a shared one. */
  forgetCart$ = createEffect(
    () =>
      this.store.select(selectAuthSub).pipe(
        pairwise(),
        // The tab may hold the next citizen's by then: a page that the browser kept signs out late.
        filter(([user, next]) => !next && !!this.storage.getItem(ownerKey)?.startsWith(`${user} `)),
        tap(() => {
          // The space in the match keeps a user "ann" from clearing the cart of "anna LORIMONT".
          // The town plays no part in it.
          this.storage.removeItem(ownerKey);
          this.storage.removeItem(storageKey);
        }),
      ),
    { dispatch: false },
  );

  private readCart(): CartItem[] {
    const owner = this.owner();
    if (!owner || this.storage.getItem(ownerKey) !== owner) return [];
    try {
      const cart: unknown = JSON.parse(this.storage.getItem(storageKey) || '[]');
      // Valid JSON of another shape, such as an object, also counts as an empty cart; the entries
      // themselves are not checked.
      return Array.isArray(cart) ? cart : [];
    } catch {
      return [];
    }
  }
}
