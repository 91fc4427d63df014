/*
 * Defines the messages between the senders, UserEffects and userReducer for the profile, contact
 * validation, notices, areas and credit cards. Most requests carry what the effect needs for its
 * call, and the effect answers with a success or an error action. Some actions change the store
 * without any request from UserEffects, such as the channel subscriptions and the business likes.
 * The type strings tell the actions apart at run time, so each has to stay unique.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type {
  ChannelSubscriptionUpdate,
  CreditCard,
  CreditCardChanges,
  DeviceRegistration,
  NewCreditCard,
  Position,
  ProfileAnswer,
  ProfileChanges,
  Registration,
  SecEmailState,
  UpdatedCreditCard,
} from '@models';
import { createAction, props } from '@ngrx/store';

/**
 * The whole response sits under `error`, so a reader finds the status at `action.error.status`.
 * The credit card errors differ: they spread FailureContent, which puts the status at
 * `action.status` and the response body at `action.error`.
 */
interface Failure {
  error: HttpErrorResponse;
}

/** The failure itself is the content of the action. */
type FailureContent = Pick<HttpErrorResponse, 'status' | 'error' | 'message'>;

export const clearUserState = createAction('[User] - Clear User State');
export const getProfile = createAction('[User] - Get Profile');
/**
 * Goes out just before setProfile with the same profile. It only starts the state of the secondary
 * e-mail; the profile in the store comes from setProfile.
 */
export const getProfileSuccess = createAction(
  '[User] - Get Profile Success',
  props<{ profile: ProfileAnswer }>(),
);
export const getProfileError = createAction('[User] - Get Profile Error', props<Failure>());
/**
 * Stores a profile from any answer, whether to a read, a change or a geolocation update, and also
 * settles a pending secondary e-mail once the profile shows the new address.
 */
export const setProfile = createAction('[User] - Set Profile', props<{ profile: ProfileAnswer }>());
export const updateProfile = createAction('[User] - Update Profile', props<{ payload: ProfileChanges }>());
/**
 * The reducer takes one entry off `unsavedAreas` for each success or error, so exactly one of the
 * two must follow each updateProfile. An extra one would uncover an area choice that is still
 * waiting.
 */
export const updateProfileSuccess = createAction('[User] - Update Profile Success');
export const updateProfileError = createAction('[User] - Update Profile Error', props<Failure>());
export const registerUserDevice = createAction(
  '[User] - Register user device',
  props<{ payload: DeviceRegistration }>(),
);
/**
 * Is followed by a fresh getProfile. A failed device registration is reported with
 * registrationError, which sign-up uses too.
 */
export const deviceRegistrationSuccess = createAction('[User] - Device Registration Success');
export const registration = createAction('[User] - Registration', props<{ payload: Registration }>());
export const registrationSuccess = createAction('[User] - Registration Success');
export const registrationError = createAction('[User] - Registration Error', props<Failure>());
export const confirmEmail = createAction('[User] - Confirm Email', props<{ token: string }>());
export const confirmEmailSuccess = createAction('[User] - Confirm Email Success');
export const confirmEmailError = createAction('[User] - Confirm Email Error', props<Failure>());
export const confirmEmailRetry = createAction('[User] - Confirm Email Retry', props<{ token: string }>());
export const confirmEmailRetrySuccess = createAction('[User] - Confirm Email Retry Success');
export const confirmEmailRetryError = createAction('[User] - Confirm Email Retry Error', props<Failure>());
/**
 * Carries a plain text, unlike the errors of requests, which carry a response.
 */
export const openCameraError = createAction('[User] - Open camera Error', props<{ error: string }>());
export const setUserSubscriptions = createAction(
  '[User] - Set User Subscriptions',
  props<{ subscriptions: unknown[] }>(),
);
/**
 * Switches one channel of one organisation on or off in the stored profile; the other channels and
 * organisations stay.
 */
