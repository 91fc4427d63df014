import type { Routes } from '@angular/router';
import { comingSoon } from '@shared/coming-soon/coming-soon';

export const homeRoutes: Routes = [{ path: '', loadComponent: comingSoon }];
