import { computed, inject } from '@angular/core';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { selectOrganisationAreas, selectOrganisationTag } from '@core/store/global/global.selectors';
import {
  updateAreasPreferences,
  updateAreasPreferencesSuccess,
  updateProfileError,
  updateProfileSuccess,
} from '@core/store/user/user.actions';
import { selectAreasPreferences } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { SelectOption } from '@shared/forms/select/select-option';

/** The option that takes a choice back. */
export const notSelected = 'not-selected';

/** The collection areas of the current town, and the one that the citizen has chosen there. */
export const injectCollectionAreas = () => {
  const store = inject(Store);
  const sender = inject(ActionSender);
  const messages = inject(MessageService);
  const translate = inject(TranslateService);
  const tag = store.selectSignal(selectOrganisationTag);
  const areas = store.selectSignal(selectOrganisationAreas);
  const preferences = store.selectSignal(selectAreasPreferences);
  const noChoice = translate.translate('components.collections.collection-area-selector.not-selected');

  const selected = computed(() => preferences()?.find(({ organisation }) => organisation === tag())?.area);

  let saved: string | undefined;
  let unsaved = 0;
  const choose = (areaId?: string): void => {
    const org = tag();
    if (!org) return;
    if (!unsaved++) saved = selected();
    sender
      .send(updateAreasPreferences({ areaId }), updateProfileSuccess, updateProfileError)
      .subscribe((answer) => {
        unsaved--;
        if (!('error' in answer)) {
          saved = areaId;
          return;
        }
        messages.failure(answer.error);
        // A later choice counts more.
        if (!unsaved) store.dispatch(updateAreasPreferencesSuccess({ org, areaId: saved }));
      });
  };

  return {
    areas: computed(() => areas() ?? []),
    options: computed((): SelectOption<string>[] => [
      ...(areas() ?? []).map(({ id, name }) => ({ value: id, label: name })),
      { value: notSelected, label: noChoice() },
    ]),
    /** The chosen option, which may be that of no area. */
    selected,
    /** Counts at once, and is taken back when it cannot be saved. */
    choose,
    preferred: computed(() => areas()?.find(({ id }) => id === selected())),
    /** One was chosen, and the town's areas have yet to come. */
    isAwaited: computed(() => !areas() && !!selected() && selected() !== notSelected),
  };
};
