import { DOCUMENT, type Injector, type Type } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, filter, firstValueFrom, map, type Observable, of, tap } from 'rxjs';
import { Sessions } from './auth/session';
import { MessageService } from './message/message.service';

/** How many dialogs were asked for when one was last opened, and with which data. */
const openings = new WeakMap<Type<unknown>, { data?: string; asked: number }>();
let asked = 0;

/**
 * Opens a dialog whose code, and that of dialogs as such, loads when first needed. It opens on subscription;
 * a caller that unsubscribes while the code is still loading gets no dialog, nor does one who signs out or changes
 * towns. Nor does whoever asks for the same one again meanwhile, as with a double press. A failed load is told to the
 * citizen, and is an error.
 */
export const openLazyDialog = <Component, Result = unknown, Data = unknown>(
  injector: Injector,
  loadComponent: () => Promise<Type<Component>>,
  config?: MatDialogConfig<Data>,
): Observable<MatDialogRef<Component, Result>> =>
  defer(() => {
    const turn = ++asked;
    return Promise.all([import('@angular/material/dialog'), loadComponent(), turn]);
  }).pipe(
    tap({ error: (failure) => injector.get(MessageService).failure(failure, 'common.loadError') }),
    injector.get(Sessions).hold().untilEnded(),
    filter(([, component, turn]) => {
      const data = JSON.stringify(config?.data);
      const last = openings.get(component);
      if (last && last.asked >= turn && last.data === data) return false;
      openings.set(component, { data, asked });
      return true;
    }),
    map(([{ MatDialog }, component]) =>
      injector.get(MatDialog).open<Component, Data, Result>(component, config),
    ),
  );

/**
 * Closes every dialog and action sheet; a dialog only when what it may have to wait for is done. Their code is there
 * when one is open, and else stays unloaded. Resolves when no dialog is left: one that opens meanwhile, to tell what
 * came of the others, is the citizen's to close.
 */
export const closeDialogs = async (
  injector: Injector,
  whenDone: Observable<unknown> = of(undefined),
): Promise<void> => {
  const page = injector.get(DOCUMENT);
  if (page.querySelector('mat-bottom-sheet-container')) {
    const { MatBottomSheet } = await import('@angular/material/bottom-sheet');
    injector.get(MatBottomSheet).dismiss();
  }
  if (page.querySelector('mat-dialog-container')) {
    const { MatDialog } = await import('@angular/material/dialog');
    const dialogs = injector.get(MatDialog);
    const open = dialogs.openDialogs.toReversed();
    await firstValueFrom(whenDone);
    for (const dialog of open) if (dialogs.openDialogs.includes(dialog)) dialog.close();
    await firstValueFrom(dialogs.afterAllClosed);
  }
};
