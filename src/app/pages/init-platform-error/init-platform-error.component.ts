/*
 * Repeats the initial loads that failed and leaves the page once the store shows them as mended. A
 * retry collects what failed, listens for the answers, and only then dispatches the requests. Two
 * waits run side by side: answer actions, success or error alike, shorten the loading list, while
 * the navigation depends on the store's errors and organisation.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Router } from '@angular/router';
import * as GlobalActions from '@core/store/global/global.actions';
import {
  selectAvailableAuthProviders,
  selectErrors,
  selectOrganisation,
  selectOrganisationsFailed,
} from '@core/store/global/global.selectors';
import { PlatformError } from '@core/store/global/global.state';
import { getNotifications } from '@core/store/notifications/notifications.actions';
import { getProfile, getProfileError, getProfileSuccess } from '@core/store/user/user.actions';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, take } from 'rxjs';

/**
 * `GET_CART` has no retry. Any other value added to `PlatformError` needs an entry in `retries`,
 * or the record does not compile.
 */
type RetriedError = Exclude<PlatformError, typeof PlatformError.GET_CART>;
type Retried = RetriedError | 'organisation';

/**
 * Joins both values, so that the final check tests errors and organisation from the same state.
 */
const selectOutcome = createSelector({ errors: selectErrors, organisation: selectOrganisation });

/** How each failed load is asked for again, and what ends the wait for it. */
const retries: Record<Retried, { ask: () => Action; answers: string[] }> = {
  [PlatformError.PROFILE]: { ask: getProfile, answers: [getProfileSuccess.type, getProfileError.type] },
  [PlatformError.NAVIGATION]: {
    ask: GlobalActions.getNavigation,
    answers: [GlobalActions.getNavigationSuccess.type, GlobalActions.getNavigationError.type],
  },
  [PlatformError.CONFIGURATION]: {
    ask: GlobalActions.getOrganisationConfiguration,
    answers: [
      GlobalActions.getOrganisationConfigurationSuccess.type,
      GlobalActions.getOrganisationConfigurationError.type,
    ],
  },
  organisation: {
    ask: GlobalActions.getOrganisation,
    answers: [GlobalActions.getOrganisationSuccess.type, GlobalActions.getOrganisationError.type],
  },
};

/**
 * The keys of `retries` decide, so the table alone says what can be repeated.
 */
const isRetried = (error: PlatformError): error is RetriedError => error in retries;

@Component({
  selector: 'app-init-platform-error',
  imports: [MatProgressSpinner, TranslatePipe],
  templateUrl: './init-platform-error.component.html',
  styleUrl: './init-platform-error.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InitPlatformErrorComponent {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly errors = this.store.selectSignal(selectErrors);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly hasNoOrganisations = this.store.selectSignal(selectOrganisationsFailed);
  private readonly providers = this.store.selectSignal(selectAvailableAuthProviders);

  /**
   * A list instead of a flag, because the loads end separately and in any order.
   */
  protected readonly actionsLoading = signal<Retried[]>([]);
  protected readonly loading = computed(() => this.actionsLoading().length > 0);

  protected retryInitPlatform(): void {
    const failed = this.errors();
    const retried: Retried[] = failed.filter(isRetried);
    // A missing organisation is recognised by its empty id, not by an entry among the errors.
    if (!this.organisation().id) retried.push('organisation');
    for (const error of failed.filter((entry) => !isRetried(entry)))
      console.warn(`Not loaded again: ${error}`);

    this.actionsLoading.set(retried);
    // One listener per distinct load: with profile listed twice, a single answer removes both
    // entries.
    for (const error of new Set(retried)) {
      this.actions$
        .pipe(ofType(...retries[error].answers), take(1), takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.actionsLoading.update((loading) => loading.filter((entry) => entry !== error)));
    }
    // Dispatched after the listeners are in place, since `Actions` does not replay: an earlier
    // answer would be missed and its entry would keep `loading` true.
    for (const error of retried) this.store.dispatch(retries[error].ask());
    this.loadTheRest();

    // `select` emits the current state at once, so this may navigate immediately if nothing
    // retriable is left and the organisation has an id.
    this.store
      .select(selectOutcome)
      .pipe(
        filter(({ errors, organisation }) => !errors.some(isRetried) && !!organisation.id),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ organisation: { entryRoute } }) => void this.router.navigateByUrl(entryRoute || '/'));
  }

  /** An outage seldom takes one load only; the page does not wait for these. */
  private loadTheRest(): void {
    // Notifications are requested on every retry, the rest only where the store lacks them or
    // their load failed.
    const { configuration, noticeCategories } = this.organisation();
    this.store.dispatch(getNotifications());
    if (this.hasNoOrganisations()) this.store.dispatch(GlobalActions.getOrganisations());
    if (!configuration?.features) this.store.dispatch(GlobalActions.getOrganisationFeaturesConfiguration());
    if (!noticeCategories) this.store.dispatch(GlobalActions.getOrganisationNoticeCategories());
    if (!this.providers()) this.store.dispatch(GlobalActions.getAvailableAuthProviders());
  }
}
