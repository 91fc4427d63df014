import type { ProfileAnswer } from '@models';
import type { Observable } from 'rxjs';

export abstract class ClassicUserSubscriptionService {
  /** Emits every profile that later reaches the store; the reload itself starts at the call. */
  abstract refreshProfile(): Observable<ProfileAnswer & { id: string }>;
  abstract getUserSubscriptions(): Observable<unknown>;
  abstract postPayment(payment: object): Observable<unknown>;
  abstract getUserFamilySubscriptionEligibility(codes: string): Observable<unknown>;
}
