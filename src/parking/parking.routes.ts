import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const parkingRoutes: Routes = [
  {
    path: 'parking',
    loadComponent: comingSoon,
    data: { pluginId: 'vesk-parking', id: 'parking', withNav: true },
  },
];
