import type { Injector } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { openLazyDialog } from '@core/services/lazy-dialog';
import type { LinkedAccount, SsoProvider } from '@models';
import type { Observable } from 'rxjs';

/** Opens the dialog that links, renews or unlinks the citizen's account; it closes with the linked account. */
export const openAccountLink = (
  injector: Injector,
  provider: Partial<SsoProvider>,
): Observable<MatDialogRef<unknown, LinkedAccount>> =>
  openLazyDialog<unknown, LinkedAccount>(
    injector,
    () =>
      import('./account-link-dialog/account-link-dialog.component').then((m) => m.AccountLinkDialogComponent),
    {
      panelClass: 'account-link-dialog',
      width: '36.25rem',
      maxWidth: '90vw',
      autoFocus: false,
      data: provider,
    },
  );
