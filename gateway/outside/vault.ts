import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { fileURLToPath } from 'node:url';
import { checkCard, tokenize, type CardDetails } from '../data/vault';
import { body, filled, words } from '../platform/schema';
import { till } from '../platform/charges';

/** The frames' own back end: the client's pages never see a card number. */
export async function vaultRoutes(app: FastifyInstance) {
  await app.register(fastifyStatic, {
    root: fileURLToPath(new URL('vault', import.meta.url)),
    prefix: '/vault/',
    decorateReply: false,
  });

  app.post<{ Body: Pick<CardDetails, 'number' | 'cvv'> }>(
    '/vault/check',
    { schema: body({ number: words, cvv: words }) },
    async (request) => checkCard(request.body),
  );

  app.post<{ Body: CardDetails }>(
    '/vault/payment-methods',
    {
      schema: body({
        environment: filled,
        number: words,
        cvv: words,
        full_name: words,
        month: filled,
        year: filled,
      }),
    },
    async (request) => {
      const outcome = tokenize(request.body);
      if (outcome === 'silence') return {};
      if ('errors' in outcome) return outcome;
      const { card } = outcome;
      till.vault.set(card.token, card);
      return {
        token: card.token,
        paymentMethod: {
          token: card.token,
          card_type: card.cardType,
          last_four_digits: card.lastDigits,
          full_name: card.fullName,
          month: card.month,
          year: card.year,
        },
      };
    },
  );
}
