import type { Injector, Type } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, map, type Observable } from 'rxjs';

/**
 * Opens a dialog whose code, and that of dialogs as such, loads when first needed. It opens on subscription;
 * a caller that unsubscribes while the code is still loading gets no dialog, and a failed load is an error.
 */
export const openLazyDialog = <Component, Result = unknown, Data = unknown>(
  injector: Injector,
  loadComponent: () => Promise<Type<Component>>,
  config?: MatDialogConfig<Data>,
): Observable<MatDialogRef<Component, Result>> =>
  defer(() => Promise.all([import('@angular/material/dialog'), loadComponent()])).pipe(
    map(([{ MatDialog }, component]) =>
      injector.get(MatDialog).open<Component, Data, Result>(component, config),
    ),
  );
