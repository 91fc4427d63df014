import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';
import { handOffGuard } from './hand-off/hand-off-guard';

export const cityInfoRoutes: Routes = [
  {
    path: 'calendar',
    loadComponent: comingSoon,
    data: { moduleId: 'calendar', id: 'calendar', withNav: true },
  },
  {
    path: 'consultations',
    loadComponent: comingSoon,
    canActivate: [
      handOffGuard(() =>
        import('./hand-off/consultation-redirect.guard').then((m) => m.ConsultationRedirectGuard),
      ),
    ],
    data: { moduleId: 'consultation', id: 'consultations', withNav: true },
  },
  {
    path: 'accesse11requetes',
    loadComponent: comingSoon,
    canActivate: [
      handOffGuard(() =>
        import('./hand-off/access-e11-redirect.guard').then((m) => m.AccessE11RedirectGuard),
      ),
    ],
  },
  { path: 'services', loadComponent: comingSoon, data: { id: 'services.header', withNav: true } },
  { path: 'resources', loadComponent: comingSoon, data: { id: 'resources', withNav: true } },
  { path: 'ostravel/calendar', loadComponent: comingSoon, data: { id: 'calendar', withNav: true } },
  {
    path: 'events',
    loadComponent: comingSoon,
    data: { pluginId: 'user-events', id: 'events', withNav: true },
  },
  { path: 'collections', loadComponent: comingSoon, data: { id: 'collections', withNav: true } },
];
