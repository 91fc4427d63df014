import { inject, Injector } from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import type { CalendarEvent } from '@models';

/** A way to show all about one event. */
export const injectEventDetails = () => {
  const injector = inject(Injector);
  return (event: CalendarEvent): void => {
    openLazyDialog(
      injector,
      () => import('./event-details-dialog.component').then((m) => m.EventDetailsDialogComponent),
      { autoFocus: false, panelClass: ['nuvik-dialog', 'nuvik-dialog--md'], data: { event } },
    ).subscribe();
  };
};
