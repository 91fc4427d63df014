import { idOf } from '../values/ids';
import type { Language } from '../values/text';
import type { Person } from './person';
import type { Town } from './town';

const inDays = (days: number) => new Date(Date.now() + days * 24 * 3600 * 1000).toISOString();

/** What is printed on the back of a person's cards. */
export function subscriptionsOf(person: Person, town: Town, language: Language) {
  const holds = (type: string) =>
    person.wallets[town.tag]?.some((card) => card.cardType === type && card.status === 'ACTIVE');
  const all = [
    {
      cardType: 'CITIZEN',
      name: language === 'fr' ? 'Piscine' : 'Pool',
      code: 'PIS-FAM',
      category: 'RE-POOL',
      subscriptionType: 'FAMILY',
      icon: 'icon-pool',
      endDate: inDays(200),
    },
    {
      cardType: 'CITIZEN',
      name: 'Tennis',
      code: 'TEN-ETE',
      category: 'RE-TENNIS',
      subscriptionType: 'INDIVIDUAL',
      icon: 'icon-tennis',
      endDate: inDays(75),
    },
  ];
  return all
    .filter(({ cardType }) => holds(cardType))
    .map((entry) => ({
      _id: idOf(`subscription ${entry.code}`),
      status: 'ACTIVE',
      owner: true,
      startDate: inDays(-100),
      ...entry,
    }));
}
