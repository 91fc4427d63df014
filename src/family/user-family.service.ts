/*
 * Gathers the requests about family links behind an abstract class, which callers inject, while
 * the class that does the work is not exported. The methods keep no state and handle no errors: a
 * failure reaches the subscriber. Those built directly on HttpClient send nothing until subscribed
 * to, and send again for each further subscription.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl, readCoreConfig, upload } from '@core/services/gateway';
import type { CoreConfig, FamilyConfirmation, FamilyLink, FamilyLinkType, ProfileAnswer } from '@models';
import type { Observable } from 'rxjs';

/**
 * An abstract class cannot be constructed, so the factory hands out the implementation's root
 * instance. The arrow function matters: the class below is not yet defined when this decorator is
 * evaluated.
 */
@Injectable({ providedIn: 'root', useFactory: () => inject(UserFamilyServiceImpl) })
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

@Injectable({ providedIn: 'root' })
class UserFamilyServiceImpl extends UserFamilyService {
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
   * The ids of both people travel in the body, unlike the calls for one member, which put the id
   * in the path.
   */
  patchApproveRefuseFamilyLink(confirmation: FamilyConfirmation): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/family/confirm`, confirmation);
  }

  deleteFamilyLink(memberId: string): Observable<unknown> {
    return this.http.delete(gatewayUrl`/profile/family/${memberId}`);
  }

  postProofDocuments(file: File): Observable<string[]> {
    return upload(this.http, gatewayUrl`/requests/fileupload/temp`, file);
  }

  getAllCoreConfig(): Observable<CoreConfig> {
    return readCoreConfig(this.http);
  }
}
