/*
 * Lets a running gateway be steered and inspected through endpoints under /__control. The handlers
 * write straight to shared in-memory objects: faults are queued on traffic, token cut-offs are set
 * on signIns, and courtesies are overwritten in place. Code that reads those same objects sees a
 * change on its next read.
 */
import type { FastifyInstance } from 'fastify';
import { type Courtesies, courtesies } from '../platform/courtesies';
import { body, filled, flag } from '../platform/schema';
import { resetPlatform, showState } from '../platform/state';
import { signIns } from '../platform/tokens';
import { traffic, type Fault } from '../platform/traffic';

const count = { type: 'integer', minimum: 0 };

/** For tests: no sign-in, no headers. */
export function controlRoutes(app: FastifyInstance) {
  app.post('/__control/reset', async () => {
    resetPlatform();
    return {};
  });

  app.post<{ Body: Fault }>(
    '/__control/delay',
    { schema: body({ path: filled, ms: count }, { times: count, method: filled }) },
    async (request) => addFault(request.body),
  );

  app.post<{ Body: Fault }>(
    '/__control/fail',
    { schema: body({ path: filled, status: count }, { times: count, method: filled, late: flag }) },
    async (request) => addFault(request.body),
  );

  app.post<{ Body: { accessOnly?: boolean } | undefined }>('/__control/expire-tokens', async (request) => {
    signIns.tokensGoodAfter.access = Date.now();
    // With no body, or with accessOnly false, refresh tokens get a new cut-off too; with
    // accessOnly true their old one stays.
    if (!request.body?.accessOnly) signIns.tokensGoodAfter.refresh = Date.now();
    return {};
  });

  app.post<{ Body: Partial<Courtesies> }>(
    '/__control/courtesies',
    { schema: body({}, { knowsRepeats: flag, historyLag: count }) },
    async (request) => Object.assign(courtesies, request.body),
  );

  // A missing path becomes '', which every path starts with, so a query without parameters returns
  // the whole log.
  app.get<{ Querystring: { path?: string; server?: string } }>('/__control/log', async ({ query }) =>
    traffic.log.filter(
      (entry) => entry.path.startsWith(query.path ?? '') && (!query.server || entry.server === query.server),
    ),
  );

  app.delete('/__control/log', async () => {
    // Emptying the array in place keeps other references to it pointing at the live log.
    traffic.log.length = 0;
    return {};
  });

  app.get('/__control/state', async () => showState());
}

function addFault(fault: Fault) {
  // Only a missing times becomes 1; an explicit 0 is kept.
  traffic.faults.push({ ...fault, times: fault.times ?? 1 });
  return {};
}
