/*
 * Carries out the account's calls to the gateway and binds them to the signed-in user in two ways.
 * `forEachUser` follows the user id and calls again at each sign-in, while `forCurrentUser` takes
 * one id, waiting for it if needed, and calls once. Methods that get an id or token from the
 * caller go out without waiting for a sign-in. Changes to profile fields and organisations pass
 * through `ProfileWrites`, so that a profile read overlapping them is repeated instead of
 * delivering the former state.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { selectAuthSub } from '@core/store/auth/auth.selectors';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { mergePreferences } from '@core/store/user/preferences';
import type {
  DeviceRegistration,
  OrganisationOrderEntry,
  ProfileAnswer,
  ProfileChanges,
  Registration,
  UploadAnswer,
  Wallet,
} from '@models';
import { Store } from '@ngrx/store';
import { EMPTY, filter, map, type Observable, switchMap, take, tap } from 'rxjs';
import { readWallet } from '../cards/read-wallet';
import { gatewayUrl, upload, withContent } from '../gateway';
import { ProfileWrites } from './profile-writes';
import { UserService } from './user.service';

@Injectable()
export class UserServiceImpl extends UserService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly writes = inject(ProfileWrites);
  /**
   * `select` gives the present id at once and then only changed ones, so new auth data with the
   * same id starts no new calls.
   */
  private readonly userId$ = this.store.select(selectAuthSub);

  getProfile(): Observable<ProfileAnswer> {
    return this.forEachUser(() => this.writes.read());
  }

  updateProfile(changes: ProfileChanges): Observable<ProfileAnswer> {
    const { preferences, ...others } = changes;
    return this.forCurrentUser((id) => {
      const send = (body: ProfileChanges) =>
        this.http.patch<ProfileAnswer>(gatewayUrl`/profile/${id}`, body, withContent());
      // Preferences are sent as a whole, so they are first read afresh and merged: changing the
      // language costs a GET and a PATCH, and no PATCH goes out if the GET fails. A change of
      // `firstName` alone is one PATCH.
      return preferences
        ? this.writes.amend((current) =>
            send({ ...others, preferences: mergePreferences(current.preferences, preferences) }),
          )
        : this.writes.track(send(changes));
    });
  }

  uploadProfilePicture(file: File): Observable<string> {
    return this.forCurrentUser((id) => this.uploadPicture(gatewayUrl`/profile/${id}/picture`, file));
  }

  uploadFamilyProfilePicture(memberId: string, file: File): Observable<string> {
    return this.uploadPicture(gatewayUrl`/profile/family/${memberId}/picture`, file);
  }

  registerMobileDevice(registration: DeviceRegistration): Observable<unknown> {
    return this.forEachUser((id) => this.http.post(gatewayUrl`/profile/${id}/register-device`, registration));
  }

  createUser(registration: Registration): Observable<unknown> {
    return this.store.select(selectOrganisationTag).pipe(
      take(1),
      switchMap((tag) =>
        this.http.post<{ data: unknown } | null>(gatewayUrl`/profile/signup`, registration, {
          headers: tag ? { 'x-organisation': tag } : {},
        }),
      ),
      map((answer) => answer?.data),
    );
  }

  confirmEmail(token: string): Observable<true> {
    // The answer's content is ignored: success gives true, and a refusal arrives as an error, not
    // as false.
    return this.http.patch(gatewayUrl`/profile/validate-secondary-email`, { token }).pipe(map(() => true));
  }

  retryConfirmEmail(token: string): Observable<true> {
    return this.http
      .post(gatewayUrl`/profile/resend-confirm-secondary-email`, { token })
      .pipe(map(() => true));
  }

  deleteAccount(profileId: string): Observable<unknown> {
    return this.http.delete(gatewayUrl`/profile/delete-account/${profileId}`);
  }

  updateProfileOrganisationsOrder(
    profileId: string,
    organisations: OrganisationOrderEntry[],
  ): Observable<unknown> {
    // Counts as a write from subscription on, so a profile read that began earlier cannot bring
    // the former order back.
    return this.writes.track(
      this.http.patch(gatewayUrl`/profile/${profileId}/preferences/organisation/`, { organisations }),
    );
  }

  deleteProfileOrganisation(profileId: string, tag: string): Observable<unknown> {
    return this.writes.track(
      this.http.delete(gatewayUrl`/profile/${profileId}/preferences/organisation/${tag}`),
    );
  }

  getCards(): Observable<Wallet> {
    return readWallet(this.http, gatewayUrl`/cards`);
  }

  private uploadPicture(url: string, file: File): Observable<string> {
    return upload<UploadAnswer>(this.http, url, file).pipe(map((answer) => answer.url));
  }

  private forCurrentUser<Answer>(call: (userId: string) => Observable<Answer>): Observable<Answer> {
    // `take(1)` stands before `switchMap` so that a later sign-in neither cancels the call nor
    // repeats it for someone else.
    return this.userId$.pipe(filter(Boolean), take(1), switchMap(call));
  }

  /**
   * Calls once for each user who signs in; an answer that comes after the user left is dropped. A failure ends
   * the stream, and a caller that subscribes to it again waits for the next sign-in instead of asking at once.
   */
  private forEachUser<Answer>(call: (userId: string) => Observable<Answer>): Observable<Answer> {
    // Lives outside the stream, so it survives when a caller subscribes again after a failure.
    let failedId: string | undefined;
    return this.userId$.pipe(
      switchMap((userId) => {
        // After Anna's call fails, a new subscription gets 'anna' again at once; the match skips
        // her instead of asking in a loop.
        const hasFailed = userId === failedId;
        // The mark serves for one skip. If Anna signs out and back in, her id no longer matches
        // and the call is made.
        failedId = undefined;
        // `EMPTY` ends the inner stream alone; the outer one goes on listening for the next id.
        return userId && !hasFailed ? call(userId).pipe(tap({ error: () => (failedId = userId) })) : EMPTY;
      }),
    );
  }
}
