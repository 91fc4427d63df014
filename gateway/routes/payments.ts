import type { FastifyInstance } from 'fastify';
import type { Person, SavedCard } from '../data/person';
import type { Town } from '../data/town';
import type { VaultCard } from '../data/vault';
import { courtesies, isListed } from '../platform/courtesies';
import { done } from '../platform/done';
import { notFound, Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { pageOf, pageQuery, type PageQuery } from '../platform/paging';
import { body, filled, flag, words } from '../platform/schema';
import { till } from '../platform/charges';
import { takeOrder } from '../platform/subscriptions';
import { text, type Language } from '../values/text';

const mostSavedCards = 3;

const amount = { type: 'number', minimum: 0 };

export interface Payment {
  transactionType: string;
  paymentMethodType: 'CREDIT_CARD' | 'PREPAID' | 'FREE';
  reference?: string | null;
  totalAmount: number;
  totalTaxAmount: number;
  serviceFees?: number;
  retainCard?: boolean;
  transactionId?: string;
  items: Record<string, unknown>[];
}

export function paymentRoutes(app: FastifyInstance) {
  savedCards(app);

  app.get<PageQuery>('/payments/history', { schema: pageQuery }, async ({ person, query }) =>
    pageOf(
      person.receipts.filter(({ created_at }) => isListed(Date.parse(String(created_at)))),
      query,
    ),
  );

  app.post<{ Body: Payment }>(
    '/payments',
    {
      schema: body(
        {
          transactionType: {
            enum: ['SUBSCRIPTION', 'PARKING', 'PARKING_PLAN', 'PARKING_PERMIT', 'DONATION'],
          },
          paymentMethodType: { enum: ['CREDIT_CARD', 'PREPAID', 'FREE'] },
          items: { type: 'array', minItems: 1, items: { type: 'object' } },
          totalAmount: amount,
          totalTaxAmount: amount,
        },
        {
          reference: { type: ['string', 'null'] },
          serviceFees: amount,
          retainCard: flag,
          transactionId: words,
        },
      ),
    },
    async ({ person, town, language, body: payment }, reply) => {
      const { transactionId } = payment;
      const isRepeated =
        courtesies.knowsRepeats &&
        transactionId &&
        till.charges.some((charge) => charge['transactionId'] === transactionId);
      if (isRepeated) return done;
      const order = payment.transactionType === 'SUBSCRIPTION' ? takeOrder(payment, person, town) : undefined;
      settle({ ...payment, items: order?.items ?? payment.items }, person, town, language);
      order?.grant();
      return reply.code(201).send(done);
    },
  );
}

/** Charges the card, if it takes one, and writes the receipt. */
export function settle(payment: Payment, person: Person, town: Town, language: Language) {
  const card = takesCard(payment) ? chargeCard(person, payment) : undefined;
  const charge = {
    _id: newId(),
    person: person.profile._id,
    organisation: town.tag,
    cardType: card?.cardType,
    ...payment,
  };
  till.charges.push(charge);
  if (card && payment.retainCard && person.profile.creditCards.length < mostSavedCards)
    saveCard(person, card, '');
  person.receipts.unshift(receiptFor(payment, card, town, language));
  return charge;
}

/** A purchase that costs nothing comes without a card, whatever its method. */
const takesCard = ({ paymentMethodType, reference, totalAmount }: Payment) =>
  paymentMethodType === 'CREDIT_CARD' && (totalAmount > 0 || Boolean(reference));

/** A card of the vault, by the token of a new card or of a saved one. */
function cardBehind(token: string | null | undefined, person: Person): VaultCard {
  const fresh = till.vault.get(token ?? '');
  if (fresh) return fresh;
  const saved = person.profile.creditCards.find((card) => card.token === token);
  if (!saved) throw new Refusal(400, text('Unknown payment card', 'Carte de paiement inconnue'));
  return {
    token: saved.token,
    cardType: saved.cardType,
    lastDigits: saved.lastDigits,
    fullName: saved.ownerName,
    month: Number(saved.expirationMonth),
    year: Number(saved.expirationYear),
    charge: 'accepted',
  };
}

function chargeCard(person: Person, payment: Payment) {
  const card = cardBehind(payment.reference, person);
  if (card.charge === 'declined')
    throw new Refusal(402, text('The card was declined.', 'La carte a été refusée.'));
  if (card.charge === 'addressMismatch') {
    throw new Refusal(
      409,
      text('The address does not match the card.', 'L’adresse ne correspond pas à la carte.'),
    );
  }
  return card;
}

function saveCard({ profile }: Person, card: VaultCard, name: string): SavedCard {
  if (profile.creditCards.length >= mostSavedCards) {
    throw new Refusal(
      400,
      text('You already have three saved cards.', 'Vous avez déjà trois cartes enregistrées.'),
    );
  }
  const saved: SavedCard = {
    _id: newId(),
    name,
    ownerName: card.fullName,
    token: card.token,
    cardType: card.cardType,
    favorite: false,
    expirationMonth: String(card.month).padStart(2, '0'),
    expirationYear: String(card.year),
    lastDigits: card.lastDigits,
  };
  profile.creditCards.push(saved);
  return saved;
}

function receiptFor(payment: Payment, card: VaultCard | undefined, town: Town, language: Language) {
  const { transactionType, paymentMethodType, serviceFees, totalAmount, totalTaxAmount } = payment;
  const number = 300000 + till.charges.length;
  return {
    transactionType,
    paymentMethodType,
    organisation: town.name,
    receiptNumber: `R-${number}`,
    created_at: new Date().toISOString(),
    serviceFees,
    subtotal: Math.round((totalAmount - totalTaxAmount) * 100) / 100,
    taxes: totalTaxAmount
      ? [{ name: 'TPS/TVQ', taxNumber: '12345 6789 RT0001', amount: totalTaxAmount }]
      : [],
    total: totalAmount,
    transactionSuccess: true,
    items: payment.items.map(({ name, description, code, amount, zone, licensePlate, start, end }) => ({
      name,
      description: (description as Record<Language, string> | undefined)?.[language] ?? code,
      code,
      amount,
      zone,
      licensePlate,
      start,
      end,
    })),
    paymentDetails: card && {
      cardNumber: `**** **** **** ${card.lastDigits}`,
      cardType: card.cardType,
      transactionNumber: `T-${number}`,
      authorizationNumber: `A${number}`,
    },
  };
}

function savedCards(app: FastifyInstance) {
  interface ById {
    Params: { id: string };
  }
  const own = ({ profile }: Person, id: string) => {
    const card = profile.creditCards.find(({ _id }) => _id === id);
    if (!card) throw notFound();
    return card;
  };

  app.post<{ Body: { token: string; name: string } }>(
    '/payments/credit-card',
    { schema: body({ token: filled, name: words }) },
    async ({ person, body: { token, name } }, reply) => {
      const card = till.vault.get(token);
      if (!card) throw new Refusal(400, text('Unknown payment card', 'Carte de paiement inconnue'));
      return reply.code(201).send(saveCard(person, card, name));
    },
  );

  app.patch<ById & { Body: { name?: string; favorite?: boolean } }>(
    '/payments/credit-card/:id',
    { schema: body({}, { name: words, favorite: flag }) },
    async ({ person, params, body: { name, favorite } }) => {
      const card = own(person, params.id);
      if (favorite) for (const other of person.profile.creditCards) other.favorite = false;
      card.name = name ?? card.name;
      card.favorite = favorite ?? card.favorite;
      const { _id, ...shown } = card;
      return { id: _id, ...shown };
    },
  );

  app.delete<ById>('/payments/credit-card/:id', async ({ person, params }) => {
    const card = own(person, params.id);
    person.profile.creditCards = person.profile.creditCards.filter((other) => other !== card);
    return done;
  });
}