export const updateUserChannelSubscriptions = createAction(
  '[User] - Update User Channel Subscriptions',
  props<{ org: string; response: Pick<ChannelSubscriptionUpdate, 'channel' | 'enabled'> }>(),
);
export const validateEmail = createAction(
  '[User] - Validate Email',
  props<{ payload: { email: string }; userId: string }>(),
);
export const validateEmailSuccess = createAction('[User] - Validate Email Success');
export const validateEmailError = createAction('[User] - Validate Email Error', props<Failure>());
export const validateCellPhone = createAction(
  '[User] - Validate Cell Phone',
  props<{ payload: { phoneNumber: string }; userId: string }>(),
);
export const validateCellPhoneSuccess = createAction('[User] - Validate Cell Phone Success');
export const validateCellPhoneError = createAction('[User] - Validate Cell Phone Error', props<Failure>());
export const validateCellPhoneCode = createAction(
  '[User] - Validate Cell Phone Code',
  props<{ payload: { verificationCode: string }; userId: string }>(),
);
export const validateCellPhoneCodeSuccess = createAction('[User] - Validate Cell Phone Code Success');
export const validateCellPhoneCodeError = createAction(
  '[User] - Validate Cell Phone Code Error',
  props<Failure>(),
);
/**
 * `categories` is the complete list wanted, not the difference. The effect works out what was
 * switched by comparing it with the list in the store.
 */
export const updateNoticeCategorySubscriptions = createAction(
  '[User] - Update Notice Category Subscriptions',
  props<{ categories: string[] }>(),
);
export const updateNoticeCategoriesSuccess = createAction(
  '[User] - Update Notice Categories Success',
  props<{ noticeCategories: string[] }>(),
);
export const updateNoticeCategoriesError = createAction(
  '[User] - Update Notice Categories Error',
  props<Failure>(),
);
/**
 * The reducer stores the location on this request already, before the answer.
 */
export const updateUserGeolocation = createAction(
  '[User] - Update User Geolocation',
  props<{ location: Position }>(),
);
export const updateUserGeolocationSuccess = createAction('[User] - Update User Geolocation Success');
export const updateUserGeolocationError = createAction(
  '[User] - Update User Geolocation Error',
  props<Failure>(),
);
/**
 * Works as a toggle: the same id sent twice leaves the likes with the same members as before.
 */
export const updateProfileBusinessLikes = createAction(
  '[User] - Update Profile Business Likes',
  props<{ businessId: string }>(),
);
/**
 * The payload is merged over the present state, so a field to be cleared must be named with the
 * value undefined.
 */
export const setCommunicationEmailState = createAction(
  '[User: SecEmailState] - Set Communication Email State',
  props<{ secEmailStatePayload: SecEmailState }>(),
);
export const addCreditCard = createAction('[Payment] - Add Credit Card', props<{ payload: NewCreditCard }>());
export const addCreditCardSuccess = createAction(
  '[Payment] - Add Credit Card Success',
  props<{ response: CreditCard }>(),
);
export const addCreditCardError = createAction('[Payment] - Add Credit Card Error', props<FailureContent>());
export const updateCreditCard = createAction(
  '[Payment] - Update Credit Card',
  props<{ payload: CreditCardChanges; id: string }>(),
);
export const updateCreditCardSuccess = createAction(
  '[Payment] - Update Credit Card Success',
  props<{ response: UpdatedCreditCard }>(),
);
export const updateCreditCardError = createAction(
  '[Payment] - Update Credit Card Error',
  props<FailureContent>(),
);
export const removeCreditCardCategory = createAction(
  '[Payment] - Remove Credit Card Category',
  props<{ id: string }>(),
);
/**
 * Carries the id from the request, by which the reducer finds the card to drop.
 */
export const removeCreditCardSuccess = createAction(
  '[Payment] - Remove Credit Card Success',
  props<{ id: string }>(),
);
export const removeCreditCardError = createAction(
  '[Payment] - Remove Credit Card Error',
  props<FailureContent>(),
);
/**
 * Names no organisation: the effect adds the current one, and waits for it if none is known yet.
 */
export const updateAreasPreferences = createAction(
  '[Profile] Update Areas Preferences',
  props<{ areaId?: string }>(),
);
/**
 * Goes out before the profile is saved, so that the choice shows at once. It does not mean that
 * the gateway has accepted it; updateProfileSuccess or updateProfileError tells that.
 */
export const updateAreasPreferencesSuccess = createAction(
  '[Profile] - Update Areas Preferences Success',
  props<{ org: string; areaId?: string }>(),
);
