import { inject } from '@angular/core';
import { WINDOW } from '@core/services/window';
import { selectIsAuthenticated } from '@core/store/auth/auth.selectors';
import { Store } from '@ngrx/store';
import { signedInLayout } from './app.routes';
import { signedInRoutes } from './signed-in.routes';

/**
 * The router begins when the texts and the plug-in list are there. The code of the page that a signed-in citizen
 * opens loads beside them; what fails here the router tries again, and reports.
 */
export const loadStartPage = (): void => {
  if (!inject(Store).selectSignal(selectIsAuthenticated)()) return;
  const path = inject(WINDOW).location.pathname.slice(1);
  const page = signedInRoutes.find((route) => route.path === path);
  Promise.all([signedInLayout(), page?.loadComponent?.()]).catch(() => undefined);
};
