import { inject, Injector, type Type } from '@angular/core';
import type { CanActivateFn, Routes } from '@angular/router';
import { from, switchMap } from 'rxjs';
import type { HandOffGuard } from './guards/hand-off.guard';

const emptyPage = () => import('./pages/empty-page/empty-page.component').then((m) => m.EmptyPageComponent);

/** These guards bring dialogs along, which the first page does without. */
const handOffGuard =
  (load: () => Promise<Type<HandOffGuard>>): CanActivateFn =>
  () => {
    const injector = inject(Injector);
    return from(load()).pipe(switchMap((guard) => injector.get(guard).canActivate()));
  };

/**
 * The pages inside the signed-in layout. Route data: `id` is the page's key in the texts, `withNav` shows the
 * back bar on small screens, which leads to `targetNav`, and `moduleId` chooses an embedded page.
 */
export const signedInRoutes: Routes = [
  { path: '', loadComponent: emptyPage },
  {
    path: 'profile',
    loadComponent: () =>
      import('../../profile/profile-page/profile.component').then((m) => m.ProfileComponent),
  },
  {
    path: 'profile/linked-accounts',
    loadComponent: () =>
      import('../../auth/linked-accounts/linked-accounts.component').then((m) => m.LinkedAccountsComponent),
    data: { id: 'linkedAccounts', withNav: true },
  },
  { path: 'news', loadComponent: emptyPage, data: { id: 'news', withNav: true } },
  { path: 'news/:id', loadComponent: emptyPage, data: { id: 'news', withNav: true, targetNav: '/news' } },
  {
    path: 'alerts-notifications',
    loadComponent: emptyPage,
    data: { id: 'alerts-notifications', withNav: true },
  },
  {
    path: 'alerts-notifications/:id',
    loadComponent: emptyPage,
    data: { id: 'alerts-notifications', withNav: true },
  },
  { path: 'profile/settings', loadComponent: emptyPage, data: { id: 'notificationSettings', withNav: true } },
  {
    path: 'profile/payment-management',
    loadComponent: () =>
      import('../../profile/payment-methods/management/payment-management.component').then(
        (m) => m.PaymentManagementComponent,
      ),
    data: { id: 'paymentManagement', withNav: true },
  },
  {
    path: 'calendar',
    loadComponent: emptyPage,
    data: { moduleId: 'calendar', id: 'calendar', withNav: true },
  },
  {
    path: 'consultations',
    loadComponent: emptyPage,
    canActivate: [
      handOffGuard(() =>
        import('./guards/consultation-redirect.guard').then((m) => m.ConsultationRedirectGuard),
      ),
    ],
    data: { moduleId: 'consultation', id: 'consultations', withNav: true },
  },
  {
    path: 'accesse11requetes',
    loadComponent: emptyPage,
    canActivate: [
      handOffGuard(() => import('./guards/access-e11-redirect.guard').then((m) => m.AccessE11RedirectGuard)),
    ],
  },
  { path: 'requests', loadComponent: emptyPage },
  { path: 'requests-v2', loadComponent: emptyPage },
  { path: 'card', loadComponent: emptyPage },
  { path: 'services', loadComponent: emptyPage, data: { id: 'services.header', withNav: true } },
  { path: 'subscriptions', loadComponent: emptyPage, data: { id: 'subscriptions', withNav: true } },
  {
    path: 'subscriptions/category',
    loadComponent: emptyPage,
    data: { id: 'category', withNav: true, targetNav: '/subscriptions' },
  },
  {
    path: 'subscriptions/category/select/:category',
    loadComponent: emptyPage,
    data: { id: 'select', withNav: true, targetNav: '/subscriptions/category' },
  },
  {
    path: 'subscriptions/cart',
    loadComponent: emptyPage,
    data: { id: 'cart', withNav: true, targetNav: '/subscriptions/category' },
  },
  { path: 'resources', loadComponent: emptyPage, data: { id: 'resources', withNav: true } },
  {
    path: 'payments',
    loadComponent: () =>
      import('../../profile/receipts/page/user-receipts.component').then((m) => m.UserReceiptsComponent),
    data: { id: 'payments', withNav: true },
  },
  {
    path: 'parking',
    loadComponent: emptyPage,
    data: { pluginId: 'vesk-parking', id: 'parking', withNav: true },
  },
  {
    path: 'family',
    loadComponent: emptyPage,
    data: { pluginId: 'user-family', id: 'family', withNav: true },
  },
  { path: 'tovanta', redirectTo: '/' },
  {
    path: 'preferences',
    loadComponent: () =>
      import('../../shell/organisations/preferences/preferences.component').then(
        (m) => m.PreferencesComponent,
      ),
    data: { pluginId: 'user-preferences', id: 'my-cities', withNav: true },
  },
  { path: 'ostravel/calendar', loadComponent: emptyPage, data: { id: 'calendar', withNav: true } },
  {
    path: 'parking-permit',
    loadComponent: emptyPage,
    data: { pluginId: 'user-vesk-permit', id: 'parking-permit', withNav: true },
  },
  {
    path: 'error',
    loadComponent: () =>
      import('./pages/init-platform-error/init-platform-error.component').then(
        (m) => m.InitPlatformErrorComponent,
      ),
  },
  { path: 'vehicles', loadComponent: emptyPage },
  {
    path: 'events',
    loadComponent: emptyPage,
    data: { pluginId: 'user-events', id: 'events', withNav: true },
  },
  { path: 'collections', loadComponent: emptyPage, data: { id: 'collections', withNav: true } },
  { path: 'donations', loadComponent: emptyPage, data: { id: 'donations', withNav: true } },
  {
    path: 'donations/category',
    loadComponent: emptyPage,
    data: { id: 'donations', withNav: true, targetNav: '/donations' },
  },
  {
    path: 'donations/amount/:organisationId',
    loadComponent: emptyPage,
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  {
    path: 'donations/cart',
    loadComponent: emptyPage,
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  { path: 'tickets', loadComponent: emptyPage, data: { id: 'tickets', withNav: true } },
  {
    path: 'tickets/category',
    loadComponent: emptyPage,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets' },
  },
  {
    path: 'tickets/amount/:categoryId',
    loadComponent: emptyPage,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets/category' },
  },
  {
    path: 'tickets/cart',
    loadComponent: emptyPage,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets/category' },
  },
  { path: 'pgpermit', loadComponent: emptyPage },
  { path: 'businesses', loadComponent: emptyPage, data: { id: 'businesses', withNav: true } },
  {
    path: 'business/:id',
    loadComponent: emptyPage,
    data: { id: 'business-detail', withNav: true, targetNav: '/businesses' },
  },
];
