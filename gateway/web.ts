import fastifyStatic from '@fastify/static';
import fastify from 'fastify';
import { extname, resolve } from 'node:path';
import { compressAnswers } from './platform/compress';
import { gatewayUrl, outsideUrl } from './settings';

/** The strictest that the client runs under; a deployment names its own hosts in place of these two. */
const contentSecurityPolicy = [
  "default-src 'self'",
  `script-src 'self' ${outsideUrl}`,
  "style-src 'self' 'unsafe-inline'",
  `img-src 'self' data: blob: ${gatewayUrl} ${outsideUrl}`,
  `connect-src 'self' data: blob: ${gatewayUrl} ${outsideUrl}`,
  `frame-src 'self' ${outsideUrl}`,
  "frame-ancestors 'none'",
  "base-uri 'self'",
  "object-src 'none'",
].join('; ');

/** The built client, as a web host serves it: with index.html for every address that is no file. */
export function createWeb(root: string) {
  const app = fastify({ forceCloseConnections: true });
  void app.register(fastifyStatic, { root: resolve(root), preCompressed: true });
  app.addHook('onRequest', async (_request, reply) => {
    reply.header('Content-Security-Policy', contentSecurityPolicy);
  });
  compressAnswers(app);
  app.setNotFoundHandler((request, reply) =>
    extname(request.url.split('?')[0] ?? '')
      ? reply.code(404).send('Not found')
      : reply.sendFile('index.html'),
  );
  return app;
}
