/*
 * Works out which plans a person holds, what a plan offers that person now, and whether an order
 * for plans is right. Nearly everything goes through offerTo, which combines the current holding
 * with the reasons against buying; the descriptions, the cards and takeOrder build on its answer.
 * Holdings are the one state kept here. takeOrder changes nothing by itself: it checks the whole
 * order and returns grant, which the caller runs once payment has succeeded.
 */
import { taxesOf } from '../data/organisations';
import { catalogueOf, type Holding, type Plan, seedHoldings } from '../data/subscriptions';
import type { Person } from '../data/person';
import type { Town } from '../data/town';
import { idOf } from '../values/ids';
import { text, type Language, type Text } from '../values/text';
import { isListed } from './courtesies';
import { Refusal } from './errors';
import { personById } from './people';
import { keepState } from './state';

const day = 24 * 3600 * 1000;
/** A plan can be renewed from this long before its end. */
const renewalPeriod = 30 * day;

const book = keepState(
  () => ({ holdings: seedHoldings() }),
  ({ holdings }) => ({ holdings }),
);

/**
 * takeOrder computes this id again to find the plan, so a change to its input makes ids that
 * clients already hold unknown.
 */
export const planId = (town: Town, { code }: Plan) => idOf(`subscription ${town.tag} ${code}`);

export const plansOf = (town: Town) => Object.values(catalogueOf(town)).flat();

/** The family links that the other person has accepted; the town may still have to. */
export const relativesOf = (person: Person) =>
  person.family
    .filter(({ deleted, familyApproved }) => familyApproved && !deleted)
    .flatMap((tie) => {
      // Ties to people who are not registered are skipped.
      const relative = personById(tie.member);
      return relative ? [{ relative, link: tie.link, isApproved: tie.cityApproved }] : [];
    });

/**
 * Stricter than relativesOf: the town must have approved the tie too. Family plans are shared, and
 * orders for others accepted, within this circle.
 */
export const householdOf = (person: Person) =>
  relativesOf(person).flatMap(({ relative, isApproved }) => (isApproved ? [relative] : []));

/** The person's last holding of the plan, or the one that a relative's family plan lends. */
function holdingOf(person: Person, plan: Plan, town: Town): Holding | undefined {
  // Relatives count as holders for family plans alone; any other plan has to be the person's own.
  const holders = [person, ...(plan.subscriptionType === 'FAMILY' ? householdOf(person) : [])];
  // Ended holdings count as well, and the one that ends last wins: of two ending in 10 and 40
  // days, the second is returned. A purchase stays unseen until isListed lets it show. Filtering
  // makes a new array, so the sort leaves the stored order alone.
  return book.holdings
    .filter(({ code, town: tag }) => code === plan.code && tag === town.tag)
    .filter(({ boughtAt }) => isListed(boughtAt))
    .filter(({ holder }) => holders.some(({ profile }) => profile._id === holder))
    .sort((one, other) => other.end - one.end)[0];
}

interface Reason {
  categ: string;
  message: Text;
}

/**
 * An empty list means that the person may buy the plan. Reasons are gathered rather than stopping
 * at the first, so the client can show them together.
 */
