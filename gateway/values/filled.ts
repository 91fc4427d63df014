/** Without the members that hold nothing. */
export const withoutGaps = <Entry extends object>(entry: Entry) =>
  Object.fromEntries(
    Object.entries(entry).filter(
      ([, value]) =>
        value !== null && value !== undefined && value !== '' && !(Array.isArray(value) && !value.length),
    ),
  ) as Partial<Entry>;
