/*
 * Maps the marketplace's URLs to standalone components for donations, tickets and businesses. Each
 * entry imports its component inside a function, so that code is fetched when the route is first
 * opened rather than at startup. The data tells the surrounding page which section is open and,
 * through targetNav, the path one step up: from tickets/cart that is /tickets/category. Those
 * paths and the ticket pages' own navigation are absolute, so the routes have to be mounted at the
 * root.
 */
import type { Routes } from '@angular/router';

export const marketplaceRoutes: Routes = [
  {
    path: 'donations',
    // A route without children matches when it uses up the whole URL, so 'donations' does not
    // swallow 'donations/category' below it.
    loadComponent: () =>
      import('./donations/history/user-donations.component').then((m) => m.UserDonationsComponent),
    data: { id: 'donations', withNav: true },
  },
  {
    path: 'donations/category',
    loadComponent: () =>
      import('./donations/organisations/user-donation-category.component').then(
        (m) => m.UserDonationCategoryComponent,
      ),
    data: { id: 'donations', withNav: true, targetNav: '/donations' },
  },
  {
    path: 'donations/amount/:organisationId',
    loadComponent: () =>
      import('./donations/amount/user-donation-amount.component').then((m) => m.UserDonationAmountComponent),
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  {
    path: 'donations/cart',
    loadComponent: () =>
      import('./donations/cart/user-donation-cart.component').then((m) => m.UserDonationCartComponent),
    data: { id: 'donations', withNav: true, targetNav: '/donations/category' },
  },
  {
    path: 'tickets',
    loadComponent: () => import('./tickets/history/tickets.component').then((m) => m.TicketsComponent),
    data: { id: 'tickets', withNav: true },
  },
  {
    path: 'tickets/category',
    loadComponent: () =>
      import('./tickets/categories/ticket-category.component').then((m) => m.TicketCategoryComponent),
    data: { id: 'tickets', withNav: true, targetNav: '/tickets' },
  },
  {
    path: 'tickets/amount/:categoryId',
    // The ticket pages fill this parameter with a shopId. TicketAmountComponent takes the shop
    // itself from the navigation's state and not from the URL.
    loadComponent: () =>
      import('./tickets/amount/ticket-amount.component').then((m) => m.TicketAmountComponent),
    data: { id: 'tickets', withNav: true, targetNav: '/tickets/category' },
  },
  {
    path: 'tickets/cart',
    loadComponent: () => import('./tickets/cart/ticket-cart.component').then((m) => m.TicketCartComponent),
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
