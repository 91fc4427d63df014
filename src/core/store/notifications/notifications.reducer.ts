import type { Notice } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import * as NotificationsActions from './notifications.actions';

export interface NotificationsState {
  notifications: Notice[];
}

const initialState: NotificationsState = { notifications: [] };

export const notificationsReducer = createReducer<NotificationsState>(
  initialState,
  on(logout, switchOrganisationSuccess, () => initialState),
  on(NotificationsActions.setNotifications, (state, { notifications }) => ({ ...state, notifications })),
  on(NotificationsActions.addNotification, (state, { notification }) => ({
    ...state,
    notifications: state.notifications.some(({ id }) => id === notification.id)
      ? state.notifications.map((entry) => (entry.id === notification.id ? notification : entry))
      : [...state.notifications, notification],
  })),
);
