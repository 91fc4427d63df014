import { DOCUMENT, type Injector, type Type } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, map, type Observable, tap } from 'rxjs';
import { Sessions } from './auth/session';
import { MessageService } from './message/message.service';

/**
 * Opens a dialog whose code, and that of dialogs as such, loads when first needed. It opens on subscription;
 * a caller that unsubscribes while the code is still loading gets no dialog, nor does one who signs out or changes
 * towns. A failed load is told to the citizen, and is an error.
 */
export const openLazyDialog = <Component, Result = unknown, Data = unknown>(
  injector: Injector,
  loadComponent: () => Promise<Type<Component>>,
  config?: MatDialogConfig<Data>,
): Observable<MatDialogRef<Component, Result>> =>
  defer(() => Promise.all([import('@angular/material/dialog'), loadComponent()])).pipe(
    tap({ error: (failure) => injector.get(MessageService).failure(failure, 'common.loadError') }),
    injector.get(Sessions).hold().untilEnded(),
    map(([{ MatDialog }, component]) =>
      injector.get(MatDialog).open<Component, Data, Result>(component, config),
    ),
  );

/** Closes every dialog and action sheet. Their code is there when one is open, and else stays unloaded. */
export const closeDialogs = async (injector: Injector): Promise<void> => {
  const page = injector.get(DOCUMENT);
  if (page.querySelector('mat-dialog-container')) {
    const { MatDialog } = await import('@angular/material/dialog');
    injector.get(MatDialog).closeAll();
  }
  if (page.querySelector('mat-bottom-sheet-container')) {
    const { MatBottomSheet } = await import('@angular/material/bottom-sheet');
    injector.get(MatBottomSheet).dismiss();
  }
};
