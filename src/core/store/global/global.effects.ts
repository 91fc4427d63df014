/*
 * Turns the start of the app, store changes and request actions into server calls, and their
 * answers into actions for the reducer. The start effects watch the signed-in organisation and the
 * language and dispatch request actions when these change; the load effects pick those up. A load
 * takes the tag or language it needs from the store, calls its service and emits Success before
 * the set action, or a single Error action. Three effects dispatch nothing and act on messages,
 * the router and the page overlay instead.
 */
import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { ServiceStateService } from '@core/services/service-state/service-state.service';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { OrganisationService } from '@core/services/organisation/organisation.service';
import { PageOverlayService } from '@core/services/page-overlay.service';
import { phoneLimit } from '@core/services/screen/media-query';
import { WINDOW } from '@core/services/window';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { type Action, createSelector, Store } from '@ngrx/store';
import {
  catchError,
  endWith,
  filter,
  map,
  mergeMap,
  Observable,
  of,
  startWith,
  switchMap,
  take,
  tap,
  withLatestFrom,
} from 'rxjs';
import { logout, startSwitchOrganisationError } from '../auth/auth.actions';
import { selectAuthOrg, selectIsAuthenticated, selectSignedInOrg } from '../auth/auth.selectors';
import { untilSignedOut, untilSwitched } from '../auth/leaving';
import { inOwnTask } from '../in-own-task';
import { getProfileError } from '../user/user.actions';
import * as GlobalActions from './global.actions';
import { selectLanguage, selectOrganisation, selectOrganisationTag } from './global.selectors';

/** The menu belongs to an organisation and a language. */
const selectMenuOwner = createSelector({ org: selectSignedInOrg, language: selectLanguage });

/** The providers' names come in the language of the one who reads them. */
const selectProvidersReader = createSelector({
  isAuthenticated: selectIsAuthenticated,
  language: selectLanguage,
});

/** Pages without the chat widget. */
const quietPages = ['/login', '/registration', '/select-city'];

/** Loads the organisation and what belongs to it: at the start, after each sign-in and each switch. */
@Injectable()
export class GlobalEffects {
  /**
   * Field initialisers run from top to bottom and createEffect calls its function at once, so the
   * injected fields and start$ have to stay above the effects.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly organisationService = inject(OrganisationService);
  private readonly externalAuthService = inject(ExternalAuthService);
  private readonly serviceStateService = inject(ServiceStateService);
  private readonly messages = inject(MessageService);
  private readonly window = inject(WINDOW);
  private readonly overlay = inject(PageOverlayService);
  /**
   * NgRx dispatches ROOT_EFFECTS_INIT once the root effects are registered. Effects built on
   * start$ therefore begin when the load effects already listen, and their request actions are not
   * missed.
   */
  private readonly start$ = this.actions$.pipe(ofType(ROOT_EFFECTS_INIT));

  /**
   * The sidenav is open in the initial state; a native app or a window narrower than phoneLimit
   * closes it. The width is read once, at the start.
   */
  initSidenav$ = createEffect(() =>
    this.start$.pipe(
      filter(() => Capacitor.isNativePlatform() || this.window.innerWidth < phoneLimit),
      map(() => GlobalActions.closeSidenav()),
    ),
  );

