import type { AppUpdateConfig } from '@models';
import { createReducer, on } from '@ngrx/store';
import { version } from '../../../../package.json';
import { setAppUpdateConfig } from './app-update.actions';

export interface AppUpdateState {
  appVersion: string;
  appUpdateConfig: AppUpdateConfig | null | undefined;
}

export const appUpdateReducer = createReducer<AppUpdateState>(
  { appVersion: version, appUpdateConfig: null },
  on(setAppUpdateConfig, (state, { appUpdateConfig }) => ({ ...state, appUpdateConfig })),
);
