/*
 * Checks the reducers by folding actions over a state and comparing the result, with no store or
 * effects running. The global, user and notices slices are called directly, while one suite
 * combines all reducers and searches the whole state for traces left after sign-out or a switch of
 * towns.
 */
import { HttpErrorResponse } from '@angular/common/http';
import type {
  AreaPreference,
  AuthInfo,
  CartItem,
  CreditCard,
  MarketCart,
  Notice,
  OrganisationRecord,
  UserProfile,
} from '@models';
import { CreditCardType, NotificationChannel } from '@models';
import { type Action, combineReducers } from '@ngrx/store';
import { type AppState, reducers } from './app.state';
import { loginSuccess, logout, setAuthInfo, switchOrganisationSuccess } from './auth/auth.actions';
import * as CartActions from './cart/cart.actions';
import {
  addDonationToCartSuccess,
  donationsCartClearCartSuccess,
  donationsCartGetCartFailure,
  setDonationOrganisations,
} from './donations/donations.actions';
import * as GlobalActions from './global/global.actions';
import { globalReducer } from './global/global.reducer';
import { initialGlobalState } from './global/global.state';
import { addNotification } from './notifications/notifications.actions';
import { notificationsReducer } from './notifications/notifications.reducer';
import { setNews } from './news/news.actions';
import { markBusinessCarouselShuffle } from './shops/shops.actions';
import { setUserReceipts, setUserReceiptsPageOptionsAction } from './user-receipts/user-receipts.actions';
import * as UserActions from './user/user.actions';
import { userReducer } from './user/user.reducer';

describe('global slice', () => {
  const organisation: OrganisationRecord = {
    _id: '1',
    tag: 'KESTRIN',
    name: 'Kestrin',
    colour: { icon: 'fff' },
  };

  it('keeps what belongs to the organisation through loads in any order', () => {
    // The order is deliberately mixed: the features come before the organisation they belong to,
    // and the organisation comes a second time after its configuration.
    const state = [
      GlobalActions.setOrganisationFeaturesConfiguration({ features: { address: { avs: true } } }),
      GlobalActions.setOrganisation({ organisation }),
      GlobalActions.setOrganisationConfiguration({
        configuration: { name: 'Ville de Kestrin', lang: { available: ['fr'], default: 'fr' } },
      }),
      GlobalActions.setOrganisation({ organisation: { ...organisation, colour: undefined } }),
    ].reduce(globalReducer, initialGlobalState);

    // The record's _id is found as id, and the configured languages are found on the organisation
    // itself.
    expect(state.organisation).toMatchObject({ id: '1', tag: 'KESTRIN', lang: { default: 'fr' } });
    // The second record has no colour, and the earlier 'fff' must not survive it.
    expect(state.organisation.colour).toBeUndefined();
    expect(state.organisation.configuration).toMatchObject({
      name: 'Ville de Kestrin',
      features: { address: { avs: true } },
    });
  });

  it('removes every mark of a failed load once it succeeds or someone signs in', () => {
    const error = {} as never;
    // The navigation error comes twice, yet a single success must remove it altogether and leave
    // only 'profile'.
    const state = [
      GlobalActions.getNavigationError({ error }),
      UserActions.getProfileError({ error }),
      GlobalActions.getNavigationError({ error }),
      GlobalActions.getNavigationSuccess(),
    ].reduce(globalReducer, initialGlobalState);
    expect(state.errors).toEqual(['profile']);
    expect(globalReducer(state, loginSuccess()).errors).toEqual([]);
  });

  it('empties only the cart entries that an action names', () => {
    const item = (changes: Partial<CartItem>) => ({ _id: 'a', targetUser: 'me', ...changes }) as CartItem;
    // The first two share the id 'a' and the category but differ in target user and type; the
    // third has neither category nor type.
    const cartItems = [
      item({ subscriptionCategory: 'RE-POOL', subscriptionType: 'FAMILY' }),
      item({ targetUser: 'child', subscriptionCategory: 'RE-POOL', subscriptionType: 'INDIVIDUAL' }),
      item({ _id: 'b' }),
    ];
    const after = (action: ReturnType<(typeof CartActions)[keyof typeof CartActions]>) =>
      globalReducer({ ...initialGlobalState, cartItems }, action).cartItems;

    // The id alone does not decide: the child's entry also has 'a' and must stay.
    expect(after(CartActions.removeSubscription({ subscription: cartItems[0] }))).toEqual(cartItems.slice(1));
    expect(after(CartActions.familySubscriptionClear({ subscriptionCategory: 'RE-POOL' }))).toEqual(
      cartItems.slice(1),
    );
    // 'RE' is only the beginning of 'RE-POOL', yet both entries of that category go; the one
    // without a category stays.
    expect(after(CartActions.categoryClear({ subscriptionCategory: 'RE' }))).toEqual([cartItems[2]]);
  });

  it.each([
    addDonationToCartSuccess({ cart: { _id: 'cart', items: [] } }),
    donationsCartClearCartSuccess({ cart: undefined }),
    donationsCartGetCartFailure({ error: new HttpErrorResponse({}) }),
  ])('keeps the chosen subscriptions after a late $type', (answer) => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Both have the id 'a', so only the category can tell the gift from the plan.
    const [plan, gift] = ['RE-POOL', 'DONATION'].map(
      (subscriptionCategory) => ({ _id: 'a', subscriptionCategory }) as CartItem,
    );
    const state = globalReducer({ ...initialGlobalState, cartItems: [plan, gift] }, answer);
    // Whether the answer is an empty cart, no cart or a failure, the gift goes and the plan stays.
    expect(state.cartItems).toEqual([plan]);
  });

  it('mirrors the server cart, without its broken lines', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // The first line has an item with an empty name; the second has no item at all.
    const cart: MarketCart = {
      _id: 'cart',
      items: [{ _id: 'line', item: { _id: 'trees', name: '' }, subtotal: 12.5 }, { _id: 'broken' }],
      subtotal: 12.5,
    };
    const state = globalReducer(initialGlobalState, addDonationToCartSuccess({ cart }));
    // The cart brings a subtotal but no total, and cartTotal is then 0.
    expect(state).toMatchObject({ cartSubtotal: 12.5, cartTotal: 0, activeDonationCart: cart });
    // The entry takes its _id from the item and cartItemId from the line, the empty name becomes
    // 'Donation', and the line's subtotal of 12.5 becomes the cost. An array must also match in
    // length here, so the broken line has to be gone.
    expect(state.cartItems).toMatchObject([
      { _id: 'trees', cartItemId: 'line', name: 'Donation', cost: 12.5 },
    ]);
  });
});

