import type { UserPreferences } from '@models';

/**
 * Lays the changes over the preferences as they are at this moment. Name only what changes: a whole copy from
 * earlier on would bring back what was changed since, maybe in another tab.
 */
export const mergePreferences = (
  current: UserPreferences | undefined,
  { areas, reminders, ...changes }: UserPreferences,
): UserPreferences => ({
  ...current,
  ...changes,
  ...(areas && { areas: mergeAreas(current?.areas, areas) }),
  ...(reminders && {
    reminders: [
      ...(current?.reminders ?? []).filter(({ type }) => !reminders.some((changed) => changed.type === type)),
      ...reminders,
    ],
  }),
});

/** One choice for each organisation, which keeps its place. */
const mergeAreas = (
  current: NonNullable<UserPreferences['areas']> = [],
  changed: NonNullable<UserPreferences['areas']>,
) => {
  const tags = current.map(({ organisation }) => organisation);
  return [
    ...current.map((area) => changed.find(({ organisation }) => organisation === area.organisation) ?? area),
    ...changed.filter(({ organisation }) => !tags.includes(organisation)),
  ];
};
