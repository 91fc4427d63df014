import { inject, Injector } from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import type { ServiceState } from '@models';

/** A way to show all about one service. */
export const injectServiceDetails = () => {
  const injector = inject(Injector);
  return (service: ServiceState): void => {
    openLazyDialog(
      injector,
      () =>
        import('./service-state-detail-dialog.component').then((m) => m.ServiceStateDetailDialogComponent),
      { autoFocus: false, panelClass: ['nuvik-dialog', 'nuvik-dialog--md'], data: { service } },
    ).subscribe();
  };
};
