import { inject } from '@angular/core';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import type { OrganisationConfiguration } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { SelectOption } from '@shared/forms/select/select-option';

/** What a town asks of those who add somebody to the family. */
export const injectFamilyOptions = ({ family }: OrganisationConfiguration) => {
  const translate = inject(TranslateService);
  const town = inject(Store).selectSignal(selectAuthOrg);
  return {
    familyLinks: (family?.links ?? []).map((value): SelectOption<string> => ({
      value,
      label: translate.instant(`user-cards.family.create.link.${value.toLowerCase()}`),
    })),
    /** HTML. */
    instructions: family?.instructions?.[translate.getCurrentLang() ?? ''],
    /** This town speaks of the proofs alone, so its instructions stand beside them. */
    isLorimont: () => town() === 'LORIMONT',
  };
};
