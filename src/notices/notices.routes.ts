/*
 * Maps the addresses of the news, alert and settings pages to their components. Each component is
 * imported when its route is first opened, which keeps its code out of the initial load. The data
 * of a route travels with it for whoever reads the active route.
 */
import type { Routes } from '@angular/router';

export const noticeRoutes: Routes = [
  {
    path: 'news',
    loadComponent: () => import('./news/list/news-list.component').then((m) => m.NewsListComponent),
    data: { id: 'news', withNav: true },
  },
  {
    path: 'news/:id',
    // The detail page reads the parameter by the name "id"; under another name it would look for a
    // record with an empty id.
    loadComponent: () => import('./news/detail/news-detail.component').then((m) => m.NewsDetailComponent),
    data: { id: 'news', withNav: true, targetNav: '/news' },
  },
  {
    path: 'alerts-notifications',
    loadComponent: () =>
      import('./alerts/list/notification-list.component').then((m) => m.NotificationListComponent),
    data: { id: 'alerts-notifications', withNav: true },
  },
  {
    path: 'alerts-notifications/:id',
    loadComponent: () =>
      import('./alerts/detail/notification-detail.component').then((m) => m.NotificationDetailComponent),
    data: { id: 'alerts-notifications', withNav: true },
  },
  {
    path: 'profile/settings',
    loadComponent: () =>
      import('./settings/page/alerts-notifications-settings.component').then(
        (m) => m.AlertsNotificationsSettingsComponent,
      ),
    data: { id: 'notificationSettings', withNav: true },
  },
];
