import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WINDOW } from '@core/services/window';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { fromEvent } from 'rxjs';

/** The record that tells a browser's other tabs which city was chosen last. */
interface SelectedCityRecord {
  tag: string;
  name: string;
  /** ISO 8601, in UTC. */
  timestamp: string;
}

/** Loads the program anew when another tab has switched to another city. */
export const followOtherTabs = (): void => {
  const window = inject(WINDOW);
  const currentTag = inject(Store).selectSignal(selectOrganisationTag);
  let timer: ReturnType<typeof setTimeout> | undefined;

  fromEvent<StorageEvent>(window, 'storage')
    .pipe(takeUntilDestroyed())
    .subscribe(({ key, newValue }) => {
      if (key !== 'selectedCity' || !newValue) return;
      try {
        const record = JSON.parse(newValue) as Partial<SelectedCityRecord> | null;
        const current = currentTag();
        if (!record?.tag || !current || record.tag === current) return;
        clearTimeout(timer);
        timer = setTimeout(() => window.location.assign('/'), 100);
      } catch (error) {
        console.error('Error handling city change:', error);
      }
    });
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));
};
