/*
 * Sets out what callers may ask about profiles, family, plans and contents, apart from how it is
 * fetched. These are abstract classes because a class still exists at run time and can serve as an
 * injection token, which an interface cannot. Results typed `unknown` promise nothing about their
 * shape, so the caller has to narrow them.
 */
import type { CoreConfig, FamilyConfirmation, FamilyLink, FamilyLinkType, ProfileAnswer } from '@models';
import type { Observable } from 'rxjs';

export abstract class UserOrganisationsService {
  abstract getOrganisations(): Observable<unknown>;
}

/**
 * Has the same shape as `UserOrganisationsService`, so the compiler accepts one for the other, but
 * the injector treats them as two separate tokens.
 */
export abstract class PreferencesService {
  abstract getOrganisations(): Observable<unknown>;
}

export abstract class UserProfileService {
  /**
   * The caller names the profile; nothing here waits for a sign-in.
   */
  abstract updateProfile(profileId: string, fields: object): Observable<unknown>;
  abstract updateFamilyProfile(memberId: string, fields: object): Observable<unknown>;
}

export abstract class UserFamilyService {
  abstract getFamily(): Observable<FamilyLink[]>;
  abstract getFamilyLinks(): Observable<FamilyLinkType[]>;
  abstract getFamilyMemberUserProfile(memberId: string): Observable<ProfileAnswer>;
  abstract postFamilyLink(member: object): Observable<unknown>;
  abstract patchApproveRefuseFamilyLink(confirmation: FamilyConfirmation): Observable<unknown>;
  abstract deleteFamilyLink(memberId: string): Observable<unknown>;
  abstract postProofDocuments(file: File): Observable<string[]>;
  abstract getAllCoreConfig(): Observable<CoreConfig>;
}

export abstract class ClassicUserSubscriptionService {
  /** Emits every profile that later reaches the store; the reload itself starts at the call. */
  abstract refreshProfile(): Observable<ProfileAnswer & { id: string }>;
  abstract getUserSubscriptions(): Observable<unknown>;
  abstract postPayment(payment: object): Observable<unknown>;
  abstract getUserFamilySubscriptionEligibility(codes: string): Observable<unknown>;
}

export abstract class ContentService {
  abstract getContent(key: string): Observable<unknown>;
  abstract getAnonymousContent(key: string): Observable<unknown>;
}
