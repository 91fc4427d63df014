import { readFile } from 'node:fs/promises';
import type { FastifyInstance } from 'fastify';

/** The list that ships with the program stands in for the one on the storage host. */
const list = new URL('../../src/assets/plugins/user/user-plugins-config.json', import.meta.url);

export function pluginRoutes(app: FastifyInstance) {
  app.get('/fe-widgets/prod/user/user-plugins-config.json', async (_, reply) =>
    reply.type('application/json').send(await readFile(list)),
  );
}
