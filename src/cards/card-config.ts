/*
 * Gives the card views their settings and texts. Both functions call inject, so call them in an
 * injection context, such as a field initialiser.
 */
import { computed, inject, type Signal } from '@angular/core';
import { selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import type { CardConfig, CardType, LocalizedText } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';

/** How the organisation handles cards of the type. */
export const injectCardConfig = (type: () => CardType): Signal<CardConfig | undefined> => {
  const configuration = inject(Store).selectSignal(selectOrganisationConfiguration);
  // Reading type inside computed lets the result follow another card as well as a new
  // configuration.
  return computed(() => configuration()?.support?.cards?.find((config) => config.type === type()));
};

/** Reads the organisation's texts in the current language. */
export const injectTextOf = (): ((text: LocalizedText | undefined) => string) => {
  const language = inject(TranslateService).currentLang;
  return (text) => text?.[language() ?? ''] ?? '';
};
