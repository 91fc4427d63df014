import type { SecEmailState, UserProfile } from '@models';
import { createReducer, on } from '@ngrx/store';
import * as UserActions from './user.actions';

export interface UserState {
  profile?: UserProfile;
  subscriptions?: unknown[];
  secEmailState?: SecEmailState;
}

/** Changes the profile when there is one: an answer that arrives after sign-out changes nothing. */
const withProfile = (state: UserState, change: (profile: UserProfile) => Partial<UserProfile>): UserState =>
  state.profile ? { ...state, profile: { ...state.profile, ...change(state.profile) } } : state;

export const userReducer = createReducer<UserState>(
  {},
  on(UserActions.clearUserState, () => ({})),
  on(UserActions.setProfile, (state, { profile }) => ({
    ...state,
    profile: {
      ...state.profile,
      _id: profile._id,
      id: profile._id,
      firstName: profile.firstName ?? '',
      lastName: profile.lastName ?? '',
      picture: profile.picture,
      email: profile.email ?? '',
      phone: profile.phone,
      secPhone: profile.secPhone,
      secPhoneExt: profile.secPhoneExt,
      cellPhone: profile.cellPhone,
      otherPhone: profile.otherPhone,
      sex: profile.sex,
      birthDate: profile.birthDate,
      addresses: [...(profile.addresses ?? [])],
      family: profile.family,
      preferences: profile.preferences,
      noticeCategories: profile.noticeCategories,
      cellPhoneValidated: profile.cellPhoneValidated,
      emailValidate: profile.emailValidate,
      device: profile.device,
      organisations: profile.organisations,
      creditCards: profile.creditCards,
      channelSubscriptions: profile.channelSubscriptions,
      linkedAccounts: profile.linkedAccounts,
      shopLikes: profile.shopLikes ?? [],
    },
  })),
  on(UserActions.setUserSubscriptions, (state, { subscriptions }) => ({ ...state, subscriptions })),
  on(UserActions.setCommunicationEmailState, (state, { secEmailStatePayload }) => ({
    ...state,
    secEmailState: { ...state.secEmailState, ...secEmailStatePayload },
  })),
  on(UserActions.updateNoticeCategoriesSuccess, (state, { noticeCategories }) =>
    withProfile(state, () => ({ noticeCategories })),
  ),
  on(UserActions.updateUserGeolocation, (state, { location }) =>
    withProfile(state, () => ({ geolocation: location })),
  ),
  on(UserActions.updateUserChannelSubscriptions, (state, { org, response: { channel, enabled } }) =>
    withProfile(state, ({ channelSubscriptions = [] }) => ({
      channelSubscriptions: channelSubscriptions.map((subscription) =>
        subscription.organisation === org
          ? {
              ...subscription,
              channelTypes: enabled
                ? [...subscription.channelTypes, channel]
                : subscription.channelTypes.filter((type) => type !== channel),
            }
          : subscription,
      ),
    })),
  ),
  on(UserActions.updateProfileBusinessLikes, (state, { businessId }) =>
    withProfile(state, ({ shopLikes }) => ({
      shopLikes: shopLikes.includes(businessId)
        ? shopLikes.filter((id) => id !== businessId)
        : [...shopLikes, businessId],
    })),
  ),
  on(UserActions.addCreditCardSuccess, (state, { response }) =>
    withProfile(state, ({ creditCards = [] }) => ({ creditCards: [...creditCards, response] })),
  ),
  on(UserActions.updateCreditCardSuccess, (state, { response }) =>
    withProfile(state, ({ creditCards = [] }) => ({
      creditCards: creditCards.map((card) => {
        if (card._id === response.id) return { ...card, ...response };
        return response.favorite ? { ...card, favorite: false } : card;
      }),
    })),
  ),
  on(UserActions.removeCreditCardSuccess, (state, { id }) =>
    withProfile(state, ({ creditCards = [] }) => ({
      creditCards: creditCards.filter((card) => card._id !== id),
    })),
  ),
  on(UserActions.updateAreasPreferencesSuccess, (state, { org, areaId }) =>
    withProfile(state, ({ preferences }) => {
      const areas = preferences?.areas ?? [];
      const choice = { area: areaId, organisation: org };
      return {
        preferences: {
          ...preferences,
          areas: areas.some((area) => area.organisation === org)
            ? areas.map((area) => (area.organisation === org ? choice : area))
            : [...areas, choice],
        },
      };
    }),
  ),
);
