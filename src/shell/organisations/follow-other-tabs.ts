import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SignInStorage } from '@core/services/auth/sign-in-storage';
import { Traffic } from '@core/services/traffic';
import { WINDOW } from '@core/services/window';
import { selectAuthState } from '@core/store/auth/auth.selectors';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { filter, fromEvent, merge, switchMap } from 'rxjs';

/** The record that tells a browser's other tabs which city was chosen last. */
interface SelectedCityRecord {
  tag: string;
  name: string;
  /** ISO 8601, in UTC. */
  timestamp: string;
}

/** Loads the program anew when another tab has switched to another city, once what the citizen does here is done. */
export const followOtherTabs = (): void => {
  const window = inject(WINDOW);
  const traffic = inject(Traffic);
  const signInStorage = inject(SignInStorage);
  const currentTag = inject(Store).selectSignal(selectOrganisationTag);
  const signIn = inject(Store).selectSignal(selectAuthState);

  const isElsewhere = ({ key, newValue }: StorageEvent): boolean => {
    if (key !== 'selectedCity' || !newValue) return false;
    try {
      const record = JSON.parse(newValue) as Partial<SelectedCityRecord> | null;
      const current = currentTag();
      return !!record?.tag && !!current && record.tag !== current;
    } catch (error) {
      console.error('Error handling city change:', error);
      return false;
    }
  };

  merge(
    fromEvent<StorageEvent>(window, 'storage').pipe(filter(isElsewhere)),
    // A page that the browser kept for the way back to it may have heard of nothing.
    fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
      filter(({ persisted }) => persisted && signInStorage.isOwn() && !signInStorage.readFor(signIn())),
    ),
  )
    .pipe(
      switchMap(() => traffic.whenDone()),
      takeUntilDestroyed(),
    )
    .subscribe(() => window.location.replace('/'));
};
