/*
 * Reads the sign-in state from the store and answers with true or with a `UrlTree` to `/`, which
 * the router follows as a redirect.
 */
import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router, type UrlTree } from '@angular/router';
import { selectIsAuthenticated } from '@core/store/auth/auth.selectors';
import { Store } from '@ngrx/store';
import { map, type Observable, take } from 'rxjs';

/** The pages for visitors; signed-in users go home. */
@Injectable({ providedIn: 'root' })
export class GuestGuard implements CanActivate {
  private readonly store = inject(Store);
  private readonly router = inject(Router);

  canActivate(): Observable<boolean | UrlTree> {
    // `take(1)` decides by the present state; later changes do not reach this check.
    return this.store.select(selectIsAuthenticated).pipe(
      take(1),
      map((isAuthenticated) => !isAuthenticated || this.router.createUrlTree(['/'])),
    );
  }
}
