/*
 * Maps the path "requests" to its page, whose code is fetched through a dynamic import.
 */
import type { Routes } from '@angular/router';

export const classicRequestRoutes: Routes = [
  {
    path: 'requests',
    title: 'requests.title',
    loadComponent: () =>
      import('./page/classic-user-requests.component').then((m) => m.ClassicUserRequestsComponent),
  },
];
