import { computed, effect, inject, type Signal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { selectLanguage } from '@core/store/global/global.selectors';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import type { LoadSource } from './load-state.component';

interface StoreLoad {
  /** Asks for the list of the organisation that the citizen is signed in to. */
  load(organisationTag: string): Action;
  /** The actions that mark its way, by the functions that make them. */
  begin: Action;
  success: Action;
  failure: Action;
  /** What the store holds; after a failed load an earlier list stays on the page. */
  list: Signal<readonly unknown[]>;
}

/**
 * For a list that several pages share through the store: loads it now and again whenever the organisation or
 * the language changes, and tells `app-load-state` how that goes, whichever page asked.
 */
export const injectStoreLoad = ({ load, begin, success, failure, list }: StoreLoad): LoadSource => {
  const store = inject(Store);
  const language = store.selectSignal(selectLanguage);
  const organisation = store.selectSignal(selectAuthOrg);
  const state = signal<'loading' | 'loaded' | 'failed'>('loading');
  const hasFailed = computed(() => state() === 'failed' && !list().length);

  const reload = () => {
    const tag = organisation();
    if (tag) store.dispatch(load(tag));
  };

  inject(Actions)
    .pipe(ofType(begin.type, success.type, failure.type), takeUntilDestroyed())
    .subscribe(({ type }) => {
      if (type === begin.type) state.set('loading');
      else state.set(type === success.type ? 'loaded' : 'failed');
    });
  effect(() => {
    if (language() && organisation()) untracked(reload);
  });

  return {
    isLoading: () => state() === 'loading',
    hasValue: () => state() !== 'loading',
    error: hasFailed,
    reload,
  };
};
