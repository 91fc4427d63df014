import { computed, inject, type Signal } from '@angular/core';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';

export interface Edition {
  town: string;
  language: string;
}

/** The town and the language of what a page reads: the `params` of its resource. Nothing until both are known. */
export const injectEdition = (): Signal<Edition | undefined> => {
  const tag = inject(Store).selectSignal(selectOrganisationTag);
  const currentLang = inject(TranslateService).currentLang;
  return computed(() => {
    const [town, language] = [tag(), currentLang()];
    return town && language ? { town, language } : undefined;
  });
};