describe('user slice', () => {
  const card = (_id: string, favorite: boolean): CreditCard => ({
    _id,
    favorite,
    name: _id,
    token: _id,
    cardType: CreditCardType.VISA,
    expirationMonth: 1,
    expirationYear: 2040,
    lastDigits: '4242',
    ownerName: 'Camille Gagnon',
  });
  // The tests below rely on these beginnings: card 'a' is the favourite, KESTRIN has the SMS
  // channel and the area 'north', and ORLAC has nothing.
  const profile = {
    _id: 'me',
    creditCards: [card('a', true), card('b', false)],
    channelSubscriptions: [{ organisation: 'KESTRIN', channelTypes: [NotificationChannel.SMS] }],
    preferences: { language: 'fr', areas: [{ area: 'north', organisation: 'KESTRIN' }] },
  } as Partial<UserProfile> as UserProfile;
  // Each call starts from the same profile, so results do not build on one another.
  const after = (action: ReturnType<(typeof UserActions)[keyof typeof UserActions]>) =>
    userReducer({ profile }, action).profile;

  it('has one favourite card at most after an update, and renames without touching the others', () => {
    const favourites = (cards?: CreditCard[]) =>
      cards?.filter(({ favorite }) => favorite).map(({ _id }) => _id);
    const update = UserActions.updateCreditCardSuccess;
    // Marking 'b' must take the mark from 'a'.
    expect(favourites(after(update({ response: { id: 'b', favorite: true } }))?.creditCards)).toEqual(['b']);
    // This response says nothing of favorite, so 'a' must keep its mark.
    expect(favourites(after(update({ response: { id: 'b', name: 'New' } }))?.creditCards)).toEqual(['a']);
  });

  it('replaces the area of an organisation and keeps the other preferences', () => {
    const choose = (org: string) =>
      after(UserActions.updateAreasPreferencesSuccess({ org, areaId: 'south' }));
    expect(choose('KESTRIN')?.preferences).toEqual({
      language: 'fr',
      areas: [{ area: 'south', organisation: 'KESTRIN' }],
    });
    // ORLAC has no area yet, so its choice joins the one of KESTRIN instead of replacing it.
    expect(choose('ORLAC')?.preferences?.areas).toHaveLength(2);
  });

  it('brings nothing back once the user has signed out', () => {
    const response = { channel: NotificationChannel.SMS, enabled: false };
    // Without a profile in the state, a late answer must not create one.
    expect(userReducer({}, UserActions.updateUserChannelSubscriptions({ org: 'KESTRIN', response }))).toEqual(
      {},
    );
    // With a profile, switching off the only channel empties the list but keeps the organisation's
    // entry.
    expect(
      after(UserActions.updateUserChannelSubscriptions({ org: 'KESTRIN', response }))?.channelSubscriptions,
    ).toEqual([{ organisation: 'KESTRIN', channelTypes: [] }]);
  });

  it('begins the subscriptions of a town with its first channel', () => {
    // The slice skips the entry of KESTRIN, leaving only what was added for ORLAC.
    const subscribe = (enabled: boolean) =>
      after(
        UserActions.updateUserChannelSubscriptions({
          org: 'ORLAC',
          response: { channel: NotificationChannel.SMS, enabled },
        }),
      )?.channelSubscriptions?.slice(1);
    expect(subscribe(true)).toEqual([{ organisation: 'ORLAC', channelTypes: [NotificationChannel.SMS] }]);
    // Switching a channel off in a town without an entry must not begin one.
    expect(subscribe(false)).toEqual([]);
  });

  it('keeps a chosen area through profiles that were on their way, until it is saved', () => {
    const save = (areas?: AreaPreference[]) =>
      UserActions.updateProfile({ payload: { preferences: { areas } } });
    const chosen = { area: 'south', organisation: 'KESTRIN' };
    const areaAfter = (...actions: Action[]) =>
      actions.reduce(userReducer, { profile }).profile?.preferences?.areas?.[0].area;
    // Before the choice there is a save without areas, still unanswered, and an area update that
    // has already succeeded.
    const earlier = [save(), UserActions.updateAreasPreferencesSuccess({ org: 'KESTRIN', areaId: 'south' })];
    // One arrival is the success of a save followed by a profile that still says 'north'.
    const arrival = [UserActions.updateProfileSuccess(), UserActions.setProfile({ profile })];
    // Two saves are under way and one success has come, which counts for the first. The choice is
    // still unsaved, so 'south' outlasts the 'north' of the arriving profile.
    expect(areaAfter(...earlier, save([chosen]), ...arrival)).toBe('south');
    // The second success answers the save of the choice itself, so the next profile is taken as it
    // comes, with 'north'.
    expect(areaAfter(...earlier, save([chosen]), ...arrival, ...arrival)).toBe('north');
  });

  it('shows a chosen language at once', () => {
    // The user slice reacts to this global action directly, before any answer from a save.
    const state = userReducer({ profile }, GlobalActions.saveLanguage({ language: 'en' }));
    expect(state.profile?.preferences?.language).toBe('en');
  });
});

