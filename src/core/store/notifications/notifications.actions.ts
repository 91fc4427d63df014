/*
 * Defines the actions for notices, which come in two ways: the whole list through getNotifications
 * and setNotifications, or a single one through getNotificationById and addNotification. Only the
 * single load has an error action.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type { Notice } from '@models';
import { createAction, props } from '@ngrx/store';

export const getNotifications = createAction('[Notifications] - Get Notifications');
export const getNotificationsSuccess = createAction('[Notifications] - Get Notifications Success');
export const setNotifications = createAction(
  '[Notifications] - Set Notifications',
  props<{ notifications: Notice[] }>(),
);
export const getNotificationById = createAction(
  '[Notifications] - Get Notification by ID',
  props<{ id: string }>(),
);
export const getNotificationByIdSuccess = createAction('[Notifications] - Get Notification by ID Success');
export const getNotificationByIdError = createAction(
  '[Notifications] - Get Notification by ID Error',
  props<{ error: HttpErrorResponse }>(),
);
/**
 * The reducer replaces a notice with the same id, else appends it.
 */
export const addNotification = createAction(
  '[Notifications] - Add Notification',
  props<{ notification: Notice }>(),
);
