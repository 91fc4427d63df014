import type { FastifyInstance } from 'fastify';
import { body, filled } from '../platform/schema';

interface Release {
  parking: string;
  zone: string;
  licensePlate?: string;
}

/** What street parking asks of the gateway; all else it asks of the vendor. */
export function parkingRoutes(app: FastifyInstance) {
  app.get('/cards/status', async ({ person, town }) =>
    (person.wallets[town.tag] ?? [])
      .filter(({ status }) => status === 'ACTIVE')
      .map(({ cardType, subType }) => ({ carte: cardType, subtype: subType })),
  );

  app.post<{ Body: Release }>(
    '/payments/parking/release',
    { schema: body({ parking: filled, zone: filled }, { licensePlate: filled }) },
    async () => ({}),
  );
}
