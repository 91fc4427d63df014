import type { Injector } from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { type AddMemberSelectionData, memberDialogSize } from './add-member-data';

/** Lets the citizen add somebody to the family. */
export const openAddFamilyMember = (injector: Injector, data: AddMemberSelectionData) =>
  openLazyDialog(
    injector,
    () =>
      import('./add-family-member-selection-dialog.component').then(
        (m) => m.AddFamilyMemberSelectionDialogComponent,
      ),
    { ...memberDialogSize, data },
  );
