/*
 * Lists, adds, reorders and removes a user's vehicles under one path. The handlers look up the
 * account with vendorAccount and change its vehicles in place, so they rely on getting the stored
 * account. Listing and removing pass through needsCitizen, adding and replacing through
 * needsServiceToken. Bodies are checked against the vehicle schema before a handler runs.
 */
import type { FastifyInstance } from 'fastify';
import type { VendorVehicle } from '../../data/vendor';
import { filled } from '../../platform/schema';
import { done } from '../../platform/done';
import { inTexts } from './answers';
import { needsCitizen, needsServiceToken, type OfUser, vendorAccount } from './access';

type Vehicles = OfUser & { Body: Omit<VendorVehicle, 'id'> };

const vehicle = {
  type: 'object',
  required: ['make', 'model', 'year', 'plate', 'favorite', 'order'],
  properties: {
    make: filled,
    model: filled,
    plate: filled,
    year: { type: 'integer' },
    favorite: { enum: [0, 1] },
    order: { type: 'integer', minimum: 0 },
  },
};

export function vehicleRoutes(app: FastifyInstance) {
  const path = '/api/vesk/user/:user/vehicle';

  app.get<OfUser>(path, { onRequest: needsCitizen }, async ({ params }) =>
    inTexts(vendorAccount(params.user).vehicles),
  );

  app.post<Vehicles>(
    path,
    { onRequest: needsServiceToken, schema: { body: vehicle } },
    async ({ params, body }) => {
      const { vehicles } = vendorAccount(params.user);
      // An empty list gives 101, and otherwise the number follows the highest one: 101 and 104
      // give 105.
      const id = Math.max(100, ...vehicles.map((other) => other.id)) + 1;
      // The new id comes last in the spread, so one sent in the body cannot replace it.
      vehicles.push({ ...body, id } as VendorVehicle);
      return done;
    },
  );

  // The whole list, in its new order. Vehicles that have no number yet are left to their addition.
  app.put<OfUser & { Body: VendorVehicle[] }>(
    path,
    { onRequest: needsServiceToken, schema: { body: { type: 'array', items: vehicle } } },
    async ({ params, body }) => {
      const account = vendorAccount(params.user);
      // The body's entries replace the stored ones, so a known vehicle that the body leaves out is
      // dropped.
      account.vehicles = body.filter(({ id }) => account.vehicles.some((known) => known.id === id));
      return done;
    },
  );

  app.delete<{ Params: OfUser['Params'] & { id: string } }>(
    `${path}/:id`,
    { onRequest: needsCitizen },
    async ({ params }) => {
      const account = vendorAccount(params.user);
      // An id that is not a number becomes NaN, which equals nothing, and the list stays as it
      // was.
      account.vehicles = account.vehicles.filter(({ id }) => id !== Number(params.id));
      return done;
    },
  );
}
