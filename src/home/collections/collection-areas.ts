import { computed, inject } from '@angular/core';
import { selectOrganisationAreas, selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectAreasPreferences } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { SelectOption } from '@shared/forms/select/select-option';

/** The option that takes a choice back. */
export const notSelected = 'not-selected';

/** The collection areas of the current town, and the one that the citizen has chosen there. */
export const injectCollectionAreas = () => {
  const store = inject(Store);
  const translate = inject(TranslateService);
  const tag = store.selectSignal(selectOrganisationTag);
  const areas = store.selectSignal(selectOrganisationAreas);
  const preferences = store.selectSignal(selectAreasPreferences);
  const noChoice = translate.translate('components.collections.collection-area-selector.not-selected');

  const selected = computed(() => preferences()?.find(({ organisation }) => organisation === tag())?.area);

  return {
    areas: computed(() => areas() ?? []),
    options: computed((): SelectOption<string>[] => [
      ...(areas() ?? []).map(({ id, name }) => ({ value: id, label: name })),
      { value: notSelected, label: noChoice() },
    ]),
    /** The chosen option, which may be that of no area. */
    selected,
    preferred: computed(() => areas()?.find(({ id }) => id === selected())),
  };
};
