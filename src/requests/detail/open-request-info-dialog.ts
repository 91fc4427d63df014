/*
 * Opens the details of one request in a dialog, typed so that its data must match what the dialog
 * component injects.
 */
import type { MatDialog } from '@angular/material/dialog';
import type { CitizenRequest } from '@models';
import { RequestInfoDialogComponent, type RequestInfoDialogData } from './request-info-dialog.component';

export const openRequestInfoDialog = (dialog: MatDialog, request: CitizenRequest): void => {
  // Focus goes to the dialog itself rather than to its first focusable element.
  dialog.open<RequestInfoDialogComponent, RequestInfoDialogData>(RequestInfoDialogComponent, {
    data: { request },
    panelClass: ['request-info-dialog-panel', 'fullscreen-dialog'],
    autoFocus: 'dialog',
  });
};
