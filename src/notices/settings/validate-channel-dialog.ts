import { inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { NotificationChannel } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { ConfirmDialogComponent } from '@shared/dialogs/confirm-dialog/confirm-dialog.component';
import { map, type Observable } from 'rxjs';

/** Tells what a channel still needs; emits whether the citizen chose to see to it. */
export const injectValidateChannelDialog = () => {
  const dialog = inject(MatDialog);
  const translate = inject(TranslateService);

  return (channel: NotificationChannel): Observable<boolean> => {
    const isPush = channel === NotificationChannel.PUSH;
    const text = (key: string): string => translate.instant(key);
    const dialogRef = dialog.open(ConfirmDialogComponent, {
      panelClass: 'confirm-dialog',
      autoFocus: false,
      maxWidth: '450px',
      data: {
        title: text(`dialogs.notificationChannelValidation.${channel}.title`),
        body: text(`dialogs.notificationChannelValidation.${channel}.body`),
        buttons: {
          confirm: {
            text: text(isPush ? 'common.close' : 'dialogs.notificationChannelValidation.button'),
            class: 'nuvik-button nuvik-button--blue',
          },
        },
      },
    });
    dialogRef.componentInstance.onSubmit.subscribe((isConfirmed) => dialogRef.close(isConfirmed));
    return dialogRef.afterClosed().pipe(map((isConfirmed) => isConfirmed === true && !isPush));
  };
};
