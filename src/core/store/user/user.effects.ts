/*
 * Turns user actions into calls to the services and their answers into actions for the reducer. A
 * profile is loaded once a user is ready, and every profile that arrives goes through setProfile,
 * which also lets the state of the secondary e-mail follow. Failures of requests are caught inside
 * the inner pipe: one that reached the outer stream would take the waiting requests with it. Where
 * `answering(request)` closes the inner pipe, after catchError, the sender can hear a failure as
 * well as a success. `untilSignedOut` stands outermost, so it covers both open and waiting
 * requests.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { PaymentService } from '@core/services/payment/payment.service';
import { amendList, ProfileWrites } from '@core/services/user/profile-writes';
import { UserService } from '@core/services/user/user.service';
import type { ProfileAnswer } from '@models';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { type Action, createSelector, Store } from '@ngrx/store';
import {
  catchError,
  concat,
  concatMap,
  filter,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  withLatestFrom,
} from 'rxjs';
import { answering } from '../action-sender';
import { selectAuthSub, selectIsAuthenticated } from '../auth/auth.selectors';
import { untilSignedOut } from '../auth/leaving';
import { selectLanguage, selectOrganisationTag } from '../global/global.selectors';
import { inOwnTask } from '../in-own-task';
import * as UserActions from './user.actions';
import { selectNoticeCategories, selectSecEmailState } from './user.selectors';

/**
 * In milliseconds: 30 × 60 × 1000.
 */
const halfAnHour = 1_800_000;

/** The user to load the profile of: signed in, with a language known. */
const selectReadyUser = createSelector(
  selectIsAuthenticated,
  selectLanguage,
  selectAuthSub,
  (isAuthenticated, language, user) => (isAuthenticated && language ? user : undefined),
);

