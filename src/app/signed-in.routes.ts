import type { Routes } from '@angular/router';
import { linkedAccountRoutes } from '../auth/auth.routes';
import { cardRoutes } from '../cards/cards.routes';
import { cityInfoRoutes } from '../city-info/city-info.routes';
import { familyRoutes } from '../family/family.routes';
import { homeRoutes } from '../home/home.routes';
import { marketplaceRoutes } from '../marketplace/marketplace.routes';
import { noticeRoutes } from '../notices/notices.routes';
import { parkingRoutes } from '../parking/parking.routes';
import { permitRoutes } from '../permits/permits.routes';
import { profileRoutes } from '../profile/profile.routes';
import { classicRequestRoutes } from '../requests-classic/requests-classic.routes';
import { requestRoutes } from '../requests/requests.routes';
import { shellRoutes } from '../shell/shell.routes';
import { subscriptionRoutes } from '../subscriptions/subscriptions.routes';

/**
 * The pages inside the signed-in layout. Route data: `id` is the page's key in the texts, `withNav` shows the
 * back bar on small screens, which leads to `targetNav`, and `moduleId` chooses an embedded page.
 */
export const signedInRoutes: Routes = [
  ...homeRoutes,
  ...profileRoutes,
  ...linkedAccountRoutes,
  ...noticeRoutes,
  ...requestRoutes,
  ...classicRequestRoutes,
  ...familyRoutes,
  ...cardRoutes,
  ...subscriptionRoutes,
  ...marketplaceRoutes,
  ...cityInfoRoutes,
  ...parkingRoutes,
  ...permitRoutes,
  ...shellRoutes,
  { path: 'tovanta', redirectTo: '/' },
  {
    path: 'error',
    loadComponent: () =>
      import('./pages/init-platform-error/init-platform-error.component').then(
        (m) => m.InitPlatformErrorComponent,
      ),
  },
];
