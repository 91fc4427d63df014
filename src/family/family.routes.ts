import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const familyRoutes: Routes = [
  {
    path: 'family',
    loadComponent: comingSoon,
    data: { pluginId: 'user-family', id: 'family', withNav: true },
  },
];
