/*
 * Supplies the state changes for the cart, the donation organisations and the business carousel as
 * a list of NgRx handlers over one global state. Subscription events add to the cart list or
 * filter it, while a server answer replaces the list and the sums whole. Failures are logged; a
 * failed cart read or organisation load also adds an entry to the errors, keeping those already
 * there.
 */
import type { CartItem, MarketCart, MarketCartLine } from '@models';
import { SubscriptionCategory, SubscriptionType } from '@models';
import { on } from '@ngrx/store';
import * as CartActions from './cart.actions';
import { type GlobalState, PlatformError } from './global.state';

/**
 * The active donation cart is not part of this, so code that spreads it sets that member itself.
 */
const emptyCart = { cartItems: [], cartSubtotal: 0, cartTotal: 0 };

/**
 * Gives one entry or none, so that flatMap leaves out a line without an item. An empty name
 * becomes 'Donation' through the "or", while an empty description passes as it is. The cost is the
 * line's subtotal, or 0 if that is missing.
 */
const toCartItem = (line: MarketCartLine): CartItem[] => {
  const { item } = line;
  if (!item) {
    console.error('Cart item is missing nested item data');
    return [];
  }
  return [
    {
      _id: item._id,
      cartItemId: line._id,
      name: item.name || 'Donation',
      code: item.organisationId ?? '',
      cost: line.subtotal ?? 0,
      targetUser: line.targetUser?._id,
      subscriptionCategory: SubscriptionCategory.DONATION,
      subscriptionType: SubscriptionType.INDIVIDUAL,
      description: item.description ?? '',
      taxable: false,
      purposeStartDate: item.startDate ?? new Date().toISOString(),
      purposeEndDate: item.endDate ?? new Date().toISOString(),
    },
  ];
};

/** The one cart list mirrors the server's cart after every answer, whatever it held before. */
const takeServerCart = (state: GlobalState, cart: MarketCart | undefined, answer: string): GlobalState => {
  // Missing items would make the flatMap below fail, so such an answer gives an empty list and
  // sums of 0. An empty array passes this check and keeps the answer's own sums.
  if (!cart?.items) {
    console.warn(`${answer} received invalid cart response`, cart);
    return { ...state, ...emptyCart, activeDonationCart: cart };
  }
  return {
    ...state,
    cartItems: cart.items.flatMap(toCartItem),
    cartSubtotal: cart.subtotal ?? 0,
    cartTotal: cart.total ?? 0,
    activeDonationCart: cart,
  };
};

/**
 * Makes a new array, since the store's state must not be changed in place. The predicate says what
 * stays: a family clear keeps an entry that differs in category or is not of the FAMILY type.
 */
const keep = (state: GlobalState, kept: (item: CartItem) => boolean): GlobalState => ({
  ...state,
  cartItems: state.cartItems.filter(kept),
});

/**
 * Drops just the active donation cart, so the list stays as it was before the attempt; the handler
 * for a failed read spreads the empty cart on top.
 */
const failed = (state: GlobalState, attempt: string, error: unknown): GlobalState => {
  console.error(`Failed to ${attempt} via API:`, error);
  return { ...state, activeDonationCart: undefined };
};

/**
 * These handlers stand outside createReducer, so each one names the state type itself. The answer
 * to a clear empties the list whatever items it carries, but its sums are taken over.
 */
export const cartHandlers = [
  on(CartActions.loadCartSuccess, (state: GlobalState, { cartItems }) => ({ ...state, cartItems })),
  on(CartActions.addSubscriptionSuccess, (state: GlobalState, { subscription }) => ({
    ...state,
    cartItems: [...state.cartItems, subscription],
  })),
  on(CartActions.removeSubscription, (state: GlobalState, { subscription }) =>
    keep(state, (item) => item._id !== subscription._id || item.targetUser !== subscription.targetUser),
  ),
  on(CartActions.familySubscriptionClear, (state: GlobalState, { subscriptionCategory }) =>
    keep(
      state,
      (item) =>
        item.subscriptionCategory !== subscriptionCategory ||
        item.subscriptionType !== SubscriptionType.FAMILY,
    ),
  ),
  on(CartActions.categoryClear, (state: GlobalState, { subscriptionCategory }) =>
    keep(state, (item) => !item.subscriptionCategory?.includes(subscriptionCategory)),
  ),
  on(CartActions.cartClear, (state: GlobalState) => ({
    ...state,
    ...emptyCart,
    activeDonationCart: undefined,
  })),

  on(CartActions.donationsCartGetCartSuccess, (state: GlobalState, { cart }) =>
    takeServerCart(state, cart, 'getCartSuccess'),
  ),
  on(CartActions.addDonationToCartSuccess, (state: GlobalState, { cart }) =>
    takeServerCart(state, cart, 'addDonationToCartSuccess'),
  ),
  on(CartActions.removeDonationFromCartSuccess, (state: GlobalState, { cart }) =>
    takeServerCart(state, cart, 'removeDonationFromCartSuccess'),
  ),
  on(CartActions.donationsCartClearCartSuccess, (state: GlobalState, { cart }) => ({
    ...state,
    cartItems: [],
    cartSubtotal: cart?.subtotal ?? 0,
    cartTotal: cart?.total ?? 0,
    activeDonationCart: cart,
  })),
  on(CartActions.donationsCartGetCartFailure, (state: GlobalState, { error }) => ({
    ...failed(state, 'get cart', error),
    ...emptyCart,
    errors: [...state.errors, PlatformError.GET_CART],
  })),
  on(CartActions.addDonationToCartFailure, (state: GlobalState, { error }) =>
    failed(state, 'add donation to cart', error),
  ),
  on(CartActions.removeDonationFromCartFailure, (state: GlobalState, { error }) =>
    failed(state, 'remove donation from cart', error),
  ),
  on(CartActions.donationsCartClearCartFailure, (state: GlobalState, { error }) =>
    failed(state, 'clear cart', error),
  ),

  on(CartActions.setDonationOrganisations, (state: GlobalState, { organisations }) => ({
    ...state,
    donationOrganisations: organisations,
  })),
  on(CartActions.loadDonationOrganisationsFailure, (state: GlobalState, { error }) => {
    console.error('Failed to load donation organisations:', error);
    return { ...state, errors: [...state.errors, PlatformError.CONFIGURATION] };
  }),
  on(CartActions.markBusinessCarouselShuffle, (state: GlobalState, { isShuffled, order }) => ({
    ...state,
    business: { carouselShuffle: isShuffled, order },
  })),
];
