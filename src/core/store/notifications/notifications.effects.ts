/*
 * Loads notices into the store and shows a message when a single one cannot be read. Once an
 * organisation is signed in and a language is set, the whole list is requested, and again whenever
 * either changes. A single notice is requested by its id and joins the list through
 * addNotification.
 */
import { inject, Injectable } from '@angular/core';
import { firstMessage } from '@core/services/failure';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { MessageService } from '@core/services/message/message.service';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { answering } from '../action-sender';
import { selectSignedInOrg } from '../auth/auth.selectors';
import { untilSwitched } from '../auth/leaving';
import { unlessTranslated } from '../unless-translated';
import { selectLanguage } from '../global/global.selectors';
import * as NotificationsActions from './notifications.actions';

/** Notices belong to an organisation and a language. Those on screen stay until the others have come. */
const selectNoticesOwner = createSelector({ org: selectSignedInOrg, language: selectLanguage });

@Injectable()
export class NotificationsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly settingsService = inject(NotificationSettingsService);
  private readonly messages = inject(MessageService);

  /** At once: the first page waits for them, lest an emergency pushes it down. */
  initNotifications$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      switchMap(() => this.store.select(selectNoticesOwner)),
      filter(({ org, language }) => !!org && !!language),
      map(() => NotificationsActions.getNotifications()),
    ),
  );

  /**
   * A newer request takes the place of one under way, so an older list cannot overwrite a newer
   * one. The first action raises the loaded mark, the second replaces the list.
   */
  getNotifications$ = createEffect(() =>
    this.actions$.pipe(
      ofType(NotificationsActions.getNotifications),
      switchMap(() => this.settingsService.getNotifications().pipe(untilSwitched(this.store))),
      mergeMap((notifications) => [
        NotificationsActions.getNotificationsSuccess(),
        NotificationsActions.setNotifications({ notifications }),
      ]),
    ),
  );

  /**
   * An answer in a language no longer chosen is dropped before either action is made, so the store
   * gets neither the success nor the notice. A failure ends just this request, since it is caught
   * on the inner stream, and the next id is still served.
   */
  getNotificationById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(NotificationsActions.getNotificationById),
      switchMap((request) =>
        this.settingsService.getNotificationDetail(request.id).pipe(
          untilSwitched(this.store),
          unlessTranslated(this.store),
          mergeMap((notification) => [
            NotificationsActions.getNotificationByIdSuccess(),
            NotificationsActions.addNotification({ notification }),
          ]),
          catchError((error) => of(NotificationsActions.getNotificationByIdError({ error }))),
          answering(request),
        ),
      ),
    ),
  );

  /**
   * An empty message is filtered out, so such a failure shows nothing. The stream carries text,
   * not actions, hence dispatch: false.
   */
  showFailure$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(NotificationsActions.getNotificationByIdError),
        map(({ error }) => firstMessage(error)),
        filter(Boolean),
        tap((message) => this.messages.error(message)),
      ),
    { dispatch: false },
  );
}
