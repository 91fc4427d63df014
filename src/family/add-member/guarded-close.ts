import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { exhaustMap, filter, merge, Subject } from 'rxjs';

/** Keeps a form from being closed by accident: it asks first, and stays while it is being sent. */
export const injectGuardedClose = (isSending: () => boolean): (() => void) => {
  const dialog = inject(MatDialogRef);
  const dialogs = inject(DialogsService);
  const translate = inject(TranslateService);
  const wishes = new Subject<void>();

  dialog.disableClose = true;
  merge(wishes, dialog.backdropClick())
    .pipe(
      filter(() => !isSending()),
      exhaustMap(() =>
        dialogs.confirm({
          title: translate.instant('user-cards.family.create.confirm-dialog.title'),
          body: translate.instant('user-cards.family.create.confirm-dialog.body'),
          confirm: translate.instant('common.close'),
          isDestructive: true,
        }),
      ),
      takeUntilDestroyed(),
    )
    .subscribe((isConfirmed) => isConfirmed && dialog.close());

  return () => wishes.next();
};
