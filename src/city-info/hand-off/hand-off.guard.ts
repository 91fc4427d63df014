import { inject } from '@angular/core';
import { type CanActivate, Router, type UrlTree } from '@angular/router';
import { selectErrors, selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import { PlatformError } from '@core/store/global/global.state';
import { selectProfile } from '@core/store/user/user.selectors';
import type { OrganisationConfiguration, UserProfile } from '@models';
import { createSelector, Store } from '@ngrx/store';
import { filter, map, type Observable, take } from 'rxjs';

interface Data {
  configuration?: OrganisationConfiguration;
  profile?: UserProfile;
}

/** What the guards decide by: complete, or given up; nothing while it is still on its way. */
const selectData = createSelector(
  selectOrganisationConfiguration,
  selectProfile,
  selectErrors,
  (configuration, profile, errors): Data | undefined => {
    // The features, which load apart, may be there before the rest.
    if (configuration && 'consultation' in configuration && profile) return { configuration, profile };
    const hasFailed = errors.includes(PlatformError.CONFIGURATION) || errors.includes(PlatformError.PROFILE);
    return hasFailed ? {} : undefined;
  },
);

/** Opens an outside platform instead of a page, and leaves the citizen on the page they were on. */
export abstract class HandOffGuard implements CanActivate {
  private readonly store = inject(Store);
  private readonly router = inject(Router);

  canActivate(): Observable<boolean | UrlTree> {
    return this.store.select(selectData).pipe(
      filter(Boolean),
      take(1),
      map(({ configuration, profile }) => {
        if (configuration && profile && this.opensPage(configuration, profile)) return true;
        return this.isOnSignedInPage() ? false : this.router.createUrlTree(['/']);
      }),
    );
  }

  /** Whether the page opens here; if not, the hand-off has begun. */
  protected abstract opensPage(configuration: OrganisationConfiguration, profile: UserProfile): boolean;

  /** At the start there is no page to stay on, and after a sign-in only the login page. */
  private isOnSignedInPage(): boolean {
    return this.router.routerState.snapshot.root.firstChild?.routeConfig?.path === '';
  }
}
