import { computed, inject, type Signal } from '@angular/core';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';

export interface Edition {
  town: string;
  language: string;
}

/**
 * The town and the language of what a page reads: the `params` of its resource. Nothing until both are known. It is
 * the language that requests name, which for a moment may be ahead of the texts on screen.
 */
export const injectEdition = (): Signal<Edition | undefined> => {
  const store = inject(Store);
  const tag = store.selectSignal(selectOrganisationTag);
  const chosen = store.selectSignal(selectLanguage);
  return computed(() => {
    const [town, language] = [tag(), chosen()];
    return town && language ? { town, language } : undefined;
  });
};
