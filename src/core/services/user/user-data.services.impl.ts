import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { getProfile, setProfile } from '@core/store/user/user.actions';
import type { CoreConfig, FamilyConfirmation, FamilyLink, FamilyLinkType, ProfileAnswer } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, type Observable } from 'rxjs';
import { gatewayUrl, readCoreConfig, uploadForm } from '../gateway';
import {
  ClassicUserSubscriptionService,
  ContentService,
  PreferencesService,
  UserFamilyService,
  UserOrganisationsService,
  UserProfileService,
} from './user-data.services';

@Injectable()
export class UserOrganisationsServiceImpl extends UserOrganisationsService {
  private readonly http = inject(HttpClient);

  getOrganisations(): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/organisation`);
  }
}

@Injectable()
export class PreferencesServiceImpl extends PreferencesService {
  private readonly http = inject(HttpClient);

  /**
   * Asks the same address as `UserOrganisationsServiceImpl`, but the two share no answer, so using
   * both sends two requests.
   */
  getOrganisations(): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/organisation`);
  }
}

@Injectable()
export class UserProfileServiceImpl extends UserProfileService {
  private readonly http = inject(HttpClient);

  updateProfile(profileId: string, fields: object): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/${profileId}`, fields);
  }

  updateFamilyProfile(memberId: string, fields: object): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/family/${memberId}`, fields);
  }
}

@Injectable()
export class UserFamilyServiceImpl extends UserFamilyService {
  private readonly http = inject(HttpClient);

  getFamily(): Observable<FamilyLink[]> {
    return this.http.get<FamilyLink[]>(gatewayUrl`/profile/family`);
  }

  getFamilyLinks(): Observable<FamilyLinkType[]> {
    return this.http.get<FamilyLinkType[]>(gatewayUrl`/profile/family/links`);
  }

  getFamilyMemberUserProfile(memberId: string): Observable<ProfileAnswer> {
    return this.http.get<ProfileAnswer>(gatewayUrl`/profile/family/${memberId}`);
  }

  postFamilyLink(member: object): Observable<unknown> {
    return this.http.post(gatewayUrl`/profile/family`, member);
  }

  /**
   * Approving and refusing use the same address and method, so the decision travels in the body
   * alone.
   */
  patchApproveRefuseFamilyLink(confirmation: FamilyConfirmation): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/family/confirm`, confirmation);
  }

  /**
   * The address is the one that `getFamilyMemberUserProfile` reads; just the HTTP method tells
   * removal from reading.
   */
  deleteFamilyLink(memberId: string): Observable<unknown> {
    return this.http.delete(gatewayUrl`/profile/family/${memberId}`);
  }

  /**
   * One file goes in, yet the answer is a list of strings, so callers have to take the entry out
   * themselves.
   */
  postProofDocuments(file: File): Observable<string[]> {
    return this.http.post<string[]>(gatewayUrl`/requests/fileupload/temp`, uploadForm(file));
  }

  getAllCoreConfig(): Observable<CoreConfig> {
    return readCoreConfig(this.http);
  }
}

@Injectable()
export class ClassicUserSubscriptionServiceImpl extends ClassicUserSubscriptionService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);

  /**
   * `Actions` keeps no past, so subscribe right after the call: a `setProfile` dispatched in
   * between is missed. Subscribing a second time does not load again, because the dispatch belongs
   * to the call. A load that fails shows up here as silence, since no other action is listened
   * for. Whoever wants a single profile has to end the stream, for instance with `take(1)`.
   */
  refreshProfile(): Observable<ProfileAnswer & { id: string }> {
    this.store.dispatch(getProfile());
    return this.actions$.pipe(
      ofType(setProfile),
      map(({ profile }) => ({ ...profile, id: profile._id })),
    );
  }

  getUserSubscriptions(): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/subscriptions`);
  }

  postPayment(payment: object): Observable<unknown> {
    return this.http.post(gatewayUrl`/payments`, payment);
  }

  /**
   * Takes one string, so a caller with several codes has to join them beforehand.
   */
  getUserFamilySubscriptionEligibility(codes: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/subscription/familySubscriptionEligibility?codes=${codes}`);
  }
}

@Injectable()
export class ContentServiceImpl extends ContentService {
  private readonly http = inject(HttpClient);

  getContent(key: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/contents/${key}`);
  }

  /**
   * Differs from `getContent` in the address alone; whether credentials go along is not decided
   * here.
   */
  getAnonymousContent(key: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/contents/anonymous/${key}`);
  }
}
