import type { Routes } from '@angular/router';

/** The pages of a signed-in citizen's accounts; those for visitors stand in the route table. */
export const linkedAccountRoutes: Routes = [
  {
    path: 'profile/linked-accounts',
    loadComponent: () =>
      import('./linked-accounts/linked-accounts.component').then((m) => m.LinkedAccountsComponent),
    data: { id: 'linkedAccounts', withNav: true },
  },
];
