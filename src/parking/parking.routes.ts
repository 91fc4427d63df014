/*
 * Fetches the parking page's code only when its path is first visited.
 */
import type { Routes } from '@angular/router';

export const parkingRoutes: Routes = [
  {
    path: 'parking',
    loadComponent: () => import('./page/vesk-parking.component').then((m) => m.VeskParkingComponent),
    data: { pluginId: 'vesk-parking', id: 'parking', withNav: true },
  },
];
