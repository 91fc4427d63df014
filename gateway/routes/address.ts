import type { FastifyInstance } from 'fastify';
import { asTyped, nearestAddresses, searchByCriteria, searchByText } from '../data/addresses';
import { filled, words } from '../platform/schema';

const query = (required: string[], properties: Record<string, object>) => ({
  schema: { querystring: { type: 'object', required, properties } },
});

const degrees = { type: 'string', pattern: '^-?\\d+(\\.\\d+)?$' };

export function addressRoutes(app: FastifyInstance) {
  app.get<{
    Querystring: {
      streetAddress: string;
      city: string;
      postCode: string;
      unit?: string;
      forceSearch?: string;
    };
  }>(
    '/address',
    query(['streetAddress', 'city', 'postCode'], {
      streetAddress: filled,
      city: filled,
      postCode: words,
      unit: filled,
    }),
    async ({ query: { forceSearch, ...criteria } }) => {
      const found = searchByCriteria(criteria);
      return forceSearch === 'true' ? [...found, asTyped(criteria)] : found;
    },
  );

  app.get<{ Querystring: { query: string; forceSearch?: string } }>(
    '/address/search',
    query(['query'], { query: filled }),
    async ({ query: { query: typed, forceSearch } }) => {
      const found = searchByText(typed);
      return forceSearch === 'true'
        ? [...found, asTyped({ streetAddress: typed, city: '', postCode: '' })]
        : found;
    },
  );

  app.get<{ Querystring: { lat: string; lng: string } }>(
    '/address/geopos',
    query(['lat', 'lng'], { lat: degrees, lng: degrees }),
    async ({ query: { lat, lng } }) => nearestAddresses(Number(lat), Number(lng)),
  );
}
