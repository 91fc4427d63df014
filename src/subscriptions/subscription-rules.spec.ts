import type { CartItem, EligibleMember, UserSubscription } from '@models';
import {
  byOwnership,
  choicesAmong,
  heldAmong,
  holdingState,
  isCategoryInCart,
  paymentFor,
  plainSubtotal,
  renewablesBeside,
  renewalLine,
  totalsOf,
  withPaid,
} from './subscription-rules';

const now = Date.parse('2025-06-15T12:00:00Z');
const past = '2025-01-01T00:00:00Z';
const yesterday = '2025-06-14T12:00:00Z';
const future = '2025-12-31T00:00:00Z';

const plan = (changes: Partial<UserSubscription> = {}) =>
  ({
    _id: 'id',
    code: 'POOL',
    subscriptionType: 'INDIVIDUAL',
    status: 'AVAILABLE',
    ...changes,
  }) as UserSubscription;
const line = (changes: Partial<CartItem> = {}) =>
  ({ _id: 'id', code: 'POOL', targetUser: 'anna', cost: 10, taxable: true, ...changes }) as CartItem;

describe('plans that are held', () => {
  it.each([
    ['active', { startDate: past, endDate: future }],
    ['expiring', { startDate: past, endDate: future, isRenewable: true }],
    ['expired', { startDate: past, endDate: yesterday, isRenewable: true }],
    ['inactive', { startDate: future, endDate: future }],
    ['expired', {}],
    ['expired', { startDate: past, endDate: 'soon' }],
  ])('%s: %o', (state, dates) => expect(holdingState(plan(dates), now)).toBe(state));

  it('names the buyer first, or else the citizen', () => {
    const member = (firstName: string, relation: string, owner = false) =>
      ({ firstName, relation, owner }) as EligibleMember;
    const names = (...members: EligibleMember[]) => byOwnership(members).map(({ firstName }) => firstName);
    expect(names(member('Zoé', 'CHILD'), member('Anna', 'SELF'), member('Éric', 'SPOUSE', true))).toEqual([
      'Éric',
      'Anna',
      'Zoé',
    ]);
    expect(names(member('Zoé', 'CHILD'), member('Éric', 'CHILD'), member('Sam', 'SELF'))).toEqual([
      'Sam',
      'Éric',
      'Zoé',
    ]);
  });
});

describe('plans on offer', () => {
  const barred = (type: 'ERROR' | 'WARNING', ...categories: string[]) =>
    plan({
      status: 'UNAVAILABLE',
      messages: categories.map((categ) => ({ type, categ, message: '' })) as UserSubscription['messages'],
    });

  it.each([
    ['nothing-offered', []],
    ['required-card', [barred('ERROR', 'CARD_EXP'), barred('ERROR', 'USER_BIRTHDATE', 'CARD_TYPE')]],
    [
      'incomplete-profile',
      [barred('ERROR', 'USER_BIRTHDATE'), barred('ERROR', 'USER_BIRTHDATE', 'CARD_EXP')],
    ],
    ['unknown-reason', [barred('WARNING', 'CARD_EXP')]],
    ['all-owned', [plan({ status: 'ACTIVE', endDate: future }), plan({ status: 'INACTIVE' })]],
    ['unknown-reason', [plan({ status: 'ACTIVE', endDate: future }), barred('ERROR', 'CARD_EXP')]],
  ])('%s', (reason, plans) =>
    expect(choicesAmong(plans, now)).toEqual({
      familyPlan: undefined,
      hasIndividualPlans: false,
      reasonForNone: reason,
    }),
  );

  it('offers what has ended again, and what only a relative can buy', () => {
    const ended = plan({ subscriptionType: 'FAMILY', status: 'ACTIVE', endDate: yesterday });
    const endless = { ...ended, endDate: undefined };
    expect(choicesAmong([endless, ended], now).familyPlan).toBe(ended);
    const held = plan({ status: 'ACTIVE', endDate: future });
    expect(choicesAmong([held], now).hasIndividualPlans).toBe(false);
    expect(choicesAmong([{ ...held, family: [{ ...plan(), userId: 'leo' }] }], now).hasIndividualPlans).toBe(
      true,
    );
  });

  it('marks the category of residents and visitors alike', () => {
    const cart = [line({ category: 'NR-POOL', cost: 20 }), line({ category: 'NR_PARC', cost: 25.5 })];
    expect(['POOL', 'PARC', 'RE-POOL', 'TENNIS'].filter((key) => isCategoryInCart(key, cart))).toEqual([
      'POOL',
      'PARC',
    ]);
    expect(plainSubtotal([...cart, line({ cost: undefined })])).toBe(45.5);
  });
});

