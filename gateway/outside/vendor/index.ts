import type { FastifyInstance } from 'fastify';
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
      (_request, content, done) =>
        vendor.getDefaultJsonParser('error', 'ignore')(_request, content as string, done),
    );
    for (const routes of [parkingRoutes, vehicleRoutes]) routes(vendor);
    await permitRoutes(vendor);
  });
}
