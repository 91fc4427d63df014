import { omit } from '../values/omit';
import type { FastifyInstance } from 'fastify';
import type { CardConfiguration } from '../data/cards';
import { configurationOf } from '../data/organisations';
import type { Address, CitizenCard, Person } from '../data/person';
import type { Town } from '../data/town';
import { notFound, Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { body, filled, jsonText, texts } from '../platform/schema';
import { personById, registry } from '../platform/people';
import { text } from '../values/text';
import { documents, keepUpload } from '../platform/uploads';
import { outsideUrl } from '../settings';
import { familyMember } from './family';

interface CardRequest {
  cardType: string;
  address: Address;
  firstName: string;
  lastName: string;
  photo: string;
  sex: string;
  birthDate: string;
  proofOfIdentity: string[];
  _id?: string;
}

interface CardLink {
  cardType: string;
  cardNumber: string;
}

interface Member {
  Params: { member: string };
}

const cardType = { enum: ['NUVIK', 'SPORTS', 'LIBRARY', 'CITIZEN', 'LEGACY'] };

const cardRequest = body({
  cardType,
  address: { type: 'object' },
  firstName: filled,
  lastName: filled,
  birthDate: filled,
  proofOfIdentity: texts,
});

const walletOf = (person: Person, town: Town) => person.wallets[town.tag] ?? [];

/** Who has no card in the town, and has asked for none, has no wallet there. */
function readWallet(person: Person, town: Town) {
  const cards = walletOf(person, town);
  if (!cards.length) throw notFound();
  return { cards };
}

const inYears = (years: number, from = new Date()) =>
  new Date(Date.UTC(from.getUTCFullYear() + years, from.getUTCMonth(), from.getUTCDate())).toISOString();

const configurationFor = (town: Town, type: string) =>
  configurationOf(town).support.cards.find((card) => card.type === type);

/** A card that needs no approval is there at once. */
function approve(card: CitizenCard, { prefix = '', startSequence = 100000 }: CardConfiguration) {
  const first = Number(startSequence);
  const number = first + Math.floor(Math.random() * first);
  Object.assign(card, { status: 'ACTIVE', code: `${prefix}${number}`, expirationDate: inYears(2) });
}

function requestCard(person: Person, town: Town, request: CardRequest) {
  const configuration = configurationFor(town, request.cardType);
  const card: CitizenCard = {
    ...omit(request, 'proofOfIdentity'),
    _id: newId(),
    subType: 'RESIDENT',
    status: 'PROCESSING',
    actionType: 'SUBSCRIBE',
  };
  if (configuration?.autoApprove) approve(card, configuration);
  person.wallets[town.tag] = [
    ...walletOf(person, town).filter((held) => held.cardType !== card.cardType),
    card,
  ];
  return card;
}

function renewCard(person: Person, town: Town, id: string) {
  const card = walletOf(person, town).find(({ _id }) => _id === id);
  if (!card) throw notFound();
  if (configurationFor(town, card.cardType)?.autoApprove) card.expirationDate = inYears(2);
  else card.renewal = { number: `RN-${card.code}` };
  return card;
}

function linkCard(person: Person, town: Town, { cardType: type, cardNumber }: CardLink) {
  if (walletOf(person, town).some((card) => card.cardType === type)) {
    throw new Refusal(409, text('This type of card is already linked.', 'Ce type de carte est déjà lié.'));
  }
  if (registry.people.some((other) => other.wallets[town.tag]?.some(({ code }) => code === cardNumber))) {
    throw new Refusal(
      400,
      text('This card is linked to another account.', 'Cette carte est liée à un autre compte.'),
      {
        message: 'card.errors.cardAlreadyLinked',
      },
    );
  }
  const card: CitizenCard = {
    _id: newId(),
    cardType: type,
    code: cardNumber,
    status: 'PROCESSING',
    actionType: 'LINK',
    firstName: person.profile.firstName,
    lastName: person.profile.lastName,
    photo: person.profile.picture,
  };
  person.wallets[town.tag] = [...walletOf(person, town), card];
  return card;
}

export function cardRoutes(app: FastifyInstance) {
  const linking = { schema: body({ cardType, cardNumber: filled }) };

  app.get('/cards', async ({ person, town }) => readWallet(person, town));

  app.post<{ Body: CardRequest }>('/cards', { schema: cardRequest }, async (request, reply) =>
    reply.code(201).send(requestCard(request.person, request.town, request.body)),
  );

  app.patch<{ Params: { id: string }; Body: CardRequest }>(
    '/cards/renew/:id',
    { schema: cardRequest },
    async (request) => renewCard(request.person, request.town, request.params.id),
  );

  app.post<{ Body: CardLink }>('/cards/link', linking, async (request, reply) =>
    reply.code(201).send(linkCard(request.person, request.town, request.body)),
  );

  app.get<Member>('/cards/family/:member', async (request) =>
    readWallet(familyMember(request), request.town),
  );

  app.post<Member & { Body: CardRequest }>(
    '/cards/family/:member',
    { schema: cardRequest },
    async (request, reply) =>
      reply.code(201).send(requestCard(familyMember(request), request.town, request.body)),
  );

  app.patch<{ Params: { id: string; member: string }; Body: CardRequest }>(
    '/cards/family/renew/:id/user/:member',
    { schema: cardRequest },
    async (request) => renewCard(familyMember(request), request.town, request.params.id),
  );

  app.post<Member & { Body: CardLink }>('/cards/family/link/:member', linking, async (request, reply) =>
    reply.code(201).send(linkCard(familyMember(request), request.town, request.body)),
  );

  app.post('/cards/fileupload/temp', async (request, reply) =>
    reply.code(201).send([await keepUpload(request, documents)]),
  );

  app.get<{ Params: { id: string }; Querystring: { passType: string; cardType: string } }>(
    '/cards/wallet/pass/generate/:id',
    {
      schema: {
        querystring: {
          type: 'object',
          required: ['passType', 'cardType'],
          properties: { passType: { enum: ['ios', 'android'] }, cardType },
        },
      },
    },
    async ({ params, query, person, town }, reply) => {
      const holder = personById(params.id);
      const related = holder === person || person.family.some(({ member }) => member === params.id);
      if (!holder || !related || !walletOf(holder, town).some((card) => card.cardType === query.cardType))
        throw notFound();
      // The pass service wraps its address in quotes.
      return reply
        .type('text/plain')
        .send(jsonText(`${outsideUrl}/store/pass/${query.passType}/${params.id}`));
    },
  );

  app.get<{ Params: { cardType: string } }>('/profile/connection/:cardType', async ({ params }, reply) =>
    reply
      .type('application/json')
      .send(jsonText(`${outsideUrl}/embedded/portal?service=${encodeURIComponent(params.cardType)}`)),
  );
}
