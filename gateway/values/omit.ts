export const omit = <Entry extends object, Member extends keyof Entry>(entry: Entry, ...members: Member[]) =>
  Object.fromEntries(Object.entries(entry).filter(([name]) => !members.includes(name as Member))) as Omit<
    Entry,
    Member
  >;
