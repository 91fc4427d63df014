/*
 * Maps the path card to its page, whose code loads when first needed.
 */
import type { Routes } from '@angular/router';

export const cardRoutes: Routes = [
  {
    path: 'card',
    title: 'user-cards.list.heading.my-card',
    loadComponent: () => import('./page/user-cards.component').then((m) => m.UserCardsComponent),
  },
];
