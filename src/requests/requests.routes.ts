/*
 * Maps the path requests-v2 to the requests page, whose code loads on demand.
 */
import type { Routes } from '@angular/router';

export const requestRoutes: Routes = [
  {
    path: 'requests-v2',
    title: 'user-requests.mobile-list.title',
    loadComponent: () =>
      import('./page/user-requests-page.component').then((m) => m.UserRequestsPageComponent),
  },
];