  /** The towns to choose from can wait until the first page stands. */
  init$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.firstPage()),
      map(() => GlobalActions.getOrganisations()),
    ),
  );

  /**
   * On an organisation's own host, finds the record by subdomain without needing a sign-in.
   * withLatestFrom yields the organisation as it is when the answer arrives, not when the request
   * leaves, so a record that loaded meanwhile is noticed. If the lookup fails, the list of
   * organisations is requested instead.
   */
  initOrg$ = createEffect(() =>
    this.start$.pipe(
      filter(() => this.isOrganisationHost()),
      switchMap(() => this.organisationService.getSubdomain()),
      switchMap((subdomain) =>
        this.organisationService.getOrganisationBySubdomain(subdomain).pipe(
          withLatestFrom(this.store.select(selectOrganisation)),
          mergeMap(([organisation, current]): Action[] => {
            if (!organisation?.tag) return [];
            const isHost = GlobalActions.setIsGenericUrl({ isGenericUrl: false });
            // The full record of a signed-in user, colours included, may have come first.
            return current.id
              ? [isHost]
              : [
                  GlobalActions.setOrganisation({ organisation: { ...organisation, colour: undefined } }),
                  isHost,
                ];
          }),
          catchError(() => of(GlobalActions.getOrganisations())),
        ),
      ),
    ),
  );

  /**
   * Runs once per value of selectSignedInOrg, since select drops repeats. Empty values are
   * filtered only after that, so the sequence 'a', none, 'a' loads everything twice. The loads run
   * side by side.
   */
  initPlatform$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.store.select(selectSignedInOrg)),
      filter(Boolean),
      mergeMap(() => [
        GlobalActions.getOrganisation(),
        GlobalActions.getOrganisationConfiguration(),
        GlobalActions.getOrganisationNoticeCategories(),
        GlobalActions.resetLanguage(),
        GlobalActions.getOrganisationFeaturesConfiguration(),
      ]),
    ),
  );

  initAvailableAuthProviders$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.store.select(selectProvidersReader)),
      inOwnTask(),
      filter(({ isAuthenticated, language }) => isAuthenticated && !!language),
      map(() => GlobalActions.getAvailableAuthProviders()),
    ),
  );

  /**
   * A menu is loaded per pair of organisation and language: 'a' without a language sends nothing,
   * 'a' with 'fr' sends one request, and a change to 'en' sends another.
   */
  initNavigation$ = createEffect(() =>
    this.start$.pipe(
      switchMap(() => this.store.select(selectMenuOwner)),
      inOwnTask(),
      filter(({ org, language }) => !!org && !!language),
      map(() => GlobalActions.getNavigation()),
    ),
  );

  /**
   * The whole url is compared, not its beginning: '/login' hides the chat widget, '/login/help'
   * shows it.
   */
  showChatbot$ = createEffect(() =>
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ url }) => GlobalActions.setShowChatbot({ show: !quietPages.includes(url) })),
    ),
  );

  /**
   * catchError sits on the inner request, here and in the other loads: an error reaching the outer
   * stream would end it, while this way the effect goes on to serve the next request action.
   */
  getOrgs$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisations),
      mergeMap(() =>
        this.organisationService.getOrganisations().pipe(
          map((organisations) => GlobalActions.getOrganisationsSuccess({ organisations })),
          catchError((error) => of(GlobalActions.getOrganisationsError({ error }))),
        ),
      ),
    ),
  );

  getOrgsSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisationsSuccess),
      map(({ organisations }) => GlobalActions.setOrganisations({ organisations })),
    ),
  );

  getOrgFromAuth$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisation),
      mergeMap(() =>
        this.organisationService.getOrganisationFromAuth().pipe(
          mergeMap((organisation) => [
            GlobalActions.getOrganisationSuccess(),
            GlobalActions.setOrganisation({ organisation }),
          ]),
          catchError((error) => of(GlobalActions.getOrganisationError({ error }))),
          untilSwitched(this.store),
        ),
      ),
    ),
  );

  /**
   * Unlike getOrgFromAuth$ this asks by tag. selectOrganisationTag falls back to the signed-in
   * organisation, so a refresh can also run when the first load of the record failed.
   */
  refreshOrg$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.refreshOrganisation),
      mergeMap(() =>
        this.first(selectOrganisationTag).pipe(
          switchMap((tag) => this.organisationService.getOrganisationByTag(tag)),
          mergeMap((organisation) => [
            GlobalActions.getOrganisationSuccess(),
            GlobalActions.setOrganisation({ organisation }),
          ]),
          catchError((error) => of(GlobalActions.getOrganisationError({ error }))),
          untilSwitched(this.store),
        ),
      ),
    ),
  );

  /**
   * The answer may come before or after that of getOrgFromAuth$. The reducer merges both into one
   * organisation, so neither wipes the members that only the other brings.
   */
  getOrgConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisationConfiguration),
      mergeMap(() =>
        this.forSignedInOrg((tag) =>
          this.organisationService.getOrganisationConfiguration(tag).pipe(
            mergeMap((configuration) => [
              GlobalActions.getOrganisationConfigurationSuccess(),
              GlobalActions.setOrganisationConfiguration({ configuration }),
            ]),
            catchError((error) => of(GlobalActions.getOrganisationConfigurationError({ error }))),
          ),
        ),
      ),
    ),
  );

  /**
   * A failure here is shown as a message by showServerMessage$ and does not enter the list of
   * platform errors.
   */
  getOrgFeaturesConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisationFeaturesConfiguration),
      mergeMap(() =>
        this.forSignedInOrg((tag) =>
          this.organisationService.getOrganisationFeaturesConfiguration(tag).pipe(
            mergeMap((features) => [
              GlobalActions.getOrganisationFeaturesConfigurationSuccess(),
              GlobalActions.setOrganisationFeaturesConfiguration({ features }),
            ]),
            catchError((error) => of(GlobalActions.getOrganisationFeaturesConfigurationError({ error }))),
          ),
        ),
      ),
    ),
  );

  getNoticeCategories$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getOrganisationNoticeCategories),
      switchMap(() =>
        this.first(selectLanguage).pipe(
          switchMap((language) => this.organisationService.getNoticeCategories(language)),
          mergeMap((noticeCategories) => [
            GlobalActions.getOrganisationNoticeCategoriesSuccess(),
            GlobalActions.setNoticeCategorie({ noticeCategories }),
          ]),
          catchError((error) => of(GlobalActions.getOrganisationNoticeCategoriesError({ error }))),
          untilSwitched(this.store),
        ),
      ),
    ),
  );

  /**
   * A successful run emits startNavLoading, getNavigationSuccess, setNavigation, stopNavLoading; a
   * failed one startNavLoading, getNavigationError, stopNavLoading. endWith has to stay below
   * catchError and untilSwitched, so that the flag is cleared whichever way the stream above
   * completes. A run that switchMap drops for a newer one sends no stop, and navLoading stays true
   * until the newer run ends.
   */
  getNavigation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getNavigation),
      switchMap(() =>
        this.first(selectAuthOrg).pipe(
          switchMap((tag) => this.organisationService.getOrganisationNavigation(tag)),
          mergeMap((navigation) => [
            GlobalActions.getNavigationSuccess(),
            GlobalActions.setNavigation({ navigation }),
          ]),
          catchError((error) => of(GlobalActions.getNavigationError({ error }))),
          untilSwitched(this.store),
          startWith(GlobalActions.startNavLoading()),
          endWith(GlobalActions.stopNavLoading()),
        ),
      ),
    ),
  );

  getAvailableAuthProviders$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getAvailableAuthProviders),
      mergeMap(() =>
        this.externalAuthService.getAvailableProviders().pipe(
          mergeMap((providers) => [
            GlobalActions.getAvailableAuthProvidersSuccess(),
            GlobalActions.setAvailableAuthProviders({ providers }),
          ]),
          catchError((error) => of(GlobalActions.getAvailableAuthProvidersError({ error }))),
        ),
      ),
      untilSignedOut(this.actions$),
    ),
  );

  getServices$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.getServices),
      switchMap(() =>
        this.serviceStateService.getServices().pipe(
          mergeMap((services) => [
            GlobalActions.getServicesSuccess(),
            GlobalActions.setServices({ services }),
          ]),
          catchError((error) => of(GlobalActions.getServicesError({ error }))),
          untilSwitched(this.store),
        ),
      ),
    ),
  );

  /**
   * dispatch: false is essential: tap passes the error action on, and dispatching it again would
   * trigger this same effect without end. If firstMessage finds no text, nothing is shown.
   */
  showServerMessage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(GlobalActions.getOrganisationFeaturesConfigurationError, GlobalActions.getServicesError),
        tap(({ error }) => {
          const message = firstMessage(error);
          if (message) this.messages.error(message);
        }),
      ),
    { dispatch: false },
  );

  /**
   * The route is read at the moment of the action, so the organisation must be in the store before
   * navigateToEntryRoute is dispatched. Without an entryRoute the user lands on '/'.
   */
  navigateToEntryRoute$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(GlobalActions.navigateToEntryRoute),
        withLatestFrom(this.store.select(selectOrganisation)),
        tap(([, { entryRoute }]) => void this.router.navigateByUrl(entryRoute || '/')),
      ),
    { dispatch: false },
  );

  /** A switch ends with the new organisation set up, where it began, on the error page, or signed out. */
  releasePage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(
          logout,
          startSwitchOrganisationError,
          getProfileError,
          GlobalActions.setOrganisationConfiguration,
          GlobalActions.getOrganisationError,
          GlobalActions.getOrganisationConfigurationError,
          GlobalActions.getNavigationError,
        ),
        tap(() => this.overlay.stop()),
      ),
    { dispatch: false },
  );

  /**
   * Needs a host name of at least three parts: 'a.b.c' gives the label 'a' and two others and
   * passes, while 'b.c' leaves one other and 'localhost' none, so both fail. The two markers are
   * looked for anywhere in the first part, and port 4200 is excluded as well.
   */
  private isOrganisationHost(): boolean {
    const { hostname, port } = this.window.location;
    const [label, ...others] = hostname.split('.');
    return others.length > 1 && !label.includes('-vell') && !label.includes('plus') && port !== '4200';
  }

  /** Emits once the first page shows, and the browser has nothing better to do. */
  private firstPage(): Observable<unknown> {
    // setTimeout stands in for browsers without requestIdleCallback; called with no delay, it
    // still runs the callback in a later task.
    const { requestIdleCallback = setTimeout } = this.window;
    return this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      take(1),
      switchMap(
        () => new Observable<void>((subscriber) => void requestIdleCallback(() => subscriber.next())),
      ),
    );
  }

  /** The first value that is set, for one request. */
  private first<Value>(selector: (state: object) => Value): Observable<NonNullable<Value>> {
    // Waits rather than fails: falsy values are skipped, so a request that needs a tag goes out
    // when the tag appears. take(1) then ends the subscription, and a later change of the value
    // does not repeat the request.
    return this.store.select(selector).pipe(
      filter((value): value is NonNullable<Value> => !!value),
      take(1),
    );
  }

  /**
   * There is no catchError here, so load has to turn its own errors into an Error action, as both
   * callers do. untilSwitched comes last and so covers the wait for the tag as well as the
   * request.
   */
  private forSignedInOrg(load: (tag: string) => Observable<Action>): Observable<Action> {
    return this.first(selectAuthOrg).pipe(switchMap(load), untilSwitched(this.store));
  }
}
