import type { Routes } from '@angular/router';
import { AuthGuard } from '../guards/auth.guard';

/** Pages for those who build the program; production builds leave them out. */
export const developerRoutes: Routes = [
  { path: 'kit', loadComponent: () => import('./kit/kit.component').then((m) => m.KitComponent) },
  {
    path: 'checkout',
    canActivate: [AuthGuard],
    loadComponent: () =>
      import('./checkout-demo/checkout-demo.component').then((m) => m.CheckoutDemoComponent),
  },
  {
    path: 'family-dialogs',
    canActivate: [AuthGuard],
    loadComponent: () => import('./family-demo/family-demo.component').then((m) => m.FamilyDemoComponent),
  },
  {
    path: 'plugin/:id',
    canActivate: [AuthGuard],
    loadComponent: () => import('./plugin-demo/plugin-demo.component').then((m) => m.PluginDemoComponent),
  },
];
