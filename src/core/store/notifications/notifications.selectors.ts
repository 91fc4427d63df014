/*
 * Reads from the 'notifications' feature state: the notices, whole or without those that came
 * singly, and the loaded mark.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { NotificationsState } from './notifications.reducer';

const selectNotificationsState = createFeatureSelector<NotificationsState>('notifications');
export const selectNotifications = createSelector(selectNotificationsState, (state) => state.notifications);
/**
 * With notices '1', '2', '3' and past ['3'], this gives '1' and '2'.
 */
export const selectActiveNotifications = createSelector(selectNotificationsState, ({ notifications, past }) =>
  notifications.filter(({ id }) => !past.includes(id)),
);
export const selectNotificationsLoaded = createSelector(selectNotificationsState, (state) => state.loaded);
