import type { Routes } from '@angular/router';

export const homeRoutes: Routes = [
  { path: '', loadComponent: () => import('./page/page-home.component').then((m) => m.PageHomeComponent) },
];
