import type { Notice } from '@models';
import { createReducer, on } from '@ngrx/store';
import * as NotificationsActions from './notifications.actions';

export interface NotificationsState {
  notifications: Notice[];
}

export const notificationsReducer = createReducer<NotificationsState>(
  { notifications: [] },
  on(NotificationsActions.setNotifications, (state, { notifications }) => ({ ...state, notifications })),
  on(NotificationsActions.addNotification, (state, { notification }) => ({
    ...state,
    notifications: state.notifications.some(({ id }) => id === notification.id)
      ? state.notifications.map((entry) => (entry.id === notification.id ? notification : entry))
      : [...state.notifications, notification],
  })),
);
