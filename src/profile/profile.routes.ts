/*
 * Maps three paths to the profile, the saved cards and the receipts. Each component is imported
 * when its route is first opened, so these routes add none of them to the initial bundle.
 */
import type { Routes } from '@angular/router';

export const profileRoutes: Routes = [
  {
    path: 'profile',
    title: 'pages.profile.title',
    loadComponent: () => import('./profile-page/profile.component').then((m) => m.ProfileComponent),
  },
  {
    path: 'profile/payment-management',
    loadComponent: () =>
      import('./payment-methods/management/payment-management.component').then(
        (m) => m.PaymentManagementComponent,
      ),
    data: { id: 'paymentManagement', withNav: true },
  },
  {
    path: 'payments',
    loadComponent: () =>
      import('./receipts/page/user-receipts.component').then((m) => m.UserReceiptsComponent),
    data: { id: 'payments', withNav: true },
  },
];