function reasonsAgainst(person: Person, plan: Plan, town: Town): Reason[] {
  const { birthDate, addresses } = person.profile;
  const reasons: Reason[] = [];
  const add = (categ: string, english: string, french: string) =>
    reasons.push({ categ, message: text(english, french) });
  // The first address alone decides residence; without one the person counts as coming from
  // elsewhere.
  const isResident = addresses[0]?.city === town.name;
  // A plan without ages gets limits that no age can break.
  const { from = 0, to = Infinity } = plan.ages ?? {};
  // The age is a fraction of years, and undefined when the date of birth is missing.
  const age = birthDate ? (Date.now() - Date.parse(birthDate)) / (365.25 * day) : undefined;

  if (plan.ages && age === undefined)
    add('USER_BIRTHDATE', 'The date of birth is missing.', 'La date de naissance manque.');
  if (age !== undefined && age < from) add('MIN_AGE', `From the age of ${from}.`, `À partir de ${from} ans.`);
  // The upper age is included until the next birthday: with a limit of 17, somebody aged 17.9
  // passes and somebody aged 18 does not.
  if (age !== undefined && age >= to + 1) add('MAX_AGE', `Up to the age of ${to}.`, `Jusqu’à ${to} ans.`);
  if (plan.category.startsWith('NR') && isResident)
    add('NONRESIDENT', 'For people from other towns.', 'Pour les gens d’ailleurs.');
  // A person with no wallet in this town fails this check too.
  if (plan.cardType && !person.wallets[town.tag]?.some((card) => card.cardType === plan.cardType))
    add('CARD_TYPE', 'A valid sports card is needed.', 'Une carte de sports valide est requise.');
  return reasons;
}

/** What the plan is to one person now. */
export function offerTo(person: Person, plan: Plan, town: Town) {
  const holding = holdingOf(person, plan, town);
  const now = Date.now();
  const reasons = reasonsAgainst(person, plan, town);
  // True in the last 30 days before the end, and also after it, when the difference is negative.
  const isRenewable = Boolean(holding && plan.isRenewable && holding.end - now < renewalPeriod);
  const hasEnded = holding !== undefined && holding.end < now;
  // Another period is added to the end of a running one, so no paid days are lost. With 10 days
  // left, a plan of 30 days runs from day 10 to day 40; after the end it starts now.
  const purposeStart = Math.max(now, holding?.end ?? now);
  const iso = (time: number) => new Date(time).toISOString();
  let status = reasons.length ? 'UNAVAILABLE' : 'AVAILABLE';
  // A holding outweighs the reasons: somebody who has since passed the age limit still sees the
  // plan as held.
  if (holding) status = holding.start > now ? 'INACTIVE' : 'ACTIVE';
  return {
    holding,
    reasons,
    canBuy: holding ? isRenewable || hasEnded : !reasons.length,
    terms: {
      status,
      isRenewable,
      cost: plan.cost,
      taxable: plan.taxable,
      subscriptionType: plan.subscriptionType,
      ...(holding && { endDate: iso(holding.end) }),
      purposeStartDate: iso(purposeStart),
      purposeEndDate: iso(purposeStart + plan.days * day),
    },
  };
}

export const messagesFor = (reasons: Reason[], language: Language) =>
  reasons.map(({ categ, message }) => ({ type: 'ERROR', categ, message: message[language] }));

/**
 * The owner flag is false when a relative's family plan is what the person uses. Messages appear
 * only without a holding, since the reasons do not stop somebody who already has the plan.
 */
export function describePlan(person: Person, plan: Plan, town: Town, language: Language) {
  const { terms, reasons, holding } = offerTo(person, plan, town);
  return {
    _id: planId(town, plan),
    name: plan.name[language],
    description: plan.description[language],
    code: plan.code,
    category: plan.category,
    ...terms,
    ...(holding && { startDate: new Date(holding.start).toISOString() }),
    owner: holding?.holder === person.profile._id,
    ...(!holding && reasons.length && { messages: messagesFor(reasons, language) }),
  };
}

/**
 * Plans that ask for no particular card are shown on the citizen card.
 */
export const cardTypeOf = ({ cardType = 'CITIZEN' }: Plan) => cardType;

/**
 * Includes plans lent by relatives, because holdingOf looks at the household.
 */
const plansHeldBy = (person: Person, town: Town) =>
  plansOf(town).filter((plan) => holdingOf(person, plan, town));

export const heldPlans = (person: Person, town: Town, language: Language) =>
  plansHeldBy(person, town).map((plan) => describePlan(person, plan, town, language));

/** As they show on the back of a citizen card. */
export const plansForCards = (person: Person, town: Town, language: Language) =>
  plansHeldBy(person, town).map((plan) => ({
    ...describePlan(person, plan, town, language),
    icon: plan.icon,
    cardType: cardTypeOf(plan),
  }));

