import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const cardRoutes: Routes = [{ path: 'card', loadComponent: comingSoon }];
