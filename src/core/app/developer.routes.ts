import type { Routes } from '@angular/router';

/** Pages for those who build the program; production builds leave them out. */
export const developerRoutes: Routes = [
  { path: 'kit', loadComponent: () => import('./pages/kit/kit.component').then((m) => m.KitComponent) },
];
