/*
 * Describes a person's relatives, each with a public extract of the profile and the cards held in
 * one town. memberOf picks the profile's members by name, so a new profile field stays hidden
 * until it is added there.
 */
import type { Person } from '../data/person';
import { withoutGaps } from '../values/filled';
import { personById } from './people';

/** What relatives see of a person: neither payment cards nor preferences. */
export function memberOf({ profile }: Person) {
  const { _id, firstName, lastName, sex, birthDate, picture, addresses } = profile;
  const { email, phone, secPhone, secPhoneExt, cellPhone } = profile;
  const contact = { email, phone, secPhone, secPhoneExt, cellPhone };
  return withoutGaps({ _id, firstName, lastName, sex, birthDate, picture, addresses, ...contact });
}

export const describeFamily = (person: Person, town: string) =>
  person.family.flatMap(({ member, ...tie }) => {
    // A tie to somebody who is no longer registered is left out instead of failing the whole list.
    const other = personById(member);
    if (!other) return [];
    const cards = other.wallets[town];
    return [
      {
        _id: `${person.profile._id}-${member}`,
        userId: { ...memberOf(other), wallets: cards ? [{ cards }] : [] },
        ...tie,
      },
    ];
  });
