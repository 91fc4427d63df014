import type { AppUpdateConfig } from '@models';
import { createReducer, on } from '@ngrx/store';
import { setAppUpdateConfig } from './app-update.actions';

export interface AppUpdateState {
  appVersion: string;
  appUpdateConfig: AppUpdateConfig | null | undefined;
}

export const appUpdateReducer = createReducer<AppUpdateState>(
  { appVersion: '1.88.6', appUpdateConfig: null },
  on(setAppUpdateConfig, (state, { appUpdateConfig }) => ({ ...state, appUpdateConfig })),
);
