/*
 * Saves profile fields, either the user's own or a family member's, behind an abstract class whose
 * factory supplies the unexported implementation.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl } from '@core/services/gateway';
import { ProfileWrites } from '@core/services/user/profile-writes';
import type { Observable } from 'rxjs';

@Injectable({ providedIn: 'root', useFactory: () => inject(UserProfileServiceImpl) })
export abstract class UserProfileService {
  abstract updateProfile(profileId: string, fields: object): Observable<unknown>;
  abstract updateFamilyProfile(memberId: string, fields: object): Observable<unknown>;
}

@Injectable({ providedIn: 'root' })
class UserProfileServiceImpl extends UserProfileService {
  private readonly http = inject(HttpClient);
  private readonly writes = inject(ProfileWrites);

  updateProfile(profileId: string, fields: object): Observable<unknown> {
    // The user's own changes go through the shared ProfileWrites, which family changes bypass.
    // Callers must therefore pick the method by whose profile it is, not just by id.
    return this.writes.track(this.http.patch(gatewayUrl`/profile/${profileId}`, fields));
  }

  updateFamilyProfile(memberId: string, fields: object): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/family/${memberId}`, fields);
  }
}
