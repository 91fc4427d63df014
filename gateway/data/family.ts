import type { FamilyTie, Person } from './person';

const opposite: Record<string, string> = { CHILD: 'PARENT', PARENT: 'CHILD' };

/** Records the link at both ends; the other person sees it the other way round. */
export function linkFamily(
  source: Person,
  member: Person,
  link: string,
  state: Pick<FamilyTie, 'familyApproved' | 'cityApproved'>,
) {
  const record = (owner: Person, other: Person, kind: string, isSource: boolean) => {
    owner.family = owner.family.filter((tie) => tie.member !== other.profile._id);
    owner.family.push({ member: other.profile._id, link: kind, isSource, deleted: false, ...state });
  };
  record(source, member, link, true);
  record(member, source, opposite[link] ?? link, false);
}

export const tieBetween = (person: Person, member: string) =>
  person.family.find((tie) => tie.member === member && !tie.deleted);

/** Changes the link at both ends. */
export function changeTie(person: Person, member: Person, changes: Partial<FamilyTie>) {
  for (const tie of [tieBetween(person, member.profile._id), tieBetween(member, person.profile._id)]) {
    if (tie) Object.assign(tie, changes);
  }
}
