import fastifyStatic from '@fastify/static';
import fastify from 'fastify';
import { extname, resolve } from 'node:path';
import { Readable } from 'node:stream';
import { constants, createBrotliCompress } from 'node:zlib';
import { gatewayUrl, outsideUrl } from './settings';

/** The strictest that the client runs under; a deployment names its own hosts in place of these two. */
const contentSecurityPolicy = [
  "default-src 'self'",
  `script-src 'self' ${outsideUrl}`,
  "style-src 'self' 'unsafe-inline'",
  `img-src 'self' data: blob: ${gatewayUrl} ${outsideUrl}`,
  `connect-src 'self' data: blob: ${gatewayUrl} ${outsideUrl}`,
  `frame-src 'self' ${outsideUrl}`,
  "base-uri 'self'",
  "object-src 'none'",
].join('; ');

const compressible = /javascript|json|text|svg/;
// Near to the best ratio, in a fraction of its time.
const quality = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };

/** The built client, as a web host serves it: with index.html for every address that is no file. */
export function createWeb(root: string) {
  const app = fastify({ forceCloseConnections: true });
  void app.register(fastifyStatic, { root: resolve(root) });
  app.addHook('onRequest', async (_request, reply) => {
    reply.header('Content-Security-Policy', contentSecurityPolicy);
  });
  app.addHook('onSend', async (request, reply, payload) => {
    if (!(payload instanceof Readable) || !compressible.test(String(reply.getHeader('Content-Type'))))
      return payload;
    reply.header('Vary', 'Accept-Encoding');
    if (reply.statusCode !== 200 || !/\bbr\b/.test(request.headers['accept-encoding'] ?? '')) return payload;
    reply.header('Content-Encoding', 'br').removeHeader('Content-Length');
    return payload.pipe(createBrotliCompress(quality));
  });
  app.setNotFoundHandler((request, reply) =>
    extname(request.url.split('?')[0] ?? '')
      ? reply.code(404).send('Not found')
      : reply.sendFile('index.html'),
  );
  return app;
}
