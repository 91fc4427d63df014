import type { Routes } from '@angular/router';

export const permitRoutes: Routes = [
  {
    path: 'parking-permit',
    loadComponent: () => import('./page/user-permit.component').then((m) => m.UserPermitComponent),
    data: { pluginId: 'user-vesk-permit', id: 'parking-permit', withNav: true },
  },
  {
    path: 'pgpermit',
    title: 'pages.parking-permit.title',
    loadComponent: () =>
      import('./portal/permit-portal-page.component').then((m) => m.PermitPortalPageComponent),
  },
  {
    path: 'vehicles',
    title: 'user-vehicule.myVehicles',
    loadComponent: () => import('./vehicles/vehicule.component').then((m) => m.VehiculeComponent),
  },
];
