/*
 * Keeps the notices, the ids of those that came singly, and whether the list has come.
 * setNotifications replaces the notices and empties past, while addNotification either swaps a
 * notice in place or appends it and records its id. An id in past therefore always has its notice
 * in the list. Sign-out and a switch of organisations restore the initial state.
 */
import type { Notice } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import * as NotificationsActions from './notifications.actions';

export interface NotificationsState {
  notifications: Notice[];
  /** Those that only an old link brought: they are not among the active ones. */
  past: readonly string[];
  /** The active notices have come, maybe none. */
  loaded: boolean;
}

const initialState: NotificationsState = { notifications: [], past: [], loaded: false };

/**
 * With '1' and '2' loaded, adding '3' makes past ['3']; adding '3' again only swaps the notice, so
 * past gets no duplicate.
 */
export const notificationsReducer = createReducer<NotificationsState>(
  initialState,
  on(logout, switchOrganisationSuccess, () => initialState),
  on(NotificationsActions.getNotifications, (state) => ({ ...state, loaded: false })),
  on(NotificationsActions.getNotificationsSuccess, (state) => ({ ...state, loaded: true })),
  on(NotificationsActions.setNotifications, (state, { notifications }) => ({
    ...state,
    notifications,
    past: [],
  })),
  on(NotificationsActions.addNotification, (state, { notification }) =>
    state.notifications.some(({ id }) => id === notification.id)
      ? {
          ...state,
          notifications: state.notifications.map((entry) =>
            entry.id === notification.id ? notification : entry,
          ),
        }
      : {
          ...state,
          notifications: [...state.notifications, notification],
          past: [...state.past, notification.id],
        },
  ),
);
