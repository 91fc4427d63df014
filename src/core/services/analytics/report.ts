import { inject } from '@angular/core';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { GaService } from './ga.service';

/** One area's way to report what the citizen does, along with the name of the town where it is known. */
export const injectReport = (category: string) => {
  const analytics = inject(GaService);
  const organisationName = inject(Store).selectSignal(selectOrganisationName);

  return (name: string, label: string, details: Record<string, unknown> = {}): void => {
    const city = organisationName();
    analytics.event(name, {
      event_category: category,
      event_label: label,
      value: 1,
      ...(city && { city }),
      ...details,
    });
  };
};
