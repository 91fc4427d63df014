import type { AppUpdateConfig } from '@models';
import { createAction, props } from '@ngrx/store';

export const getAppUpdateConfig = createAction('[App Update] - Get AppUpdate Config');
export const setAppUpdateConfig = createAction(
  '[App Update] - Set AppUpdate Config',
  props<{ appUpdateConfig: AppUpdateConfig | undefined }>(),
);
export const openForceUpdateDialog = createAction('[App Update] - Open Force Update Dialog');
export const openRecommendUpdateDialog = createAction(
  '[App Update] - Open Recommend Update Dialog',
  props<{ appVersion: string }>(),
);
