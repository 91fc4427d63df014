import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const subscriptionRoutes: Routes = [
  { path: 'subscriptions', loadComponent: comingSoon, data: { id: 'subscriptions', withNav: true } },
  {
    path: 'subscriptions/category',
    loadComponent: comingSoon,
    data: { id: 'category', withNav: true, targetNav: '/subscriptions' },
  },
  {
    path: 'subscriptions/category/select/:category',
    loadComponent: comingSoon,
    data: { id: 'select', withNav: true, targetNav: '/subscriptions/category' },
  },
  {
    path: 'subscriptions/cart',
    loadComponent: comingSoon,
    data: { id: 'cart', withNav: true, targetNav: '/subscriptions/category' },
  },
];
