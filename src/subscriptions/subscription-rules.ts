import { toCents } from '@core/services/payment/to-cents';
import {
  type CartItem,
  type EligibleMember,
  type PaymentRequest,
  PaymentMethodType,
  type PaymentSubmission,
  type SalesTax,
  type SubscriptionMemberPlan,
  SubscriptionMessageCategories as Reason,
  SubscriptionMessageTypes,
  SubscriptionType,
  TransactionType,
  type UserSubscription,
  type UserSubscriptionsOverview,
  UserOrgSubscriptionStatus as Status,
  type SubscriptionMember,
  type UserProfile,
} from '@models';

export const subscriptionPaths = {
  home: '/subscriptions',
  category: '/subscriptions/category',
  cart: '/subscriptions/cart',
};

const isBefore = (date: string | undefined, now: number) => Date.parse(date ?? '') < now;
const isAfter = (date: string | undefined, now: number) => Date.parse(date ?? '') > now;

export const isFamilyPlan = ({ subscriptionType }: Pick<UserSubscription, 'subscriptionType'>): boolean =>
  subscriptionType === SubscriptionType.FAMILY;

/** "POOL" out of "RE-POOL", "NR-POOL" and "POOL": what the plans of residents and of visitors share. */
export const baseCategory = (category: string): string => category.split(/[-_]/).at(-1) ?? category;

/** Under its key a town offers the plans of residents and of visitors together. */
export const isCategoryInCart = (key: string, cart: readonly CartItem[]): boolean =>
  cart.some(({ category }) => !!category && baseCategory(category) === key);

/* Plans that are held */

type HoldingState = 'active' | 'expiring' | 'expired' | 'inactive';

export const holdingState = (
  { startDate, endDate, isRenewable }: UserSubscription,
  now = Date.now(),
): HoldingState => {
  if (isAfter(startDate, now) && isAfter(endDate, now)) return 'inactive';
  if (!isBefore(startDate, now) || !isAfter(endDate, now)) return 'expired';
  return isRenewable ? 'expiring' : 'active';
};

/** Whoever bought the plan comes first; without a buyer, the citizen does. */
export const byOwnership = (members: readonly EligibleMember[]): EligibleMember[] => {
  const isFirst = members.some(({ owner }) => owner)
    ? ({ owner }: EligibleMember) => !!owner
    : ({ relation }: EligibleMember) => relation === 'SELF';
  return [
    ...members.filter(isFirst),
    ...members
      .filter((member) => !isFirst(member))
      .sort((one, other) => one.firstName.localeCompare(other.firstName)),
  ];
};

export const holdsPlan = ({ status }: EligibleMember): boolean =>
  status === Status.ACTIVE || status === Status.INACTIVE;

/** Those whose family in a town the citizen belongs to. */
export const relativesIn = (
  organisationTag: string | undefined,
  { family }: UserProfile,
): SubscriptionMember[] =>
  family
    ?.find(({ organisation }) => organisation === organisationTag?.toUpperCase())
    ?.links.map(({ userId }) => userId) ?? [];

/* Plans on offer */

const isPurchasable = (
  { status, isRenewable, endDate }: Pick<SubscriptionMemberPlan, 'status' | 'isRenewable' | 'endDate'>,
  now = Date.now(),
): boolean =>
  status === Status.AVAILABLE || (status === Status.ACTIVE && (!!isRenewable || isBefore(endDate, now)));

export type ReasonForNone =
  'required-card' | 'incomplete-profile' | 'all-owned' | 'unknown-reason' | 'nothing-offered';

interface PlanChoice {
  familyPlan?: UserSubscription;
  hasIndividualPlans: boolean;
  reasonForNone: ReasonForNone;
}

const isBarredBy =
  (...reasons: Reason[]) =>
  ({ messages }: UserSubscription): boolean =>
    !!messages?.some(
      ({ type, categ }) =>
        type === SubscriptionMessageTypes.ERROR && reasons.some((reason) => reason === categ),
    );

const reasonForNone = (plans: readonly UserSubscription[]): ReasonForNone => {
  if (!plans.length) return 'nothing-offered';
  if (plans.every(({ status }) => status === Status.UNAVAILABLE)) {
    if (plans.every(isBarredBy(Reason.CARD_TYPE, Reason.CARD_EXP))) return 'required-card';
    if (plans.every(isBarredBy(Reason.USER_BIRTHDATE))) return 'incomplete-profile';
  }
  const isOwned = ({ status }: UserSubscription) => status === Status.ACTIVE || status === Status.INACTIVE;
  return plans.every(isOwned) ? 'all-owned' : 'unknown-reason';
};

export const choicesAmong = (plans: readonly UserSubscription[], now = Date.now()): PlanChoice => ({
  familyPlan: plans.find((plan) => isFamilyPlan(plan) && isPurchasable(plan, now)),
  hasIndividualPlans: plans.some(
    (plan) =>
      plan.subscriptionType === SubscriptionType.INDIVIDUAL &&
      [plan, ...(plan.family ?? [])].some((terms) => isPurchasable(terms, now)),
  ),
  reasonForNone: reasonForNone(plans),
});

/* The cart */

export const cartLine = (plan: UserSubscription, targetUser: string): CartItem => ({
  ...plan,
  taxable: !!plan.taxable,
  targetUser,
  subscriptionCategory: plan.category,
});