/** Reads take the latest request; writes wait for one another, so that none is lost. */
@Injectable()
export class UserEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly userService = inject(UserService);
  private readonly paymentService = inject(PaymentService);
  private readonly notificationSettings = inject(NotificationSettingsService);
  private readonly profileWrites = inject(ProfileWrites);

  /**
   * The selector yields the user and not an object, so a change of language for the same user
   * emits nothing new and loads nothing again. Sign-out yields undefined, which the filter drops,
   * but it makes the next sign-in count as a change even for the same user.
   */
  init$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      switchMap(() => this.store.select(selectReadyUser)),
      inOwnTask(),
      filter(Boolean),
      map(() => UserActions.getProfile()),
    ),
  );

  /**
   * getProfileSuccess has to come first: it creates the state of the secondary e-mail on the first
   * load, before setProfile makes updateSecEmailState$ look at that state. A newer getProfile
   * discards the answer to an older one.
   */
  getProfile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.getProfile),
      switchMap(() =>
        this.userService.getProfile().pipe(
          mergeMap((profile) => [
            UserActions.getProfileSuccess({ profile }),
            UserActions.setProfile({ profile }),
          ]),
          catchError((error) => of(UserActions.getProfileError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /** The secondary e-mail as each user's first profile shows it. */
  getSecEmailStateInit$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.getProfileSuccess),
      withLatestFrom(this.store.select(selectSecEmailState)),
      filter(([, state]) => !state),
      map(([{ profile }]) =>
        UserActions.setCommunicationEmailState({
          secEmailStatePayload: { initialEmail: profile.secEmail, changePending: false },
        }),
      ),
    ),
  );

  updateSecEmailState$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.setProfile),
      withLatestFrom(this.store.select(selectSecEmailState)),
      filter(([{ profile }, state]) => !!state?.changePending && state.targetEmail === profile.secEmail),
      map(([{ profile }]) =>
        UserActions.setCommunicationEmailState({
          secEmailStatePayload: {
            initialEmail: profile.secEmail,
            changePending: false,
            expires: undefined,
            targetEmail: undefined,
          },
        }),
      ),
    ),
  );

  /**
   * The order of the actions matters. The pending e-mail is noted first, so that it is in the
   * store when setProfile is checked against it. The success comes before setProfile because it
   * removes this change's entry from `unsavedAreas`: the answer then counts as it is, covered only
   * by area choices that still wait. concatMap sends a change only when the one before has been
   * answered.
   */
  updateProfile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.updateProfile),
      concatMap((request) =>
        this.userService.updateProfile(request.payload).pipe(
          mergeMap((profile): Action[] => [
            ...pendingEmail(request.payload.secEmail, profile),
            UserActions.updateProfileSuccess(),
            UserActions.setProfile({ profile }),
          ]),
          catchError((error) => of(UserActions.updateProfileError({ error }))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * A repeated registration replaces the one still open, whose answer is then ignored.
   */
  register$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.registration),
      switchMap(({ payload }) =>
        this.userService.createUser(payload).pipe(
          map(() => UserActions.registrationSuccess()),
          catchError((error) => of(UserActions.registrationError({ error }))),
        ),
      ),
    ),
  );

  /**
   * Reads the profile again after a success. The second argument of catchError is the inner
   * pipeline itself, so after the error action it is subscribed afresh instead of ending. A newer
   * registerUserDevice replaces it.
   */
  registerMobileDevice$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.registerUserDevice),
      switchMap(({ payload }) =>
        this.userService.registerMobileDevice(payload).pipe(
          mergeMap(() => [UserActions.deviceRegistrationSuccess(), UserActions.getProfile()]),
          // A later user of the phone is registered all the same.
          catchError((error, later$) => concat(of(UserActions.registrationError({ error })), later$)),
        ),
      ),
    ),
  );

  confirmEmail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.confirmEmail),
      switchMap(({ token }) =>
        this.userService.confirmEmail(token).pipe(
          map(() => UserActions.confirmEmailSuccess()),
          catchError((error) => of(UserActions.confirmEmailError({ error }))),
        ),
      ),
    ),
  );

  retryConfirmEmail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.confirmEmailRetry),
      switchMap(({ token }) =>
        this.userService.retryConfirmEmail(token).pipe(
          map(() => UserActions.confirmEmailRetrySuccess()),
          catchError((error) => of(UserActions.confirmEmailRetryError({ error }))),
        ),
      ),
    ),
  );

  /**
   * Cards are created one at a time, and the card in the answer, not the one in the request, goes
   * to the store.
   */
  createCreditCard$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.addCreditCard),
      concatMap((request) =>
        this.paymentService.createCreditCard(request.payload).pipe(
          map((response) => UserActions.addCreditCardSuccess({ response })),
          catchError((failure) => of(UserActions.addCreditCardError(failureContent(failure)))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  updateCreditCard$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.updateCreditCard),
      concatMap((request) =>
        this.paymentService.updateCreditCard(request.payload, request.id).pipe(
          map((response) => UserActions.updateCreditCardSuccess({ response })),
          catchError((failure) => of(UserActions.updateCreditCardError(failureContent(failure)))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * The id comes from the request, as nothing in the answer to a deletion is used.
   */
  deleteCreditCard$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.removeCreditCardCategory),
      concatMap((request) =>
        this.paymentService.deleteCreditCard(request.id).pipe(
          map(() => UserActions.removeCreditCardSuccess({ id: request.id })),
          catchError((failure) => of(UserActions.removeCreditCardError(failureContent(failure)))),
          answering(request),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * A newer request for validation takes the place of the open one, so only the latest gets an
   * outcome.
   */
  validateEmail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.validateEmail),
      switchMap((request) =>
        this.notificationSettings.patchValidateEmail(request.payload, request.userId).pipe(
          map(() => UserActions.validateEmailSuccess()),
          catchError((error) => of(UserActions.validateEmailError({ error }))),
          answering(request),
        ),
      ),
    ),
  );

  validateCellPhone$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.validateCellPhone),
      switchMap((request) =>
        this.notificationSettings.postValidateCellPhone(request.payload, request.userId).pipe(
          map(() => UserActions.validateCellPhoneSuccess()),
          catchError((error) => of(UserActions.validateCellPhoneError({ error }))),
          answering(request),
        ),
      ),
    ),
  );

  /**
   * Accepting the code changes the profile on the server, so the profile is read again instead of
   * being patched here.
   */
  validateCellPhoneCode$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.validateCellPhoneCode),
      switchMap((request) =>
        this.notificationSettings.patchValidateCellPhoneCode(request.payload, request.userId).pipe(
          mergeMap(() => [UserActions.validateCellPhoneCodeSuccess(), UserActions.getProfile()]),
          catchError((error) => of(UserActions.validateCellPhoneCodeError({ error }))),
          answering(request),
        ),
      ),
    ),
  );

  /**
   * `known` is taken before concatMap, so it is the list the user saw when choosing, even if the
   * write has to wait. `amendList` gets three lists: the profile's latest, the known one and the
   * wanted one. With known water, snow, roads and wanted snow, roads, council, the switches are
   * water off and council on; the latest water, roads, culture becomes roads, culture, council.
   * Sending the wanted list as it is would undo changes made elsewhere.
   */
  updateNoticeCategories$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.updateNoticeCategorySubscriptions),
      withLatestFrom(this.store.select(selectNoticeCategories)),
      concatMap(([request, known]) =>
        this.profileWrites
          .amend(({ noticeCategories }) =>
            this.notificationSettings.patchNoticeCategories(
              amendList(noticeCategories, known, request.categories),
            ),
          )
          .pipe(
            map((categories) => UserActions.updateNoticeCategoriesSuccess({ noticeCategories: categories })),
            catchError((error) => of(UserActions.updateNoticeCategoriesError({ error }))),
            answering(request),
          ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  /**
   * Waits until an organisation is known, then takes just that one; without `take(1)` each later
   * switch of organisation would apply the choice again. The first action shows the choice at
   * once, the second queues it for saving behind other profile changes. Without an `areaId` the
   * organisation still gets an entry, with no area, which replaces its earlier choice.
   */
  updateAreasPreferences$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.updateAreasPreferences),
      switchMap((request) =>
        this.store.select(selectOrganisationTag).pipe(
          filter(Boolean),
          take(1),
          mergeMap((org): Action[] => [
            UserActions.updateAreasPreferencesSuccess({ org, areaId: request.areaId }),
            UserActions.updateProfile({
              payload: { preferences: { areas: [{ area: request.areaId, organisation: org }] } },
            }),
          ]),
          // Whoever sent the choice hears how the profile took it.
          answering(request),
        ),
      ),
    ),
  );

  /**
   * Calls the service directly and so has a queue of its own, apart from updateProfile$. It must
   * not answer with updateProfileSuccess, which would take an entry off `unsavedAreas` that
   * belongs to another change.
   */
  updateUserGeoLocation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserActions.updateUserGeolocation),
      concatMap(({ location }) =>
        this.userService.updateProfile({ geolocation: location }).pipe(
          mergeMap((profile) => [
            UserActions.updateUserGeolocationSuccess(),
            UserActions.setProfile({ profile }),
          ]),
          catchError((error) => of(UserActions.updateUserGeolocationError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );
}

/** The gateway keeps the old address until the new one is confirmed. */
const pendingEmail = (requested: string | undefined, profile: ProfileAnswer): Action[] =>
  requested && requested !== profile.secEmail
    ? [
        UserActions.setCommunicationEmailState({
          secEmailStatePayload: {
            targetEmail: requested,
            changePending: true,
            expires: Date.now() + halfAnHour,
          },
        }),
      ]
    : [];

/**
 * Copies three fields into a plain object, so the action holds no instance of the response class.
 * `error` here is the body of the response, not the response itself.
 */
const failureContent = ({ status, error, message }: HttpErrorResponse) => ({ status, error, message });
