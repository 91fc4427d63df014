import { inject, Injectable } from '@angular/core';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import type { CartItem } from '@models';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map, tap, withLatestFrom } from 'rxjs';
import { setAuthInfo } from '../auth/auth.actions';
import * as CartActions from './cart.actions';
import { selectCartItems } from './cart.selectors';

const storageKey = 'SUBSCRIPTION_CART';
/** The user whose cart the tab holds: it never reaches another one's sign-in. */
const ownerKey = 'SUBSCRIPTION_CART_OWNER';

/** The subscription cart lives in the browser tab. */
@Injectable()
export class CartEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly messages = inject(MessageService);
  private readonly storage = inject(WINDOW).sessionStorage;

  loadCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.loadCart),
      map(() => CartActions.loadCartSuccess({ cartItems: this.readCart() })),
    ),
  );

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
        const owner = this.storage.getItem(ownerKey);
        this.storage.setItem(ownerKey, user);
        return !!owner && owner !== user;
      }),
      map(() => CartActions.cartClear()),
    ),
  );

  private readCart(): CartItem[] {
    try {
      const cart: unknown = JSON.parse(this.storage.getItem(storageKey) || '[]');
      return Array.isArray(cart) ? cart : [];
    } catch {
      return [];
    }
  }
}
