/*
 * Maps paths to the city pages, each of which imports its component only when it is opened. A
 * guard passed to handOffGuard is given as an importing function too, so its class is loaded on
 * demand. The route accesse11requetes has an empty list of children because the router rejects a
 * route that has neither a component, children nor a redirect.
 */
import type { Routes } from '@angular/router';
import { handOffGuard } from './hand-off/hand-off-guard';

/**
 * Shared by calendar and consultations, which open the same component; the data of the route, such
 * as moduleId, tells the two apart.
 */
const loadIframePage = () => import('./embedded/iframe-page.component').then((m) => m.IframePageComponent);

export const cityInfoRoutes: Routes = [
  {
    path: 'calendar',
    loadComponent: loadIframePage,
    data: { moduleId: 'calendar', id: 'calendar', withNav: true },
  },
  {
    path: 'consultations',
    loadComponent: loadIframePage,
    canActivate: [
      handOffGuard(() =>
        import('./hand-off/consultation-redirect.guard').then((m) => m.ConsultationRedirectGuard),
      ),
    ],
    data: { moduleId: 'consultation', id: 'consultations', withNav: true },
  },
  {
    // Never opens: its guard sends the citizen on to the provider.
    path: 'accesse11requetes',
    children: [],
    canActivate: [
      handOffGuard(() =>
        import('./hand-off/access-e11-redirect.guard').then((m) => m.AccessE11RedirectGuard),
      ),
    ],
  },
  {
    path: 'services',
    loadComponent: () => import('./services/services-list.component').then((m) => m.ServicesListComponent),
    data: { id: 'services.header', withNav: true },
  },
  {
    path: 'resources',
    loadComponent: () => import('./resources/resources.component').then((m) => m.ResourcesComponent),
    data: { id: 'resources', withNav: true },
  },
  {
    path: 'ostravel/calendar',
    // Carries the same data id as the calendar route, yet opens another component.
    loadComponent: () =>
      import('./embedded/iframe-calendar.component').then((m) => m.IframeCalendarComponent),
    data: { id: 'calendar', withNav: true },
  },
  {
    path: 'events',
    loadComponent: () => import('./events/user-events.component').then((m) => m.UserEventsComponent),
    data: { pluginId: 'user-events', id: 'events', withNav: true },
  },
  {
    path: 'collections',
    loadComponent: () => import('./collections/collections.component').then((m) => m.CollectionsComponent),
    data: { id: 'collections', withNav: true },
  },
];
