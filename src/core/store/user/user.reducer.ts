/*
 * Keeps the signed-in user's profile, subscriptions and the progress of a changed secondary
 * e-mail. Only setProfile creates a profile; the other handlers that touch it go through
 * withProfile and do nothing while there is none. Choices of area and language are shown before
 * they are saved, and areas still waiting are laid over every profile that arrives. That relies on
 * updateProfile and its answers coming in the same order, one answer for each change.
 */
import type { AreaPreference, ProfileAnswer, SecEmailState, UserProfile } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { saveLanguage } from '../global/global.actions';
import { mergePreferences } from './preferences';
import * as UserActions from './user.actions';

export interface UserState {
  /**
   * Absent until the first setProfile, and again after sign-out.
   */
  profile?: UserProfile;
  subscriptions?: unknown[];
  /**
   * Absent until the first profile is loaded. Its presence keeps later profiles from starting it
   * anew, which would lose a pending change.
   */
  secEmailState?: SecEmailState;
  /** What each change of the profile that is still unanswered chooses as areas, in the order of their answers. */
  unsavedAreas?: readonly AreaPreference[][];
}

/** Changes the profile when there is one: an answer that arrives after sign-out changes nothing. */
const withProfile = (state: UserState, change: (profile: UserProfile) => Partial<UserProfile>): UserState =>
  state.profile ? { ...state, profile: { ...state.profile, ...change(state.profile) } } : state;

/** A profile that was on its way when an area was chosen must not undo the choice before it is saved. */
const withChosenAreas = ({ unsavedAreas = [] }: UserState, { preferences }: ProfileAnswer) =>
  unsavedAreas.reduce((current, areas) => mergePreferences(current, { areas }), preferences);

/**
 * setProfile overwrites each field it lists, even with undefined, while others such as
 * `geolocation` stay from the old profile. updateProfile adds an entry to `unsavedAreas` even when
 * it chooses no area, because each answer removes the first entry. With a change of name and then
 * an area waiting, the list is [[], [area]]; the first answer removes the empty entry, and the
 * area still covers the profile that comes with it.
 */
export const userReducer = createReducer<UserState>(
  {},
  on(UserActions.clearUserState, logout, () => ({})),
  // The user stays the same; what the town knows of them does not.
  on(switchOrganisationSuccess, (state) => ({ ...state, subscriptions: undefined })),
  // At once: the choice must count before the gateway has it.
  on(saveLanguage, (state, { language }) =>
    withProfile(state, ({ preferences }) => ({ preferences: mergePreferences(preferences, { language }) })),
  ),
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
      preferences: withChosenAreas(state, profile),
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
  on(UserActions.updateProfile, (state, { payload: { preferences } }) => ({
    ...state,
    unsavedAreas: [...(state.unsavedAreas ?? []), preferences?.areas ?? []],
  })),
  on(UserActions.updateProfileSuccess, UserActions.updateProfileError, (state) => ({
    ...state,
    unsavedAreas: state.unsavedAreas?.slice(1),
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
    withProfile(state, ({ channelSubscriptions = [] }) => {
      // Looks at the list before the change, to tell whether the organisation needs a new entry.
      const isKnown = channelSubscriptions.some(({ organisation }) => organisation === org);
      // For an organisation with the channel a, switching b on gives a and b, and then switching a
      // off leaves b. An organisation without an entry gets one when a channel is switched on;
      // switching one off there changes nothing. An entry stays even when its last channel goes.
      return {
        channelSubscriptions: [
          ...channelSubscriptions.map((subscription) =>
            subscription.organisation === org
              ? {
                  ...subscription,
                  channelTypes: enabled
                    ? [...subscription.channelTypes, channel]
                    : subscription.channelTypes.filter((type) => type !== channel),
                }
              : subscription,
          ),
          ...(enabled && !isKnown ? [{ organisation: org, channelTypes: [channel] }] : []),
        ],
      };
    }),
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
        // Stored cards are keyed by `_id`, the answer by `id`. Fields that the answer lacks keep
        // their stored values.
        if (card._id === response.id) return { ...card, ...response };
        // At most one card stays the favourite: if b becomes it, a loses the mark in the same
        // step. An answer that is not a favourite leaves the other cards alone.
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
    withProfile(state, ({ preferences }) => ({
      preferences: mergePreferences(preferences, { areas: [{ area: areaId, organisation: org }] }),
    })),
  ),
);
