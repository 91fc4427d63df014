import { selectVisibleOrganisations } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { Organisation } from '@models';
import { createSelector } from '@ngrx/store';

/** An organisation that the citizen keeps in the profile. */
export interface MyCityEntry extends Organisation {
  tag: string;
  order?: number;
}

/** "My cities" in the citizen's own order; those that are not offered any more are left out. */
export const selectMyCities = createSelector(
  selectProfile,
  selectVisibleOrganisations,
  (profile, visible): MyCityEntry[] =>
    (profile?.preferences?.organisations ?? []).flatMap(({ tag, order }) => {
      const organisation = visible.find((entry) => entry.tag === tag);
      return organisation ? [{ ...organisation, tag, order }] : [];
    }),
);

/** How a city reads in a list: "Lorimont, QC". */
export const cityLabel = ({ name, stateShortCode }: Organisation): string =>
  [name, stateShortCode].filter(Boolean).join(', ');

/** The names of the cities for a sentence, as HTML. */
export const formatOrgNames = (names: string[], and: string): string => {
  const bold = (text: string) => `<strong>${text}</strong>`;
  const last = names.slice(-1).map(bold);
  const others = names.length > 1 ? [bold(names.slice(0, -1).join(', ')), and] : [];
  return [...others, ...last].join(' ');
};
