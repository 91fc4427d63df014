import { omit } from '../platform/omit';
import type { FastifyInstance } from 'fastify';
import { body, filled } from '../platform/schema';
import { resetPlatform } from '../platform/reset';
import { state, type Fault } from '../platform/state';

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
    { schema: body({ path: filled, status: count }, { times: count, method: filled }) },
    async (request) => addFault(request.body),
  );

  app.post<{ Body: { accessOnly?: boolean } | undefined }>('/__control/expire-tokens', async (request) => {
    state.tokensGoodAfter.access = Date.now();
    if (!request.body?.accessOnly) state.tokensGoodAfter.refresh = Date.now();
    return {};
  });

  app.get<{ Querystring: { path?: string; server?: string } }>('/__control/log', async ({ query }) =>
    state.log.filter(
      (entry) => entry.path.startsWith(query.path ?? '') && (!query.server || entry.server === query.server),
    ),
  );

  app.delete('/__control/log', async () => {
    state.log.length = 0;
    return {};
  });

  app.get('/__control/state', async () => ({
    charges: state.charges,
    mails: state.mails,
    requests: state.requests,
    people: state.people.map((person) => omit(person, 'password')),
  }));
}

function addFault(fault: Fault) {
  state.faults.push({ ...fault, times: fault.times ?? 1 });
  return {};
}
