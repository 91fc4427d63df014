import { inject, Injectable } from '@angular/core';
import { firstMessage } from '@core/services/failure';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { MessageService } from '@core/services/message/message.service';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, combineLatest, filter, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { selectSignedInOrg } from '../auth/auth.selectors';
import { untilSwitched } from '../auth/leaving';
import { languageChanges } from '../language-changes';
import * as NotificationsActions from './notifications.actions';

@Injectable()
export class NotificationsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly settingsService = inject(NotificationSettingsService);
  private readonly messages = inject(MessageService);

  initNotifications$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      switchMap(() => combineLatest([this.store.select(selectSignedInOrg), languageChanges(this.translate)])),
      filter(([org]) => !!org),
      mergeMap(() => [
        NotificationsActions.setNotifications({ notifications: [] }),
        NotificationsActions.getNotifications(),
      ]),
    ),
  );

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

  getNotificationById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(NotificationsActions.getNotificationById),
      switchMap(({ id }) =>
        this.settingsService.getNotificationDetail(id).pipe(
          untilSwitched(this.store),
          mergeMap((notification) => [
            NotificationsActions.getNotificationByIdSuccess(),
            NotificationsActions.addNotification({ notification }),
          ]),
          catchError((error) => of(NotificationsActions.getNotificationByIdError({ error }))),
        ),
      ),
    ),
  );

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
