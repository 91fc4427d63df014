import type { Routes } from '@angular/router';

export const developerRoutes: Routes = [];
