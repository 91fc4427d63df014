import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { AppUpdateState } from './app-update.reducer';

export const selectAppUpdateState = createFeatureSelector<AppUpdateState>('appUpdate');
export const selectAppVersion = createSelector(selectAppUpdateState, (state) => state.appVersion);
export const selectAppUpdateConfig = createSelector(selectAppUpdateState, (state) => state.appUpdateConfig);
