import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../platform/errors';
import { text } from '../../values/text';
import { parkingRoutes } from './parking';
import { permitRoutes } from './permits';
import { vehicleRoutes } from './vehicles';

/** The parking vendor: an outside service that keeps street parking, vehicles and permits. */
export async function vendorRoutes(app: FastifyInstance) {
  await app.register(async (vendor) => {
    // The vendor reads JSON, whatever its clients call it.
    vendor.addContentTypeParser(
      /^application\/x-www-form-urlencoded/,
      { parseAs: 'string' },
      async (_request: unknown, content: string) => {
        // Deletions come with the type, but without a body.
        if (!content) return undefined;
        try {
          return JSON.parse(content) as unknown;
        } catch {
          throw new Refusal(400, text('The body is no JSON.', 'Le corps n’est pas du JSON.'));
        }
      },
    );
    for (const routes of [parkingRoutes, vehicleRoutes]) routes(vendor);
    await permitRoutes(vendor);
  });
}
