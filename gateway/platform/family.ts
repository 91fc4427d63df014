import type { Person } from '../data/person';
import { omit } from '../values/omit';
import { personById } from './people';

export const describeFamily = (person: Person, town: string) =>
  person.family.flatMap(({ member, ...tie }) => {
    const other = personById(member);
    if (!other) return [];
    const profile = omit(other.profile, 'creditCards', 'preferences');
    const cards = other.wallets[town];
    return [
      {
        _id: `${person.profile._id}-${member}`,
        userId: { ...profile, wallets: cards ? [{ cards }] : [] },
        ...tie,
      },
    ];
  });
