import { inject, linkedSignal, type Signal, untracked } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { selectLanguage } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import type { LoadSource } from '@shared/load-state/load-state.component';
import { map, type Observable, of, tap } from 'rxjs';

interface RecordSource<Item> {
  /** Looks the record up in what the store holds. */
  find(id: string): Item | undefined;
  /** Asks for a record that the store lacks; null when there is none. */
  fetch(id: string, organisationTag: string): Observable<Item | null>;
}

interface OpenedRecord<Item> {
  item: Signal<Item | undefined>;
  load: LoadSource;
}

/**
 * The one record that the page's address names. It comes from the store's list or is fetched, and is fetched anew
 * in another language. Once shown it stays, even when a later list no longer holds it.
 */
export const injectOpenedRecord = <Item extends object>({
  find,
  fetch,
}: RecordSource<Item>): OpenedRecord<Item> => {
  const store = inject(Store);
  const language = store.selectSignal(selectLanguage);
  const organisation = store.selectSignal(selectAuthOrg);
  const id = toSignal(inject(ActivatedRoute).paramMap.pipe(map((parameters) => parameters.get('id') ?? '')), {
    requireSync: true,
  });
  let listLanguage = untracked(language);

  const load = rxResource({
    params: () => {
      const org = organisation();
      return org ? { id: id(), org, language: language() } : undefined;
    },
    stream: ({ params }): Observable<Item | null> => {
      const stored = untracked(() => find(params.id));
      if (stored && params.language === listLanguage) return of(stored);
      return fetch(params.id, params.org).pipe(tap(() => (listLanguage = params.language)));
    },
  });

  const item = linkedSignal<{ key: string; current?: Item }, Item | undefined>({
    source: () => ({
      key: `${organisation()} ${id()}`,
      current: find(id()) ?? (load.hasValue() ? load.value() : undefined) ?? undefined,
    }),
    computation: ({ key, current }, previous) =>
      current ?? (previous?.source.key === key ? previous.value : undefined),
  });

  return { item: item.asReadonly(), load };
};
