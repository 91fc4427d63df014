import type { Type } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { developerRoutes } from './developer.routes';
import { AuthGuard } from './guards/auth.guard';
import { GuestGuard } from './guards/guest.guard';
import { signedInRoutes } from './signed-in.routes';

const emptyPage = () => import('./pages/empty-page/empty-page.component').then((m) => m.EmptyPageComponent);

const publicLayout = () =>
  import('../../shell/layouts/floating-center/layout-floating-center.component').then(
    (m) => m.LayoutFloatingCenterComponent,
  );
const signedInLayout = () =>
  import('../../shell/layouts/classic/layout-classic.component').then((m) => m.LayoutClassicComponent);

/** A page in the public layout; `floatingCenter` tells the toasts where to show. */
const publicPage = (path: string, loadComponent: () => Promise<Type<unknown>>): Route => ({
  path,
  loadComponent: publicLayout,
  data: { floatingCenter: true },
  children: [{ path: '', loadComponent }],
});
const guestPage = (path: string, loadComponent: () => Promise<Type<unknown>>): Route => ({
  ...publicPage(path, loadComponent),
  canActivate: [GuestGuard],
});

export const routes: Routes = [
  { path: '', loadComponent: signedInLayout, canActivate: [AuthGuard], children: signedInRoutes },
  {
    path: 'store-wallet',
    loadComponent: () =>
      import('./pages/store-wallet/store-wallet.component').then((m) => m.StoreWalletComponent),
  },
  guestPage('login', () => import('../../auth/login/login.component').then((m) => m.LoginComponent)),
  {
    path: 'redirect/:path',
    loadComponent: () => import('./pages/redirect/redirect.component').then((m) => m.RedirectComponent),
  },
  {
    path: 'redirect',
    loadComponent: () => import('./pages/redirect/redirect.component').then((m) => m.RedirectComponent),
  },
  publicPage('sso', emptyPage),
  guestPage('select-city', () => import('../../auth/signin/signin.component').then((m) => m.SigninComponent)),
  guestPage('reset-password', emptyPage),
  guestPage('change-password', emptyPage),
  guestPage('change-password-confirm-account', emptyPage),
  guestPage('import-user-create-password', emptyPage),
  guestPage('registration', emptyPage),
  publicPage('confirm-email', emptyPage),
  publicPage('confirm-account', emptyPage),
  {
    path: 'logout',
    loadComponent: () => import('../../auth/logout/logout.component').then((m) => m.LogoutComponent),
  },
  guestPage('tos', emptyPage),
  ...developerRoutes,
  {
    path: '**',
    loadComponent: () => import('./pages/not-found/not-found.component').then((m) => m.NotFoundComponent),
  },
];
