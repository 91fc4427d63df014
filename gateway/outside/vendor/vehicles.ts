import type { FastifyInstance } from 'fastify';
import { needsCitizen, type OfUser, vendorAccount } from './access';

export function vehicleRoutes(app: FastifyInstance) {
  app.get<OfUser>(
    '/api/vesk/user/:user/vehicle',
    { onRequest: needsCitizen },
    async ({ params }) => vendorAccount(params.user).vehicles,
  );
}
