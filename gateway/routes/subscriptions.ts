import type { FastifyInstance } from 'fastify';
import { catalogueOf, type Plan } from '../data/subscriptions';
import type { Person } from '../data/person';
import type { Town } from '../data/town';
import { townByTag } from '../data/towns';
import { notFound } from '../platform/errors';
import { filled } from '../platform/schema';
import {
  cardTypeOf,
  describePlan,
  heldPlans,
  householdOf,
  messagesFor,
  offerTo,
  planId,
  plansForCards,
  plansOf,
  relativesOf,
} from '../platform/subscriptions';
import type { Language } from '../values/text';
import { text } from '../values/text';
import { familyMember } from './family';

interface PlanQuery {
  status?: string;
  category?: string;
  code?: string;
  cardType?: string;
  family?: 'true';
  subscriptionType?: string;
}

const planQuery = {
  querystring: {
    type: 'object',
    additionalProperties: false,
    properties: {
      status: { enum: ['AVAILABLE', 'UNAVAILABLE', 'ACTIVE', 'INACTIVE'] },
      category: filled,
      code: filled,
      cardType: filled,
      family: { enum: ['true'] },
      subscriptionType: { enum: ['FAMILY', 'INDIVIDUAL'] },
    },
  },
};

/** Asked for "POOL", a town answers the plans of residents and of visitors. */
const inCategory = (plan: Plan, category: string | undefined, town: Town) =>
  !category || plan.category === category || catalogueOf(town)[category]?.includes(plan) === true;

const awaitsApproval = [
  {
    categ: 'PARENT',
    message: text(
      'The town has not approved the family link yet.',
      'La ville n’a pas encore approuvé le lien familial.',
    ),
  },
];

export function subscriptionRoutes(app: FastifyInstance) {
  app.get<{ Params: { tag: string }; Querystring: { groupByCategory?: string } }>(
    '/organisations/:tag/subscriptions',
    async ({ params, query, language }) => {
      const town = townByTag(params.tag);
      if (!town || params.tag !== town.tag) throw notFound();
      const describe = (plan: Plan) => ({
        _id: planId(town, plan),
        name: plan.name[language],
        code: plan.code,
        category: plan.category,
      });
      if (query.groupByCategory !== 'true') return plansOf(town).map(describe);
      return Object.fromEntries(
        Object.entries(catalogueOf(town)).map(([category, plans]) => [category, plans.map(describe)]),
      );
    },
  );

  app.get('/profile/subscriptions', async ({ person, town, language }) =>
    plansForCards(person, town, language),
  );

  app.get<{ Params: { member: string } }>('/profile/family/:member/subscriptions', async (request) =>
    plansForCards(familyMember(request), request.town, request.language),
  );

  app.get<{ Querystring: PlanQuery }>(
    '/profile/subscriptions/overview',
    { schema: planQuery },
    async ({ person, town, language, query }) => {
      const held = (holder: Person) =>
        heldPlans(holder, town, language).filter(({ status }) => !query.status || status === query.status);
      const household = query.family ? householdOf(person) : [];
      return {
        user: held(person),
        ...(household.length && {
          family: Object.fromEntries(household.map((relative) => [relative.profile._id, held(relative)])),
        }),
      };
    },
  );

  app.get<{ Querystring: PlanQuery }>(
    '/profile/subscriptions/browse',
    { schema: planQuery },
    async ({ person, town, language, query }) =>
      plansOf(town)
        .filter((plan) => inCategory(plan, query.category, town))
        .filter(({ code }) => !query.code || code === query.code)
        .filter(({ subscriptionType: type }) => !query.subscriptionType || type === query.subscriptionType)
        .filter((plan) => !query.cardType || cardTypeOf(plan) === query.cardType)
        .map((plan) => ({
          ...describePlan(person, plan, town, language),
          ...(query.family && {
            family: householdOf(person).map((relative) => ({
              userId: relative.profile._id,
              ...offerTo(relative, plan, town).terms,
            })),
          }),
        }))
        .filter(({ status }) => !query.status || status === query.status),
  );

  app.get<{ Querystring: PlanQuery }>(
    '/profile/subscriptions/family/match',
    { schema: planQuery },
    async ({ person, town, language, query }) => {
      const plans = plansOf(town).filter(
        (plan) =>
          inCategory(plan, query.category, town) &&
          (!query.subscriptionType || plan.subscriptionType === query.subscriptionType),
      );
      const people = [
        { relative: person, isApproved: true },
        ...relativesOf(person).map(({ relative, isApproved }) => ({ relative, isApproved })),
      ];
      const eligibleUsers: Record<string, object> = {};
      const ineligibleUsers: Record<string, object> = {};
      for (const { relative, isApproved } of people) {
        const id = relative.profile._id;
        const best = plans
          .filter((plan) => offerTo(relative, plan, town).canBuy)
          .sort((one, other) => one.cost - other.cost)[0];
        if (!isApproved) ineligibleUsers[id] = { messages: messagesFor(awaitsApproval, language) };
        else if (best) eligibleUsers[id] = describePlan(relative, best, town, language);
        else ineligibleUsers[id] = { messages: whyNot(relative, plans, town, language) };
      }
      return { eligibleUsers, ...(Object.keys(ineligibleUsers).length && { ineligibleUsers }) };
    },
  );

  app.get<{ Params: { id: string } }>(
    '/profile/subscriptions/:id/family-eligibility',
    async ({ params, person, town, language }) => {
      const plan = plansOf(town).find((other) => planId(town, other) === params.id);
      if (!plan) throw notFound();
      const shown = ({ profile: { _id, firstName, lastName, picture } }: Person) => ({
        _id,
        firstName,
        lastName,
        picture,
      });
      const people = [{ relative: person, link: 'SELF', isApproved: true }, ...relativesOf(person)].map(
        (entry) => ({ ...entry, offer: offerTo(entry.relative, plan, town) }),
      );
      const isEligible = ({ isApproved, offer }: (typeof people)[number]) =>
        isApproved && (offer.holding !== undefined || !offer.reasons.length);
      return {
        eligibleMembers: people.filter(isEligible).map(({ relative, link, offer }) => ({
          ...shown(relative),
          status: offer.terms.status,
          owner: offer.holding?.holder === relative.profile._id,
          relation: link,
        })),
        ineligibleMembers: people
          .filter((entry) => !isEligible(entry))
          .map(({ relative, isApproved, offer }) => ({
            member: shown(relative),
            errors: (isApproved ? offer.reasons : awaitsApproval).map(({ message }) => ({
              message: message[language],
            })),
          })),
      };
    },
  );
}

function whyNot(person: Person, plans: Plan[], town: Town, language: Language) {
  const offers = plans.map((plan) => offerTo(person, plan, town));
  if (offers.some(({ holding }) => holding)) {
    const message = text('Holds this plan already.', 'A déjà cet abonnement.');
    return [{ type: 'ERROR', message: message[language] }];
  }
  return messagesFor(offers[0]?.reasons ?? [], language);
}
