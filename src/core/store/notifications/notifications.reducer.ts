import type { Notice } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import * as NotificationsActions from './notifications.actions';

export interface NotificationsState {
  notifications: Notice[];
  /** The active notices have come, maybe none. */
  loaded: boolean;
}

const initialState: NotificationsState = { notifications: [], loaded: false };

export const notificationsReducer = createReducer<NotificationsState>(
  initialState,
  on(logout, switchOrganisationSuccess, () => initialState),
  on(NotificationsActions.getNotifications, (state) => ({ ...state, loaded: false })),
  on(NotificationsActions.getNotificationsSuccess, (state) => ({ ...state, loaded: true })),
  on(NotificationsActions.setNotifications, (state, { notifications }) => ({ ...state, notifications })),
  on(NotificationsActions.addNotification, (state, { notification }) => ({
    ...state,
    notifications: state.notifications.some(({ id }) => id === notification.id)
      ? state.notifications.map((entry) => (entry.id === notification.id ? notification : entry))
      : [...state.notifications, notification],
  })),
);
