import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const marketplaceRoutes: Routes = [
  { path: 'donations', loadComponent: comingSoon, data: { id: 'donations', withNav: true } },
  {
    path: 'donations/category',
    loadComponent: comingSoon,
    data: { id: 'donations', withNav: true, targetNav: '/donations' },
  },
  {
    path: 'donations/amount/:organisationId',
    loadComponent: comingSoon,
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  {
    path: 'donations/cart',
    loadComponent: comingSoon,
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  { path: 'tickets', loadComponent: comingSoon, data: { id: 'tickets', withNav: true } },
  {
    path: 'tickets/category',
    loadComponent: comingSoon,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets' },
  },
  {
    path: 'tickets/amount/:categoryId',
    loadComponent: comingSoon,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets/category' },
  },
  {
    path: 'tickets/cart',
    loadComponent: comingSoon,
    data: { id: 'tickets', withNav: true, targetNav: '/tickets/category' },
  },
  {
    path: 'businesses',
    loadComponent: () =>
      import('./businesses/list/businesses-list.component').then((m) => m.BusinessesListComponent),
    data: { id: 'businesses', withNav: true },
  },
  {
    path: 'business/:id',
    loadComponent: () =>
      import('./businesses/detail/business-detail.component').then((m) => m.BusinessDetailComponent),
    data: { id: 'business-detail', withNav: true, targetNav: '/businesses' },
  },
];
