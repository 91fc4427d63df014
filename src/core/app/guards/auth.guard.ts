import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanActivate,
  Router,
  type RouterStateSnapshot,
  type UrlTree,
} from '@angular/router';
import { AuthService } from '@core/services/auth/auth.service';
import { selectIsAuthenticated, selectRefreshToken } from '@core/store/auth/auth.selectors';
import { createSelector, Store } from '@ngrx/store';
import { catchError, map, mergeMap, type Observable, of, take } from 'rxjs';

const selectSignIn = createSelector({
  isAuthenticated: selectIsAuthenticated,
  refreshToken: selectRefreshToken,
});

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
        !isAuthenticated && refreshToken
          ? this.authService.loadNewRefreshToken().pipe(catchError(() => of(false)))
          : of(isAuthenticated),
      ),
      map(
        (isAllowed) =>
          isAllowed ||
          this.router.createUrlTree(['/login'], { queryParams: url === '/' ? {} : { redirect: url } }),
      ),
    );
  }
}
