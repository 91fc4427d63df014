import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanActivate,
  type CanActivateChildFn,
  Router,
  type RouterStateSnapshot,
  type UrlTree,
} from '@angular/router';
import { AuthService, type RefreshFailure } from '@core/services/auth/auth.service';
import { endsSignIn } from '@core/services/auth/sign-in-renewal';
import { logout } from '@core/store/auth/auth.actions';
import { selectIsAuthenticated, selectRefreshToken } from '@core/store/auth/auth.selectors';
import { createSelector, Store } from '@ngrx/store';
import { catchError, map, mergeMap, type Observable, of, take, throwError } from 'rxjs';

const selectSignIn = createSelector({
  isAuthenticated: selectIsAuthenticated,
  refreshToken: selectRefreshToken,
});

/** A page that lost its content at the sign-out may still lead elsewhere: the way to the login page goes before. */
export const staysSignedIn: CanActivateChildFn = () =>
  inject(Store).selectSignal(selectIsAuthenticated)() || inject(Router).createUrlTree(['/login']);

/** Lets signed-in users in, after a refresh where the sign-in has expired; the others go to the login page. */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly authService = inject(AuthService);

  canActivate(_: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Observable<boolean | UrlTree> {
    return this.store.select(selectSignIn).pipe(
      take(1),
      mergeMap(({ isAuthenticated, refreshToken }) =>
        !isAuthenticated && refreshToken ? this.refresh() : of(isAuthenticated),
      ),
      map(
        (isAllowed) =>
          isAllowed ||
          this.router.createUrlTree(['/login'], { queryParams: url === '/' ? {} : { redirect: url } }),
      ),
    );
  }

  /** While the gateway cannot be reached the sign-in is still good: this is no case for the login page. */
  private refresh(): Observable<boolean> {
    return this.authService
      .loadNewRefreshToken()
      .pipe(
        catchError((failure: RefreshFailure) =>
          failure.type === logout.type || endsSignIn(failure.error)
            ? of(false)
            : throwError(() => failure.error),
        ),
      );
  }
}
