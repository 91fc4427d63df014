/*
 * Names the events that load, fill and empty the subscription cart. An add takes two steps: the
 * request is checked for duplicates first, and only the success event changes the list.
 */
import type { CartItem } from '@models';
import { createAction, props } from '@ngrx/store';

export const loadCart = createAction('[Cart] Load Cart');
export const loadCartSuccess = createAction('[Cart] Load Cart Success', props<{ cartItems: CartItem[] }>());
export const tryAddSubscription = createAction(
  '[Cart] Try Add Subscription',
  props<{ subscription: CartItem }>(),
);
export const addSubscriptionSuccess = createAction(
  '[Cart] Add Subscription Success',
  props<{ subscription: CartItem }>(),
);
/**
 * Both members are needed to find one entry, since two people can hold the same plan.
 */
export const removeSubscription = createAction(
  '[Cart] Remove Subscription',
  props<{ subscription: Pick<CartItem, '_id' | 'targetUser'> }>(),
);
export const familySubscriptionClear = createAction(
  '[Cart] Family subscription clear',
  props<{ subscriptionCategory: string }>(),
);
export const categoryClear = createAction('[Cart] Category clear', props<{ subscriptionCategory: string }>());
export const cartClear = createAction('[Cart] Clear');
