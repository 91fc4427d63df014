/*
 * Reloads the profile through the store and sends the subscription and payment requests to the
 * gateway. The reload goes out as an action and its result is picked up from the action stream,
 * whereas the other methods return the HTTP answer directly.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { getProfile, setProfile } from '@core/store/user/user.actions';
import type { ProfileAnswer } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, type Observable } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { ClassicUserSubscriptionService } from './classic-user-subscription.service';

@Injectable()
export class ClassicUserSubscriptionServiceImpl extends ClassicUserSubscriptionService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);

  /**
   * The action stream does not replay, so subscribe straight after the call. It also does not end
   * with the first profile; a caller that wants just one has to take one. Only setProfile passes,
   * so a failed reload reported by another action goes unseen.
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

  getUserFamilySubscriptionEligibility(codes: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/subscription/familySubscriptionEligibility?codes=${codes}`);
  }
}
