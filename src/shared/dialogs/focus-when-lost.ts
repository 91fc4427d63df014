import { afterNextRender, ApplicationRef, type Injector } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';

/**
 * A closing dialog gives the focus back to the button that opened it. When that button is gone, as after the
 * deletion of its row, the keyboard goes on at `place`.
 */
export const focusWhenLost = (
  dialog: MatDialogRef<unknown>,
  injector: Injector,
  place: () => HTMLElement | undefined,
): void => {
  // The page itself may be gone by then.
  const application = injector.get(ApplicationRef).injector;
  dialog.afterClosed().subscribe(() =>
    afterNextRender(
      () => {
        if (document.activeElement === document.body) place()?.focus();
      },
      { injector: application },
    ),
  );
};