describe('the cart', () => {
  const taxes = [
    { name: 'GST', rate: 0.05 },
    { name: 'QST', rate: 0.1 },
  ];

  it('takes the taxes out of prices that hold them, and pays what it shows', () => {
    const lines = [line({ cost: 100 }), line({ cost: 23, taxable: false, subscriptionType: 'FAMILY' })];
    const totals = totalsOf(lines, taxes);
    expect(totals).toMatchObject({ subtotal: 120, totalTaxes: 18, total: 138 });
    expect(totals.taxes.map(({ amount }) => amount)).toEqual([6, 12]);
    expect(paymentFor(lines, totals, 'ben')).toEqual({
      transactionType: 'SUBSCRIPTION',
      reference: null,
      paymentMethodType: 'CREDIT_CARD',
      items: [
        { _id: 'id', amount: 100, code: 'POOL', targetUser: 'anna' },
        { _id: 'id', amount: 23, code: 'POOL', targetUser: 'ben' },
      ],
      totalAmount: 138,
      totalTaxAmount: 18,
      retainCard: false,
    });
    expect(totalsOf(lines, [])).toMatchObject({ subtotal: 123, taxes: [], total: 123 });
    // Just below half a cent as stored, though not once multiplied by 100.
    expect(totalsOf([line({ cost: 1.345 })], []).total).toBe(1.34);
  });

  it('shows taxes that add up to the total', () => {
    const quebec = [
      { name: 'GST', rate: 0.05 },
      { name: 'QST', rate: 0.09975 },
    ];
    expect(totalsOf([line({ cost: 60 })], quebec)).toEqual({
      subtotal: 60,
      taxes: [
        { name: 'GST', amount: 3 },
        { name: 'QST', amount: 5.98 },
      ],
      totalTaxes: 8.98,
      total: 68.98,
    });
  });

  it("renews at the person's own terms", () => {
    const record = plan({
      category: 'RE-POOL',
      cost: 60,
      family: [{ ...plan(), userId: 'leo', cost: 35, taxable: true }],
    });
    expect(renewalLine(record, 'leo', 'anna')).toMatchObject({
      code: 'POOL',
      cost: 35,
      taxable: true,
      targetUser: 'leo',
      subscriptionCategory: 'RE-POOL',
    });
    expect(renewalLine(record, 'anna', 'anna')).toMatchObject({ cost: 60, targetUser: 'anna' });
    expect(renewalLine(record, 'zoe', 'anna')).toBeUndefined();
    expect(renewalLine(undefined, 'anna', 'anna')).toBeUndefined();
  });

  it.each([
    ['is about to end', { isRenewable: true, endDate: future }, true],
    ['has ended', { isRenewable: false, endDate: yesterday }, true],
    ['was renewed meanwhile', { isRenewable: false, endDate: future }, false],
  ])('tells whether to renew a plan that %s', (_case, terms, isRenewed) => {
    expect(!!renewalLine(plan(terms), 'anna', 'anna', now)).toBe(isRenewed);
    const ofChild = plan({ family: [{ ...plan(terms), userId: 'leo' }] });
    expect(!!renewalLine(ofChild, 'leo', 'anna', now)).toBe(isRenewed);
  });

  it('offers to renew what runs or has ended, unless it is in the cart', () => {
    const held = (code: string, changes: Partial<UserSubscription> = {}) =>
      plan({ code, isRenewable: true, owner: true, startDate: past, endDate: future, ...changes });
    const overview = {
      user: [
        held('A'),
        held('F', { subscriptionType: 'FAMILY' }),
        held('NEXT', { startDate: future }),
        held('IN'),
      ],
      family: {
        leo: [
          held('IN', { endDate: yesterday }),
          held('F', { subscriptionType: 'FAMILY' }),
          held('X', { owner: false }),
        ],
      },
    };
    const cart = [line({ code: 'IN', targetUser: 'anna' })];
    expect(
      renewablesBeside(cart, overview, 'anna', now).map(
        ({ userId, subscription }) => userId + subscription.code,
      ),
    ).toEqual(['leoIN', 'annaA', 'annaF']);
  });

  it('knows a paid plan by the period that it covers', () => {
    const own = line({ purposeEndDate: future });
    const child = line({ targetUser: 'leo', purposeEndDate: future });
    const granted = plan({ endDate: future });
    expect(heldAmong([own, child], { user: [granted], family: { leo: [granted] } }, 'anna')).toEqual([
      own,
      child,
    ]);
    expect(heldAmong([own, child], { user: [granted] }, 'anna')).toEqual([own]);
    // What a renewal was to prolong.
    expect(heldAmong([own], { user: [plan({ endDate: yesterday })] }, 'anna')).toEqual([]);
    expect(heldAmong([line()], { user: [granted] }, 'anna')).toEqual([]);
  });

  it('counts in what was paid and does not show yet, once', () => {
    const ending = plan({ startDate: past, endDate: '2025-06-20T00:00:00Z', isRenewable: true });
    const own = line({ purposeStartDate: ending.endDate, purposeEndDate: future });
    const child = line({ targetUser: 'leo', purposeStartDate: past, purposeEndDate: future });
    const { user, family } = withPaid({ user: [ending] }, [own, child, own], 'anna');
    const [renewed, ...others] = user ?? [];
    expect(others).toEqual([]);
    expect(holdingState(renewed, now)).toBe('active');
    expect(family?.['leo']?.map((held) => holdingState(held, now))).toEqual(['active']);
    expect(heldAmong([own, child], { user, family }, 'anna')).toEqual([own, child]);
  });
});
