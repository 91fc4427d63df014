/*
 * Takes single values out of the "user" feature state. What concerns the profile goes through
 * selectProfile, so those selectors compute anew only when the profile object changes. Before a
 * profile exists they give undefined or, where a default is named, that default.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { UserState } from './user.reducer';

/**
 * One shared list, so that a new profile without entries gives the same reference and subscribers
 * see no change. It must not be mutated.
 */
const none: string[] = [];

export const selectUserState = createFeatureSelector<UserState>('user');
export const selectProfile = createSelector(selectUserState, (user) => user.profile);
export const selectProfileId = createSelector(selectProfile, (profile) => profile?._id ?? '');
export const selectProfilePicture = createSelector(selectProfile, (profile) => profile?.picture);
export const selectProfileGeolocation = createSelector(selectProfile, (profile) => profile?.geolocation);
/** Absent until the profile has loaded. */
export const selectCreditCards = createSelector(
  selectProfile,
  (profile) => profile && (profile.creditCards ?? []),
);
/**
 * Undefined both without a profile and with one that has no subscriptions, so callers cannot tell
 * the two apart.
 */
export const selectChannelSubscriptions = createSelector(
  selectProfile,
  (profile) => profile?.channelSubscriptions,
);
export const selectNoticeCategories = createSelector(
  selectProfile,
  (profile) => profile?.noticeCategories ?? none,
);
export const selectShopLikes = createSelector(selectProfile, (profile) => profile?.shopLikes ?? none);
export const selectAreasPreferences = createSelector(selectProfile, (profile) => profile?.preferences?.areas);
export const selectUserSubscriptions = createSelector(selectUserState, (user) => user.subscriptions);
export const selectSecEmailState = createSelector(selectUserState, (user) => user.secEmailState);
