import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const requestRoutes: Routes = [{ path: 'requests-v2', loadComponent: comingSoon }];
