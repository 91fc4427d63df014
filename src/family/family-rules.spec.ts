import { FormControl } from '@angular/forms';
import { CardType, type OrganisationConfiguration } from '@models';
import {
  arrayLengthValidator,
  countProofsOfNewMember,
  isEditable,
  oppositeOf,
  stateOf,
} from './family-rules';

it.each([
  [{ familyApproved: true, cityApproved: true }, 'approved'],
  [{ familyApproved: true, isSource: true }, 'awaitsTown'],
  [{ familyApproved: true }, 'awaitsTown'],
  [{ cityApproved: true }, 'awaitsCitizen'],
  [{ cityApproved: true, isSource: true }, 'invited'],
  [{ familyApproved: true, cityApproved: true, deleted: true }, undefined],
])('the link %o is %s', (flags, state) => {
  const none = { familyApproved: false, cityApproved: false, isSource: false, deleted: false };
  expect(stateOf({ ...none, ...flags })).toBe(state);
});

describe('the profile of a member', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.setSystemTime(new Date(2026, 4, 3, 23, 59));
  });
  afterEach(() => vi.useRealTimers());

  const email = 'child@example.com';
  it.each([
    ['the day before the 14th birthday', { email, birthDate: '2012-05-04T00:00:00.000Z' }, 'Kestrin', true],
    ['from the 14th birthday on', { email, birthDate: '2012-05-03T00:00:00.000Z' }, 'Kestrin', false],
    ['until 18 in this town', { email, birthDate: '2008-05-04T00:00:00.000Z' }, 'Lorimont', true],
    ['from 18 on', { email, birthDate: '2008-05-03T00:00:00.000Z' }, 'Lorimont', false],
    ['of unknown age', { email }, 'Kestrin', false],
    ['without an address of its own', { email: '', birthDate: '1950-01-01T00:00:00.000Z' }, 'Kestrin', true],
  ])('%s', (_, member, town, editable) => {
    expect(isEditable(member, town)).toBe(editable);
  });
});

it.each([
  ['child', 'PARENT'],
  ['PARENT', 'CHILD'],
  ['OTHER', 'OTHER'],
  ['SPOUSE', 'SPOUSE'],
])('%s is answered by %s', (link, opposite) => {
  expect(oppositeOf(link)).toBe(opposite);
});

it('a new member brings proofs for the link and for the card, save in one town', () => {
  const card = (type: CardType, proofOfIdentityCount: number) => ({ type, proofOfIdentityCount });
  const configuration = {
    name: 'Kestrin',
    family: { proofOfIdentityCount: 1 },
    support: { cards: [card(CardType.SPORTS, 5), card(CardType.LEGACY, 2), card(CardType.CITIZEN, 3)] },
  } as OrganisationConfiguration;
  expect(countProofsOfNewMember(configuration)).toBe(3);
  expect(countProofsOfNewMember({ ...configuration, name: 'Ville de Lorimont' })).toBe(1);
  expect(countProofsOfNewMember({})).toBe(0);
});

it.each([
  [0, true],
  [1, false],
  [2, false],
  [3, true],
])('a list of %i where one or two are asked for is refused: %s', (length, isRefused) => {
  const list = new FormControl(Array(length).fill('proof'), arrayLengthValidator(1, 2));
  expect(list.errors).toEqual(
    isRefused ? { arrayLength: { requiredLength: '[1-2]', actualLength: length } } : null,
  );
});