interface Order {
  items: Record<string, unknown>[];
  totalAmount: number;
  totalTaxAmount: number;
}

const toCents = (amount: number) => Number(amount.toFixed(2));

/**
 * Throwing here ends takeOrder before anything is stored, so a refused order leaves no trace.
 */
const mustAgree = (isRight: boolean, english: string, french: string) => {
  if (!isRight) throw new Refusal(400, text(english, french));
};

/** Checks people, plans, prices and taxes; answers what to do once the order is paid. */
export function takeOrder({ items, totalAmount, totalTaxAmount }: Order, buyer: Person, town: Town) {
  const lines = items.map((item) => {
    // Id and code must both point to the same plan of this town.
    const plan = plansOf(town).find(
      (other) => planId(town, other) === item['_id'] && other.code === item['code'],
    );
    // The buyer may order for himself and for approved relatives; anybody else is not found and
    // the order is refused.
    const target = [buyer, ...householdOf(buyer)].find(({ profile }) => profile._id === item['targetUser']);
    // A family plan has to be bought in the buyer's own name, as relatives get it through the
    // household.
    const isFamily = plan?.subscriptionType === 'FAMILY';
    if (!plan || !target || (isFamily && target !== buyer))
      throw new Refusal(400, text('This plan is not offered here.', 'Cet abonnement n’est pas offert ici.'));
    // The terms are computed once, here, and grant uses them later, so the period paid for is the
    // one that was checked.
    const { holding, reasons, terms } = offerTo(target, plan, town);
    const { firstName } = target.profile;
    // Who holds a plan pays for another period, renewable or not.
    mustAgree(
      holding !== undefined || !reasons.length,
      `${firstName} cannot buy "${plan.name.en}".`,
      `${firstName} ne peut pas acheter « ${plan.name.fr} ».`,
    );
    // The comparison is strict, so a price sent as a string is refused.
    mustAgree(item['amount'] === terms.cost, 'The price has changed.', 'Le prix a changé.');
    return { plan, target, terms };
  });
  // Plan and person together make up the key: one plan for two relatives is fine, the same plan
  // twice for one person is not.
  const isTwice =
    new Set(lines.map(({ plan, target }) => `${plan.code} ${target.profile._id}`)).size < items.length;
  mustAgree(!isTwice, 'A plan is there twice.', 'Un abonnement y est deux fois.');

  const sum = (taxable: boolean) =>
    lines.reduce((total, { plan }) => total + (plan.taxable === taxable ? plan.cost : 0), 0);
  const rate = taxesOf(town).reduce((total, tax) => total + tax.rate, 0);
  // The cost of a plan that is not marked taxable already contains the taxes, so they are taken
  // out first. At a rate of 0.15, a taxable 100 and another plan at 23 give 100 + 20 = 120, taxes
  // of 18 and a total of 138.
  const subtotal = sum(true) + sum(false) / (1 + rate);
  const taxes = toCents(subtotal * rate);
  // The tolerance absorbs floating-point noise but still refuses a difference of one cent.
  const isRight =
    Math.abs(totalAmount - toCents(subtotal) - taxes) < 0.001 && Math.abs(totalTaxAmount - taxes) < 0.001;
  mustAgree(isRight, 'The total is wrong.', 'Le total est erroné.');

  return {
    /** As the receipt lists them. */
    items: items.map((item, index) => ({ ...item, description: lines[index]?.plan.name })),
    // Every call adds the holdings again, so it must run once per paid order.
    grant: () => {
      for (const { plan, target, terms } of lines) {
        // The holding belongs to the person the plan is for, not to the buyer. It starts at once
        // and ends with the new period, so a renewal also covers the days left, and holdingOf
        // prefers it for its later end.
        book.holdings.push({
          holder: target.profile._id,
          town: town.tag,
          code: plan.code,
          start: Date.now(),
          end: Date.parse(terms.purposeEndDate),
          boughtAt: Date.now(),
        });
      }
    },
  };
}
