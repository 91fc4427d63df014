import type { Person, Profile } from '../data/person';
import { personById } from './people';

const memberFields = [
  '_id',
  'firstName',
  'lastName',
  'picture',
  'sex',
  'birthDate',
  'addresses',
  'phone',
  'secPhone',
  'secPhoneExt',
  'cellPhone',
  'email',
] as const;

/** What relatives learn of each other; a field that was never filled in is left out. */
export const describeMember = ({ profile }: Person): Partial<Profile> =>
  Object.fromEntries(memberFields.flatMap((field) => (profile[field] ? [[field, profile[field]]] : [])));

export const describeFamily = (person: Person, town: string) =>
  person.family.flatMap(({ member, ...tie }) => {
    const other = personById(member);
    if (!other) return [];
    const cards = other.wallets[town];
    return [{ userId: { ...describeMember(other), wallets: cards ? [{ cards }] : [] }, ...tie }];
  });
