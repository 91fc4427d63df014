/*
 * Computes the next cart state for subscription and donation events. Subscriptions are added and
 * filtered within the list, while a donation answer replaces the donations and both sums with what
 * the server sent. Because both kinds share one list, isDonation draws the line between them.
 * Sign-out and a switch of organisation go back to the initial state.
 */
import type { CartItem, MarketCart, MarketCartItem } from '@models';
import { SubscriptionCategory, SubscriptionType } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import * as DonationsActions from '../donations/donations.actions';
import * as CartActions from './cart.actions';

/** One list for two carts: the subscriptions of this tab, and the donations that the server keeps. */
export interface CartState {
  cartItems: CartItem[];
  /**
   * Both sums come from the server's cart or are 0; adding or removing a subscription does not
   * change them.
   */
  cartSubtotal: number;
  cartTotal: number;
  activeDonationCart?: MarketCart;
}

/**
 * The last member is listed although it is undefined: cartClear spreads this object over the
 * state, and without the key the old server cart would survive.
 */
export const initialCartState: CartState = {
  cartItems: [],
  cartSubtotal: 0,
  cartTotal: 0,
  activeDonationCart: undefined,
};

export const isDonation = ({ subscriptionCategory }: CartItem): boolean =>
  subscriptionCategory === SubscriptionCategory.DONATION;

/**
 * Gives a list of one or none so that flatMap drops lines without an item: three lines, one of
 * them bare, make two cart items. The _id is the item's and cartItemId the line's. A missing date
 * becomes the moment of mapping.
 */
const toCartItem = (line: MarketCartItem): CartItem[] => {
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

/** The donations mirror the server's cart after every answer, which may come late: the subscriptions stay. */
const takeServerCart = (state: CartState, cart: MarketCart | undefined): CartState => ({
  ...state,
  cartItems: [
    ...state.cartItems.filter((item) => !isDonation(item)),
    ...(cart?.items ?? []).flatMap(toCartItem),
  ],
  cartSubtotal: cart?.subtotal ?? 0,
  cartTotal: cart?.total ?? 0,
  activeDonationCart: cart,
});

const takeAnswer = (state: CartState, cart: MarketCart | undefined, answer: string): CartState => {
  // An answer without items is still applied after the warning: of two subscriptions and one
  // donation in the list, the two subscriptions remain.
  if (!cart?.items) console.warn(`${answer} received invalid cart response`, cart);
  return takeServerCart(state, cart);
};

/**
 * The predicate says what stays, so removals are written as negations joined by "or": removing
 * pool for child leaves pool for anna, since the person differs.
 */
const keep = (state: CartState, kept: (item: CartItem) => boolean): CartState => ({
  ...state,
  cartItems: state.cartItems.filter(kept),
});

/**
 * Leaves the list and the sums alone. Only a failed read goes on through takeServerCart, which
 * also removes the donations and sets the sums to 0.
 */
const failed = (state: CartState, attempt: string, error: unknown): CartState => {
  console.error(`Failed to ${attempt} via API:`, error);
  return { ...state, activeDonationCart: undefined };
};

/**
 * Clearing a category matches any item whose category contains the given text, and an item without
 * a category stays.
 */
export const cartReducer = createReducer<CartState>(
  initialCartState,
  on(logout, switchOrganisationSuccess, () => initialCartState),
  on(CartActions.loadCartSuccess, (state, { cartItems }) => ({ ...state, cartItems })),
  on(CartActions.addSubscriptionSuccess, (state, { subscription }) => ({
    ...state,
    cartItems: [...state.cartItems, subscription],
  })),
  on(CartActions.removeSubscription, (state, { subscription }) =>
    keep(state, (item) => item._id !== subscription._id || item.targetUser !== subscription.targetUser),
  ),
  on(CartActions.familySubscriptionClear, (state, { subscriptionCategory }) =>
    keep(
      state,
      (item) =>
        item.subscriptionCategory !== subscriptionCategory ||
        item.subscriptionType !== SubscriptionType.FAMILY,
    ),
  ),
  on(CartActions.categoryClear, (state, { subscriptionCategory }) =>
    keep(state, (item) => !item.subscriptionCategory?.includes(subscriptionCategory)),
  ),
  on(CartActions.cartClear, (state) => ({
    ...state,
    ...initialCartState,
  })),

  on(DonationsActions.donationsCartGetCartSuccess, (state, { cart }) =>
    takeAnswer(state, cart, 'getCartSuccess'),
  ),
  on(DonationsActions.addDonationToCartSuccess, (state, { cart }) =>
    takeAnswer(state, cart, 'addDonationToCartSuccess'),
  ),
  on(DonationsActions.removeDonationFromCartSuccess, (state, { cart }) =>
    takeAnswer(state, cart, 'removeDonationFromCartSuccess'),
  ),
  on(DonationsActions.donationsCartClearCartSuccess, (state, { cart }) => takeServerCart(state, cart)),
  on(DonationsActions.donationsCartGetCartFailure, (state, { error }) =>
    takeServerCart(failed(state, 'get cart', error), undefined),
  ),
  on(DonationsActions.addDonationToCartFailure, (state, { error }) =>
    failed(state, 'add donation to cart', error),
  ),
  on(DonationsActions.removeDonationFromCartFailure, (state, { error }) =>
    failed(state, 'remove donation from cart', error),
  ),
  on(DonationsActions.donationsCartClearCartFailure, (state, { error }) =>
    failed(state, 'clear cart', error),
  ),
);
