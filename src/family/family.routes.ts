import type { Routes } from '@angular/router';

export const familyRoutes: Routes = [
  {
    path: 'family',
    loadComponent: () => import('./page/user-family.component').then((m) => m.UserFamilyComponent),
    data: { pluginId: 'user-family', id: 'family', withNav: true },
  },
];
