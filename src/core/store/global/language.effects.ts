/*
 * Chooses the language at the start and carries later changes outwards. The root init action leads
 * to initLanguage, which takes the stored code, else the browser's, or on a native platform asks
 * the device; these ways end in setLanguage. That action writes storage and loads the texts, and
 * the translate service's change event then marks the page. resetLanguage measures the current
 * language against those the organisation offers, while saveLanguage and the effect for new
 * profiles send a choice on through updateProfile.
 */
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { WINDOW } from '@core/services/window';
import { NuvikLang } from '@models';
import { Actions, createEffect, ofType, ROOT_EFFECTS_INIT } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  from,
  ignoreElements,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { selectIsAuthenticated } from '../auth/auth.selectors';
import { updateProfile } from '../user/user.actions';
import { selectProfile } from '../user/user.selectors';
import * as GlobalActions from './global.actions';
import { selectLanguage, selectOrganisationConfiguration } from './global.selectors';

/** All that decides on the language. */
const selectLanguageChoice = createSelector({
  isAuthenticated: selectIsAuthenticated,
  profile: selectProfile,
  configuration: selectOrganisationConfiguration,
  language: selectLanguage,
});

/**
 * Stored and detected codes are checked against this list, but setLanguage$ checks against the
 * values of NuvikLang, so a further language must be known to both.
 */
const supported = ['en', 'fr'];

/** The language of a device or browser, when the program speaks it; else English. */
const chooseLanguage = (deviceLanguage: string): string => {
  // The region and the case do not count: 'fr-CA' and 'FR' both become 'fr', while 'de-DE' becomes
  // 'de' and ends in English.
  const code = deviceLanguage.slice(0, 2).toLowerCase();
  if (supported.includes(code)) return code;
  console.warn(`unsupported device language '${code}', using default language 'en'`);
  return NuvikLang.EN;
};

/** Settles the language at the start, and keeps storage, translations, dates and profile in step with it. */
@Injectable()
export class LanguageEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);

  /** Gives a profile without a language the current one, once for each user. */
  initLangPreference$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      switchMap(() => this.store.select(selectLanguageChoice)),
      mergeMap(({ isAuthenticated, profile, language }) =>
        isAuthenticated && profile && language && !profile.preferences?.language
          ? [{ user: profile._id, language }]
          : [],
      ),
      distinctUntilChanged((before, now) => before.user === now.user),
      map(({ language }) => updateProfile({ payload: { preferences: { language } } })),
    ),
  );

  initLang$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ROOT_EFFECTS_INIT),
      map(() => GlobalActions.initLanguage()),
    ),
  );

  initLangEffect$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.initLanguage),
      map(() => {
        const stored = this.window.localStorage.getItem('nuvik-language');
        // A stored code outside the list, such as 'de', counts as none, and detection goes on.
        if (stored && supported.includes(stored)) return GlobalActions.setLanguage({ language: stored });
        return Capacitor.isNativePlatform()
          ? GlobalActions.initLanguageFromMobile()
          : GlobalActions.setLanguage({ language: chooseLanguage(this.window.navigator.language) });
      }),
    ),
  );

  /**
   * The plugin is imported only when this action comes. A failed import and a failed call both end
   * in English, and the catch sits on the inner stream so that the effect goes on listening.
   */
  initLangFromMobile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.initLanguageFromMobile),
      switchMap(() =>
        from(import('@capacitor/device').then(({ Device }) => Device.getLanguageCode())).pipe(
          map(({ value }) => chooseLanguage(value)),
          catchError(() => of(NuvikLang.EN)),
        ),
      ),
      map((language) => GlobalActions.setLanguage({ language })),
    ),
  );

  /** Where the texts cannot be read, the language goes back to the one on screen. */
  setLanguage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.setLanguage),
      map(({ language }) => language),
      tap((language) => this.window.localStorage.setItem('nuvik-language', language)),
      filter((language) => Object.values<string>(NuvikLang).includes(language)),
      switchMap((language) => {
        // Taken before the switch, so that a failure can still name the language to return to.
        const shown = this.translate.getCurrentLang();
        // Success dispatches nothing, as the loaded texts are ignored. If 'fr' fails while 'en' is
        // shown, setLanguage with 'en' follows and also puts 'en' back into storage. A failure of
        // the shown language itself ends quietly, which keeps the return from dispatching itself
        // again.
        return this.translate.use(language).pipe(
          ignoreElements(),
          catchError(() =>
            shown && shown !== language
              ? of(GlobalActions.setLanguage({ language: shown }), GlobalActions.refreshOrganisation())
              : EMPTY,
          ),
        );
      }),
    ),
  );

  /**
   * The stream emits language events, not actions, hence dispatch: false.
   */
  markPage$ = createEffect(
    () =>
      this.translate.onLangChange.pipe(tap(({ lang }) => (this.window.document.documentElement.lang = lang))),
    { dispatch: false },
  );

  /**
   * Only passes the choice to the profile; this effect does not touch storage or texts, which
   * change through setLanguage.
   */
  saveLanguage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.saveLanguage),
      map(({ language }) => updateProfile({ payload: { preferences: { language } } })),
    ),
  );

  /**
   * Each reset waits until the profile, the configured languages with a default, and a current
   * language are there, then decides once: without take(1) every later change of these would
   * decide again.
   */
  detectLang$ = createEffect(() =>
    this.actions$.pipe(
      ofType(GlobalActions.resetLanguage),
      mergeMap(() =>
        this.store.select(selectLanguageChoice).pipe(
          mergeMap(({ profile, configuration, language: current }) => {
            const languages = configuration?.lang;
            return profile && languages?.available && languages.default && current
              ? [{ preferred: profile.preferences?.language, current, ...languages }]
              : [];
          }),
          take(1),
        ),
      ),
      mergeMap(({ preferred, current, available, default: fallback }) => {
        // The profile's language goes before the current one, and each counts only if it is
        // offered. With ['fr'] available, no preference and 'en' current, neither fits and the
        // default is set.
        const wanted = [preferred, current].find((language) => language && available.includes(language));
        const language = wanted ?? fallback;
        // The organisation has come in the language before.
        return language === current
          ? []
          : [GlobalActions.setLanguage({ language }), GlobalActions.refreshOrganisation()];
      }),
    ),
  );
}
