import { inject } from '@angular/core';
import { NotificationChannel } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { map, type Observable } from 'rxjs';

/** Tells what a channel still needs; emits whether the citizen chose to see to it. */
export const injectValidateChannelDialog = () => {
  const dialogs = inject(DialogsService);
  const translate = inject(TranslateService);

  return (channel: NotificationChannel): Observable<boolean> => {
    const isPush = channel === NotificationChannel.PUSH;
    const texts = 'dialogs.notificationChannelValidation';
    return dialogs
      .confirm({
        title: translate.instant(`${texts}.${channel}.title`),
        body: translate.instant(`${texts}.${channel}.body`),
        confirm: translate.instant(isPush ? 'common.close' : `${texts}.button`),
        cancel: false,
      })
      .pipe(map((isConfirmed) => isConfirmed && !isPush));
  };
};
