/*
 * Judges the version of a phone app once somebody has signed in and opens the dialog that fits.
 * The path runs through the store: sign-in asks for the thresholds, the service's answer is
 * dispatched, and the update state that follows is compared with the thresholds of this platform.
 * The verdict is again an action, which one of the two dialog effects answers by loading its
 * component.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { WINDOW } from '@core/services/window';
import * as AppUpdateActions from '@core/store/app-update/app-update.actions';
import { selectAppUpdateState } from '@core/store/app-update/app-update.selectors';
import { selectIsAuthenticated } from '@core/store/auth/auth.selectors';
import type { AppUpdateConfig, AppUpdateThresholds } from '@models';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { exhaustMap, filter, map, switchMap, tap } from 'rxjs';
import { AppUpdateService } from './app-update.service';
import { judgeVersion } from './versions';

/**
 * Holds the app version for which the recommendation was last shown. With "1.10" stored, an app at
 * 1.10 is not asked again, but one at 1.11 is.
 */
const viewedKey = 'nuvik-rec-update-viewed';

/** Asks those who use an old phone app to update it, or makes them. */
@Injectable()
export class AppUpdateEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly updates = inject(AppUpdateService);
  private readonly injector = inject(Injector);
  private readonly storage = inject(WINDOW).localStorage;
  /**
   * Has to stand above the effects and below actions$: createEffect calls its function while the
   * fields are being set, and these functions read start$ at once.
   */
  private readonly start$ = this.actions$.pipe(ofType(ROOT_EFFECTS_INIT));

  /**
   * Asks again at each new sign-in, because the selector emits true anew after a sign-out. While
   * nobody is signed in, nothing is fetched.
   */
  appUpdateInit$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.store.select(selectIsAuthenticated)),
      filter(Boolean),
      map(() => AppUpdateActions.getAppUpdateConfig()),
    ),
  );

  /**
   * A newer request drops the answer to an older one. A failed read arrives as undefined, which is
   * dispatched like any other answer and then stopped by the filter in appUpdate$.
   */
  getAppUpdateConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.getAppUpdateConfig),
      switchMap(() => this.updates.getAppUpdateConfig()),
      map((appUpdateConfig) => AppUpdateActions.setAppUpdateConfig({ appUpdateConfig })),
    ),
  );

  /**
   * Each change of the update state is judged anew. With the thresholds 1.10 and 1.12, version 1.9
   * is forced, 1.11 gets the recommendation and 1.12 gets nothing.
   */
  appUpdate$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.store.select(selectAppUpdateState)),
      filter(({ appUpdateConfig }) => this.AppUpdateConfigIsValid(appUpdateConfig)),
      map(({ appVersion, appUpdateConfig }) => ({
        appVersion,
        need: judgeVersion(appVersion, this.getThresholds(appUpdateConfig)),
      })),
      filter(({ need }) => need !== 'none'),
      map(({ appVersion, need }) =>
        need === 'force'
          ? AppUpdateActions.openForceUpdateDialog()
          : AppUpdateActions.openRecommendUpdateDialog({ appVersion }),
      ),
    ),
  );

  /**
   * Waiting for afterClosed keeps the inner stream alive, so exhaustMap ignores further requests
   * while the dialog stands. Without it a second dialog could open on top of the first.
   */
  openForceUpdateDialog$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppUpdateActions.openForceUpdateDialog),
        exhaustMap(() =>
          openLazyDialog(
            this.injector,
            () =>
              import('./force-update-dialog/force-update-app-dialog.component').then(
                (m) => m.ForceUpdateAppDialogComponent,
              ),
            {
              maxWidth: '100vw',
              maxHeight: '100vh',
              width: '100%',
              height: '100%',
              panelClass: 'full-screen-modal',
              hasBackdrop: false,
              disableClose: true,
              // No way of the phone leads around it.
              closeOnNavigation: false,
              // disableClose covers Escape and the backdrop; this also turns down calls to close
              // the dialog from code.
              closePredicate: () => false,
            },
          ).pipe(switchMap((dialog) => dialog.afterClosed())),
        ),
      ),
    { dispatch: false },
  );

  /**
   * The version is stored as soon as the dialog has opened, not when it is closed. If loading
   * fails, nothing is stored and a later request can try again.
   */
  openRecommendUpdateDialog$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppUpdateActions.openRecommendUpdateDialog),
        filter(({ appVersion }) => this.storage.getItem(viewedKey) !== appVersion),
        exhaustMap(({ appVersion }) =>
          openLazyDialog(
            this.injector,
            () =>
              import('./recommend-update-dialog/recommend-update-dialog.component').then(
                (m) => m.RecommendUpdateDialogComponent,
              ),
            { panelClass: 'recommend-update-modal', autoFocus: false },
          ).pipe(tap(() => this.storage.setItem(viewedKey, appVersion))),
        ),
      ),
    { dispatch: false },
  );

  /**
   * Both thresholds are required. With just one of them set, neither dialog is opened.
   */
  AppUpdateConfigIsValid(config: AppUpdateConfig | null | undefined): boolean {
    const { forceUpdateOlderThan, recommendUpdateOlderThan } = this.getThresholds(config);
    return !!forceUpdateOlderThan && !!recommendUpdateOlderThan;
  }

  /**
   * In a browser the platform is "web", which gives an empty record, as does a missing config.
   * AppUpdateConfigIsValid then says no, so the web program is not asked to update.
   */
  private getThresholds(config: AppUpdateConfig | null | undefined): AppUpdateThresholds {
    const platform = Capacitor.getPlatform();
    return (platform === 'ios' || platform === 'android' ? config?.[platform] : undefined) ?? {};
  }
}
