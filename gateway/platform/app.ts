/*
 * Builds a Fastify server with what its routes share: CORS, the request's language, traffic
 * watching, compression and one shape for failures. The caller says which server it is, which
 * picks the allowed headers, and gets the instance back to add routes to. Unknown paths throw into
 * the same error handler as failing routes.
 */
import cors from '@fastify/cors';
import fastify, { type FastifyInstance } from 'fastify';
import { isWebOrigin } from '../settings';
import { setLanguage } from './access';
import { compressAnswers } from './compress';
import { describeFailure, notFound, Refusal } from './errors';
import { watchTraffic, type LogEntry } from './traffic';

const common = ['Content-Type', 'Accept', 'Authorization', 'Accept-Language', 'Geolocation', 'X-Application'];

const clientHeaders = {
  gateway: [...common, 'x-organisation', 'X-nuvik-provider'],
  outside: [...common, 'x-ignore-auth'],
};

/** A server that pages of the client's origins may call with the headers listed above, and no others. */
export async function createApp(server: LogEntry['server']): Promise<FastifyInstance> {
  // Without coercion a number sent as "5" is refused, and allErrors lets describeFailure list
  // several invalid members at once.
  const app = fastify({
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true },
    ajv: { customOptions: { coerceTypes: false, allErrors: true } },
  });
  await app.register(cors, {
    // The phone shell's pages come from origins of its own.
    origin: (origin, allow) => {
      // Requests without an Origin header are let through as well.
      allow(
        null,
        origin === undefined ||
          isWebOrigin(origin) ||
          ['capacitor://localhost', 'https://localhost'].includes(origin),
      );
    },
    methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    allowedHeaders: clientHeaders[server],
    maxAge: 600,
  });
  // The error handler reads request.language, so this hook is added ahead of those that may fail.
  setLanguage(app);
  watchTraffic(app, server);
  compressAnswers(app);
  app.setErrorHandler(async (error, request, reply) => {
    const { status, body } = describeFailure(error, request.language);
    // A Refusal is an intended answer even at 500 and above, so it stays out of the log.
    if (status >= 500 && !(error instanceof Refusal))
      console.error(`${request.method} ${request.url}`, error);
    return reply.code(status).send(body);
  });
  app.setNotFoundHandler(async () => {
    throw notFound();
  });
  return app;
}