/** The line that renews a plan at the terms that the person gets now; nothing when the person gets none. */
export const renewalLine = (
  plan: UserSubscription | undefined,
  person: string,
  citizen: string,
  now = Date.now(),
): CartItem | undefined => {
  const terms = person === citizen ? plan : plan?.family?.find(({ userId }) => userId === person);
  if (!plan || !terms) return undefined;
  // Renewed meanwhile, in another tab or on another device: these are the terms of yet another period.
  if (terms.isRenewable === false && isAfter(terms.endDate, now)) return undefined;
  const { _id, code, name, description, subscriptionType, category } = plan;
  const { cost, taxable, purposeStartDate, purposeEndDate } = terms;
  return {
    _id,
    code,
    name,
    description,
    category,
    subscriptionCategory: category,
    subscriptionType,
    cost,
    taxable: !!taxable,
    purposeStartDate,
    purposeEndDate,
    targetUser: person,
  };
};

const sumOf = (lines: readonly CartItem[]) => lines.reduce((sum, { cost }) => sum + (cost || 0), 0);

/** The prices alone, taxes left aside, as a plain number. */
export const plainSubtotal = (cart: readonly CartItem[]): number => toCents(sumOf(cart));

export interface CartTotals {
  subtotal: number;
  taxes: { name?: string; amount: number }[];
  totalTaxes: number;
  total: number;
}

/** A price that holds its taxes counts with what is left without them. The total is what gets charged. */
export const totalsOf = (lines: readonly CartItem[], taxes: readonly SalesTax[]): CartTotals => {
  const rate = taxes.reduce((sum, tax) => sum + tax.rate, 0);
  const base =
    sumOf(lines.filter(({ taxable }) => taxable)) +
    sumOf(lines.filter(({ taxable }) => !taxable)) / (1 + rate);
  const subtotal = toCents(base);
  const totalTaxes = toCents(base * rate);
  let shownRate = 0;
  let shownTaxes = 0;
  return {
    subtotal,
    // Each takes the total so far one further, so that the cents add up.
    taxes: taxes.map((tax) => {
      const before = shownTaxes;
      shownRate += tax.rate;
      shownTaxes = toCents(base * shownRate);
      return { name: tax.name, amount: toCents(shownTaxes - before) };
    }),
    totalTaxes,
    total: toCents(subtotal + totalTaxes),
  };
};

export const paymentFor = (
  lines: readonly CartItem[],
  { total, totalTaxes }: CartTotals,
  citizen: string,
  submission?: PaymentSubmission,
): PaymentRequest => ({
  transactionType: TransactionType.SUBSCRIPTION,
  reference: submission?.token ?? null,
  paymentMethodType: PaymentMethodType.CREDIT_CARD,
  items: lines.map(({ _id, cost, code, subscriptionType, targetUser }) => ({
    _id,
    amount: cost,
    code,
    targetUser: (subscriptionType !== SubscriptionType.FAMILY && targetUser) || citizen,
  })),
  totalAmount: total,
  totalTaxAmount: totalTaxes,
  retainCard: !!submission?.retainCard,
});

/** Towns may let a plan end at the close of its last day. */
const oneDay = 24 * 3600 * 1000;

const covers = (plans: readonly UserSubscription[], { code, purposeEndDate }: CartItem): boolean =>
  plans.some(
    (held) => held.code === code && Date.parse(held.endDate ?? '') > Date.parse(purposeEndDate) - oneDay,
  );

/** The lines whose plan is held by now for the whole period that they cover: they are paid. */
export const heldAmong = (
  lines: readonly CartItem[],
  { user = [], family = {} }: UserSubscriptionsOverview,
  citizen: string,
): CartItem[] =>
  lines.filter((line) => {
    const { targetUser = citizen } = line;
    return covers(targetUser === citizen ? user : (family[targetUser] ?? []), line);
  });

const withLine = (plans: readonly UserSubscription[], line: CartItem): UserSubscription[] => {
  if (covers(plans, line)) return [...plans];
  const renewed = plans.find(({ code }) => code === line.code);
  const { category = '', subscriptionType = '', purposeStartDate, purposeEndDate } = line;
  const bought: UserSubscription = {
    ...line,
    category,
    subscriptionType,
    owner: true,
    startDate: purposeStartDate,
    ...renewed,
    status: Status.ACTIVE,
    endDate: purposeEndDate,
    isRenewable: false,
  };
  return renewed ? plans.map((plan) => (plan === renewed ? bought : plan)) : [...plans, bought];
};

/** What is held, with lines that were paid and do not show there yet. */
export const withPaid = (
  overview: UserSubscriptionsOverview,
  paid: readonly CartItem[],
  citizen: string,
): UserSubscriptionsOverview =>
  paid.reduce(({ user = [], family = {} }, line) => {
    const { targetUser = citizen } = line;
    return targetUser === citizen
      ? { user: withLine(user, line), family }
      : { user, family: { ...family, [targetUser]: withLine(family[targetUser] ?? [], line) } };
  }, overview);

export interface Renewable {
  subscription: UserSubscription;
  userId: string;
}

/** What can still be renewed along with the cart: the relatives' plans, then the citizen's own. */
export const renewablesBeside = (
  cart: readonly CartItem[],
  { user = [], family = {} }: UserSubscriptionsOverview,
  citizen: string,
  now = Date.now(),
): Renewable[] => {
  const renewableOf = (userId: string, plans: readonly UserSubscription[]): Renewable[] =>
    plans
      .filter(
        ({ code, isRenewable, startDate, endDate }) =>
          isRenewable &&
          (isBefore(endDate, now) || (isBefore(startDate, now + 1) && isAfter(endDate, now - 1))) &&
          !cart.some((line) => line.code === code && line.targetUser === userId),
      )
      .map((subscription) => ({ subscription, userId }));
  return [
    ...Object.entries(family)
      .filter(([userId]) => userId !== citizen)
      .flatMap(([userId, plans]) =>
        renewableOf(
          userId,
          plans.filter((plan) => plan.owner && !isFamilyPlan(plan)),
        ),
      ),
    ...renewableOf(citizen, user),
  ];
};
