import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const noticeRoutes: Routes = [
  { path: 'news', loadComponent: comingSoon, data: { id: 'news', withNav: true } },
  { path: 'news/:id', loadComponent: comingSoon, data: { id: 'news', withNav: true, targetNav: '/news' } },
  {
    path: 'alerts-notifications',
    loadComponent: comingSoon,
    data: { id: 'alerts-notifications', withNav: true },
  },
  {
    path: 'alerts-notifications/:id',
    loadComponent: comingSoon,
    data: { id: 'alerts-notifications', withNav: true },
  },
  {
    path: 'profile/settings',
    loadComponent: comingSoon,
    data: { id: 'notificationSettings', withNav: true },
  },
];
