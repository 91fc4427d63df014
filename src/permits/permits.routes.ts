import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const permitRoutes: Routes = [
  {
    path: 'parking-permit',
    loadComponent: comingSoon,
    data: { pluginId: 'user-vesk-permit', id: 'parking-permit', withNav: true },
  },
  { path: 'pgpermit', loadComponent: comingSoon },
  { path: 'vehicles', loadComponent: comingSoon },
];
