import type {
  DeviceRegistration,
  OrganisationOrderEntry,
  ProfileAnswer,
  ProfileChanges,
  Registration,
  Wallet,
} from '@models';
import type { Observable } from 'rxjs';

/** The signed-in user's own account: profile, pictures, device, organisations. */
export abstract class UserService {
  /** Stays open and emits the profile of each user who signs in. */
  abstract getProfile(): Observable<ProfileAnswer>;
  /** Of the preferences, name only what changes: they are merged into the current ones. */
  abstract updateProfile(changes: ProfileChanges): Observable<ProfileAnswer>;
  abstract uploadProfilePicture(file: File): Observable<string>;
  abstract uploadFamilyProfilePicture(memberId: string, file: File): Observable<string>;
  /** Stays open and registers the device again for each user who signs in. */
  abstract registerMobileDevice(registration: DeviceRegistration): Observable<unknown>;
  abstract createUser(registration: Registration): Observable<unknown>;
  abstract confirmEmail(token: string): Observable<true>;
  abstract retryConfirmEmail(token: string): Observable<true>;
  abstract deleteAccount(profileId: string): Observable<unknown>;
  abstract updateProfileOrganisationsOrder(
    profileId: string,
    entries: OrganisationOrderEntry[],
  ): Observable<unknown>;
  abstract deleteProfileOrganisation(profileId: string, tag: string): Observable<unknown>;
  abstract getCards(): Observable<Wallet>;
}
