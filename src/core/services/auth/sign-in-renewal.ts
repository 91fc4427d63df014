import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { AuthState } from '@core/store/auth/auth.reducer';
import { hasExpired, receiveSignIn, type SignInRecord } from '@core/store/auth/sign-in-record';
import {
  catchError,
  defer,
  filter,
  map,
  type Observable,
  of,
  switchMap,
  take,
  throwError,
  throwIfEmpty,
  timeout,
  timer,
} from 'rxjs';
import { WINDOW } from '../window';
import { AuthService } from './auth.service';
import { SignInStorage } from './sign-in-storage';
import { underLock } from './under-lock';

/** Whether the gateway has said no for good; after any other failure the same refresh may still succeed. */
export const endsSignIn = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && [400, 401, 403].includes(error.status);

/**
 * Renews the sign-in that all tabs share. A refresh token is good for one refresh only, so the tabs take turns,
 * and each first looks for the record that another one got.
 */
@Injectable({ providedIn: 'root' })
export class SignInRenewal {
  private readonly authService = inject(AuthService);
  private readonly storage = inject(SignInStorage);
  /** Absent from older phones, and from pages that came without HTTPS. */
  private readonly locks = inject(WINDOW).navigator.locks as LockManager | undefined;

  renew(own: AuthState): Observable<SignInRecord> {
    const renewal = defer(() => {
      const shared = this.storage.readFor(own);
      const isNewer = shared && shared.authInfo.accessToken !== own.accessToken;
      return isNewer && !hasExpired(shared.authInfo, shared.clockLead)
        ? of(shared)
        : this.refresh(own, shared?.authInfo.refreshToken ?? own.refreshToken ?? '');
    });
    if (!this.locks) return renewal;
    // The lock may come a moment before what its last holder stored.
    return underLock(this.locks, 'nuvik-refresh', timer(20).pipe(switchMap(() => renewal)));
  }

  private refresh(own: AuthState, refreshToken: string): Observable<SignInRecord> {
    return this.authService.refresh(refreshToken).pipe(
      // A request that hangs must not keep the other tabs waiting.
      timeout(30_000),
      map(receiveSignIn),
      catchError((error: unknown) =>
        endsSignIn(error)
          ? this.recordOfWinner(own, refreshToken).pipe(throwIfEmpty(() => error))
          : throwError(() => error),
      ),
    );
  }

  /**
   * Without locks, or when the storage lags behind, two tabs may send the same token. The one refused finds the
   * other's new record soon after.
   */
  private recordOfWinner(own: AuthState, refreshToken: string): Observable<SignInRecord> {
    return timer(0, 100).pipe(
      take(10),
      map(() => this.storage.readFor(own)),
      filter((shared) => !!shared && shared.authInfo.refreshToken !== refreshToken),
      map((shared) => shared as SignInRecord),
      take(1),
    );
  }
}
