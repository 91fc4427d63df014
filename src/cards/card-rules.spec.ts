/*
 * Checks the pure functions of the card rules with plain objects and no Angular test bed. Two
 * builders supply the cards: shown extends held, and a case overrides just the fields that matter
 * to it. Where time counts, it is passed in as a number, so the clock has no influence; random
 * digits are checked by their shape.
 */
import {
  type CardConfig,
  CardStatus,
  CardType,
  type FamilyLink,
  FamilyLinkType,
  type FamilyMember,
  type UserCard,
} from '@models';
import {
  buildCardSelector,
  buildWallet,
  canAddToPhoneWallet,
  canFlipCard,
  cardNumberPattern,
  defaultCardType,
  defaultMemberCardType,
  exampleCardNumber,
  isMissingPrimaryCard,
  missingFields,
  qrCodeValue,
  renewalNotice,
  type ShownCard,
  showsCode,
  sortFamily,
} from './card-rules';

const { CITIZEN, LEGACY, LIBRARY, NUVIK, SPORTS } = CardType;
const { ACTIVE, EXPIRED, PROCESSING } = CardStatus;

/**
 * The id comes from the type, so two cards of one type share it unless a case sets another.
 */
const held = (cardType: CardType, more: Partial<UserCard> = {}): UserCard => ({
  _id: `${cardType} card`,
  cardType,
  status: ACTIVE,
  ...more,
});
const shown = (more: Partial<ShownCard> = {}): ShownCard => ({
  ...held(CITIZEN),
  subscriptions: [],
  ...more,
});

describe('the cards to choose from', () => {
  // Status and subtype must be right on the same citizen card; each of the failing rows misses one
  // condition.
  const library: CardConfig = { type: LIBRARY, requiredCards: [CITIZEN], requiredSubTypes: ['RESIDENT'] };

  it.each([
    ['without the other card', [], false],
    ['with one that is not active', [held(CITIZEN, { subType: 'RESIDENT', status: PROCESSING })], false],
    ['with one of another subtype', [held(CITIZEN, { subType: 'NONRESIDENT' })], false],
    ['with the right one', [held(CITIZEN, { subType: 'RESIDENT' })], true],
  ])('holds a card that builds on another one: %s', (_, cards, isOffered) => {
    const types = buildCardSelector([{ type: CITIZEN, requiredCards: [] }, library], { cards });
    expect(types.map(({ cardType }) => cardType)).toEqual(isOffered ? [CITIZEN, LIBRARY] : [CITIZEN]);
  });

  // The citizen's default follows a fixed preference, LEGACY before NUVIK; a relative's is the
  // last primary type in the order of the configs. With SPORTS alone, the first falls back to
  // CITIZEN and the second is undefined.
  it.each([
    [[CITIZEN, NUVIK, LEGACY, SPORTS], LEGACY, LEGACY],
    [[LEGACY, NUVIK], LEGACY, NUVIK],
    [[SPORTS], CITIZEN, undefined],
  ])('of %s begin with %s, and for a relative with %s', (types, own, relative) => {
    const configs = types.map((type) => ({ type }));
    expect(defaultCardType(configs)).toBe(own);
    expect(defaultMemberCardType(configs)).toBe(relative);
  });
});

it('puts cards and current subscriptions together, with a place for each type that is missing', () => {
  const pool = { name: 'Pool', cardType: CITIZEN, status: 'ACTIVE' };
  // Both citizen cards fall into one entry: the later code 2 replaces 1, while Ana stays because
  // the second card has no firstName. One subscription has ended and the NUVIK one finds neither
  // config nor card, so a single pool remains.
  const wallet = buildWallet(
    { cards: [held(CITIZEN, { code: '1', firstName: 'Ana' }), held(CITIZEN, { code: '2' }), held(LEGACY)] },
    [pool, { ...pool, status: 'ENDED' }, { ...pool, cardType: NUVIK }],
    [{ type: CITIZEN }, { type: SPORTS, linkable: true }],
  );
  expect([...wallet.keys()]).toEqual([CITIZEN, SPORTS, LEGACY]);
  expect(wallet.get(CITIZEN)).toMatchObject({ code: '2', firstName: 'Ana', subscriptions: [pool] });
  expect(wallet.get(SPORTS)).toEqual({ cardType: SPORTS, subscriptions: [], linkable: true });
});

it('sorts relatives by who has still to approve', () => {
  const link = (
    _id: string,
    familyApproved: boolean,
    cityApproved: boolean,
    isSource: boolean,
    deleted = false,
  ) =>
    ({
      userId: { _id },
      link: FamilyLinkType.CHILD,
      familyApproved,
      cityApproved,
      isSource,
      deleted,
    }) as FamilyLink;
  // A deleted link is in no list, whatever its approvals. Without the family's approval, isSource
  // decides: true is invited, false is pending.
  const family = sortFamily([
    link('approved', true, true, false),
    link('city', true, false, true),
    link('asks me', false, false, false),
    link('invited', false, false, true),
    link('gone', true, true, true, true),
  ]);
  const ids = (members: FamilyMember[]) => members.map(({ _id }) => _id);
  expect(ids(family.approved)).toEqual(['approved']);
  expect(ids(family.pending)).toEqual(['city', 'asks me']);
  expect(ids(family.invited)).toEqual(['invited']);
});

