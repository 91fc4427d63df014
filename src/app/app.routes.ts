import type { Route, Routes } from '@angular/router';
import { LogoutComponent } from '../auth/logout/logout.component';
import { LayoutFloatingCenterComponent } from '../shell/layouts/floating-center/layout-floating-center.component';
import { developerRoutes } from './developer/developer.routes';
import { AuthGuard, staysSignedIn } from './guards/auth.guard';
import { GuestGuard } from './guards/guest.guard';
import { loadLogin } from './load-start-page';
import { signedInRoutes } from './signed-in.routes';

const signedInLayout = () =>
  import('../shell/layouts/classic/layout-classic.component').then((m) => m.LayoutClassicComponent);

/** A page in the public layout; `floatingCenter` tells the toasts where to show. */
const publicPage = (
  path: string,
  title: string,
  loadComponent: NonNullable<Route['loadComponent']>,
): Route => ({
  path,
  title,
  component: LayoutFloatingCenterComponent,
  data: { floatingCenter: true },
  children: [{ path: '', loadComponent }],
});
const guestPage = (
  path: string,
  title: string,
  loadComponent: NonNullable<Route['loadComponent']>,
): Route => ({
  ...publicPage(path, title, loadComponent),
  canActivate: [GuestGuard],
});

export const routes: Routes = [
  {
    path: '',
    loadComponent: signedInLayout,
    canActivate: [AuthGuard],
    canActivateChild: [staysSignedIn],
    children: signedInRoutes,
  },
  {
    path: 'store-wallet',
    loadComponent: () =>
      import('./pages/store-wallet/store-wallet.component').then((m) => m.StoreWalletComponent),
  },
  guestPage('login', 'pages.login.loginButton', loadLogin),
  // The phone app is opened with this address when a link names no page.
  { path: 'home', pathMatch: 'full', redirectTo: '' },
  {
    path: 'redirect/:path',
    loadComponent: () => import('./pages/redirect/redirect.component').then((m) => m.RedirectComponent),
  },
  {
    path: 'redirect',
    loadComponent: () => import('./pages/redirect/redirect.component').then((m) => m.RedirectComponent),
  },
  publicPage('sso', 'pages.login.loginButton', () =>
    import('../auth/sso/sso.component').then((m) => m.SsoComponent),
  ),
  guestPage('select-city', 'pages.select-city.title', () =>
    import('../auth/signin/signin.component').then((m) => m.SigninComponent),
  ),
  guestPage('reset-password', 'pages.resetPassword.title', () =>
    import('../auth/passwords/reset-password/reset-password.component').then((m) => m.ResetPasswordComponent),
  ),
  guestPage('change-password', 'pages.changePassword.title', () =>
    import('../auth/passwords/change-password/change-password.component').then(
      (m) => m.ChangePasswordComponent,
    ),
  ),
  guestPage('change-password-confirm-account', 'pages.changePassword.title', () =>
    import('../auth/passwords/change-password-confirm-account/change-password-confirm-account.component').then(
      (m) => m.ChangePasswordConfirmAccountComponent,
    ),
  ),
  guestPage('import-user-create-password', 'pages.importUserCreatePassword.title', () =>
    import('../auth/passwords/import-user-create-password/import-user-create-password.component').then(
      (m) => m.ImportUserCreatePasswordComponent,
    ),
  ),
  guestPage('registration', 'pages.registration.title', () =>
    import('../auth/registration/registration.component').then((m) => m.RegistrationComponent),
  ),
  publicPage('confirm-email', 'pages.confirmEmail.title', () =>
    import('../auth/confirmation/confirm-email/confirm-email.component').then((m) => m.ConfirmEmailComponent),
  ),
  publicPage('confirm-account', 'pages.confirmAccount.title', () =>
    import('../auth/confirmation/confirm-account/confirm-account.component').then(
      (m) => m.ConfirmAccountComponent,
    ),
  ),
  // Loaded with the program: a citizen can sign out without a connection too.
  { path: 'logout', component: LogoutComponent },
  guestPage('tos', 'privacyPolicies.termsOfUse', () =>
    import('../auth/terms/tos.component').then((m) => m.TosComponent),
  ),
  ...developerRoutes,
  {
    path: '**',
    title: 'pages.notFound.notFound',
    loadComponent: () => import('./pages/not-found/not-found.component').then((m) => m.NotFoundComponent),
  },
];