describe('every slice', () => {
  /** Whether a citizen or a town left a trace in the state after the action. */
  const leftBehind = (action: Action, isGenericUrl = true) => {
    const secret = 'Camille';
    // Folds one action after another from an undefined state, so each slice begins with its own
    // initial value. A slice takes part in the check only as far as it is filled here.
    const filled = [
      GlobalActions.setIsGenericUrl({ isGenericUrl }),
      GlobalActions.setOrganisation({ organisation: { _id: '1', tag: 'KESTRIN', name: 'Kestrin' } }),
      GlobalActions.setNavigation({ navigation: { primary: [{ path: secret, text: '', icon: '' }] } }),
      GlobalActions.setServices({ services: [{ name: secret } as never] }),
      GlobalActions.setAvailableAuthProviders({ providers: [{ provider: 'account' } as never] }),
      CartActions.addSubscriptionSuccess({ subscription: { _id: secret } as CartItem }),
      setDonationOrganisations({ organisations: [{ _id: secret } as never] }),
      markBusinessCarouselShuffle({ isShuffled: true, order: [secret] }),
      setNews({ newsList: [{ id: secret } as never] }),
      addNotification({ notification: { id: secret } as Notice }),
      setUserReceipts({ userReceiptsList: { docs: [{ id: secret } as never] } }),
      setUserReceiptsPageOptionsAction({ pageOptions: { page: 2, pageSize: 50 } }),
      UserActions.setProfile({ profile: { _id: 'profile' } }),
      UserActions.setUserSubscriptions({ subscriptions: [secret] }),
      setAuthInfo({ authInfo: { sub: 'token' } as AuthInfo }),
    ].reduce<AppState | undefined>(reduce, undefined);
    // Searching the serialised state finds a trace wherever it lies, whatever the slice is called.
    const text = JSON.stringify(reduce(filled, action));
    // The filter keeps the order of this list, and the expectations below have to follow it.
    return [secret, 'KESTRIN', '"page":2', 'account', 'profile', 'token'].filter((trace) =>
      text.includes(`${trace}`),
    );
  };
  // Assigned before any test runs, so leftBehind can use it although it stands further up.
  const reduce = combineReducers(reducers);

  it('clears itself at sign-out and at a switch of towns', () => {
    expect(leftBehind(logout())).toEqual([]);
    // Away from the generic address the town outlives sign-out; everything personal still goes.
    expect(leftBehind(logout(), false)).toEqual(['KESTRIN']);
    // A switch keeps the sign-in, thus providers, profile and token, but drops the old town, its
    // contents and the page setting.
    expect(leftBehind(switchOrganisationSuccess())).toEqual(['account', 'profile', 'token']);
  });
});

describe('notices', () => {
  it('replace the one with the same id in place, and append a new one', () => {
    // The title defaults to the id, so a list of titles shows both which notices are there and
    // their order.
    const notice = (id: string, title = id) => ({ id, title }) as Notice;
    const state = { notifications: [notice('1'), notice('2')], past: [], loaded: true };
    const titles = (added: Notice) =>
      notificationsReducer(state, addNotification({ notification: added })).notifications.map(
        ({ title }) => title,
      );
    expect(titles(notice('1', 'changed'))).toEqual(['changed', '2']);
    expect(titles(notice('3'))).toEqual(['1', '2', '3']);
  });
});
