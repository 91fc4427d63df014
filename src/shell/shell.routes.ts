import type { Routes } from '@angular/router';

export const shellRoutes: Routes = [
  {
    path: 'preferences',
    loadComponent: () =>
      import('./organisations/preferences/preferences.component').then((m) => m.PreferencesComponent),
    data: { pluginId: 'user-preferences', id: 'my-cities', withNav: true },
  },
];