// Among held primary cards only one in PROCESSING counts as missing, so an expired LEGACY card is
// enough.
it.each([
  [[], true],
  [[held(SPORTS)], true],
  [[held(SPORTS), held(NUVIK, { status: PROCESSING })], true],
  [[held(LEGACY, { status: EXPIRED })], false],
])('marks relatives without a primary card (%#)', (cards, isMissing) => {
  expect(isMissingPrimaryCard({ _id: '1', firstName: '', lastName: '', wallets: [{ cards }] })).toBe(
    isMissing,
  );
});

describe('the renewal notice', () => {
  const now = Date.parse('2026-05-01T12:00:00Z');
  const soon = '2026-05-20T00:00:00Z';
  const past = '2026-04-20T00:00:00Z';

  // With 30 days' notice, an end on 20 May is near from 20 April, which is before the fixed 1 May:
  // expiring. With 10 days it is near from 10 May only: none. Without a delay nothing is near, so
  // an expired card gets just the offer.
  it.each<[string, Partial<ShownCard>, number | undefined, string]>([
    ['a card near its end', { expirationDate: soon }, 30, 'expiring'],
    ['a card that lasts longer', { expirationDate: soon }, 10, 'none'],
    ['a card without notice period', { expirationDate: soon }, undefined, 'none'],
    ['an active card past its end', { expirationDate: past }, 30, 'expired'],
    ['an expired card without notice period', { status: EXPIRED, expirationDate: past }, undefined, 'offer'],
    ['a renewal under way', { expirationDate: soon, renewal: { number: 'R1' } }, 30, 'none'],
    ['an expired card with a renewal', { status: EXPIRED, renewal: { number: 'R1' } }, 30, 'underWay'],
    ['a legacy card', { cardType: LEGACY, status: EXPIRED, expirationDate: past }, 30, 'none'],
    ['a card that is not there yet', { status: PROCESSING, expirationDate: soon }, 30, 'none'],
  ])('of %s', (_, card, renewalDelay, notice) => {
    expect(renewalNotice(shown(card), renewalDelay, now)).toBe(notice);
  });
});

it('shows the code unless the card says otherwise', () => {
  expect(showsCode(shown({ code: '1' }))).toBe(true);
  expect(showsCode(shown())).toBe(false);
  expect(showsCode(shown({ code: '1', constraints: { message: 'Pay first' } }))).toBe(true);
  expect(showsCode(shown({ code: '1', constraints: { displayInfo: false } }))).toBe(false);
});

it('turns only a card that has something on its back', () => {
  expect(canFlipCard(shown({ status: EXPIRED }))).toBe(true);
  expect(canFlipCard(shown({ status: PROCESSING }))).toBe(false);
  expect(canFlipCard(shown({ cardType: LEGACY }))).toBe(false);
  // For LEGACY the status plays no part; one subscription is enough.
  expect(canFlipCard(shown({ cardType: LEGACY, status: undefined, subscriptions: [{ name: 'Pool' }] }))).toBe(
    true,
  );
});

// Two things together withdraw the offer: the user is among passUsers, and this card has a pass
// for the same platform. A pass for ios therefore does not stop android.
it.each([
  ['web', undefined, undefined, false],
  ['ios', undefined, undefined, true],
  ['ios', ['other'], undefined, true],
  ['ios', ['me'], undefined, true],
  ['ios', ['me'], 'ios', false],
  ['android', ['me'], 'ios', true],
])('offers the wallet of %s to %s with a pass for %s: %s', (platform, passUsers, passType, isOffered) => {
  const card = shown({ _id: 'c', code: '1', passUsers });
  const passes = passType ? [{ cardId: 'c', passType }] : [];
  expect(canAddToPhoneWallet(card, 'me', platform, passes)).toBe(isOffered);
});

it('knows the readers that want a prefix', () => {
  expect(qrCodeValue('A1', 'LoriMont')).toBe('ZKMA1');
  expect(qrCodeValue('A1', 'Kestrin')).toBe('A1');
});

it('matches whole card numbers, whichever alternatives a pattern has', () => {
  // The alternatives are grouped before they are anchored. Otherwise ^ would bind to the first and
  // $ to the last, and both 1234567 and xSP1 would pass.
  const pattern = cardNumberPattern('[0-9]{6}|SP[0-9]+');
  expect(['123456', 'SP1'].every((number) => pattern.test(number))).toBe(true);
  expect(['1234567', 'xSP1', ' 123456'].some((number) => pattern.test(number))).toBe(false);
  expect(cardNumberPattern('^2[0-9]$').test('25')).toBe(true);
  expect(cardNumberPattern(undefined).test('')).toBe(false);
  // Of startSequence only the length counts: 0001 gives four random digits, the first from 1 to 9.
  expect(exampleCardNumber({ type: SPORTS, prefix: 'SP', suffix: '-X', startSequence: '0001' })).toMatch(
    /^SP[1-9]\d{3}-X$/,
  );
});

it('lists missing fields in the order in which they are asked for', () => {
  const person = { firstName: 'Ana', picture: '', sex: undefined };
  // An empty string is missing just as undefined is, and the result keeps the order of the
  // required list.
  expect(missingFields(person, ['sex', 'firstName', 'picture'])).toEqual(['sex', 'picture']);
  expect(missingFields(person, [])).toEqual([]);
});
