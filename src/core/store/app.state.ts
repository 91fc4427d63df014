import type { ActionReducerMap, MetaReducer } from '@ngrx/store';
import { appUpdateReducer, type AppUpdateState } from './app-update/app-update.reducer';
import { authReducer, type AuthState } from './auth/auth.reducer';
import { globalReducer } from './global/global.reducer';
import type { GlobalState } from './global/global.state';
import { newsReducer, type NewsState } from './news/news.reducer';
import { notificationsReducer, type NotificationsState } from './notifications/notifications.reducer';
import { userReceiptsReducer, type UserReceiptsState } from './user-receipts/user-receipts.reducer';
import { userReducer, type UserState } from './user/user.reducer';

/** All state that more than one screen shares. */
export interface AppState {
  global: GlobalState;
  user: UserState;
  auth: AuthState;
  appUpdate: AppUpdateState;
  notifications: NotificationsState;
  news: NewsState;
  userReceipts: UserReceiptsState;
}

export const reducers: ActionReducerMap<AppState> = {
  global: globalReducer,
  user: userReducer,
  auth: authReducer,
  appUpdate: appUpdateReducer,
  notifications: notificationsReducer,
  news: newsReducer,
  userReceipts: userReceiptsReducer,
};

export const metaReducers: MetaReducer<AppState>[] = [];
