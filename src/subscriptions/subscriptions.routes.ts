/*
 * Each page of the subscriptions fetches its component when its route is first opened. The routes
 * are flat siblings: 'subscriptions' has no children, so the router passes over it for a longer
 * URL such as subscriptions/cart. Through targetNav, select and cart point to the category page,
 * which points to the list.
 */
import type { Routes } from '@angular/router';

export const subscriptionRoutes: Routes = [
  {
    path: 'subscriptions',
    loadComponent: () =>
      import('./my-subscriptions/user-subscriptions.component').then((m) => m.UserSubscriptionsComponent),
    data: { id: 'subscriptions', withNav: true },
  },
  {
    path: 'subscriptions/category',
    loadComponent: () =>
      import('./store/user-subscriptions-storev2.component').then((m) => m.UserSubscriptionsStorev2Component),
    data: { id: 'category', withNav: true, targetNav: '/subscriptions' },
  },
  {
    path: 'subscriptions/category/select/:category',
    loadComponent: () =>
      import('./select/select-user-subscriptions-storev2.component').then(
        (m) => m.SelectUserSubscriptionsStorev2Component,
      ),
    data: { id: 'select', withNav: true, targetNav: '/subscriptions/category' },
  },
  {
    path: 'subscriptions/cart',
    loadComponent: () =>
      import('./cart/subscription-cart.component').then((m) => m.SubscriptionCartComponent),
    data: { id: 'cart', withNav: true, targetNav: '/subscriptions/category' },
  },
];
