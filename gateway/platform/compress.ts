import type { FastifyInstance } from 'fastify';
import { Readable } from 'node:stream';
import { brotliCompressSync, constants, createBrotliCompress } from 'node:zlib';

const compressible = /javascript|json|text|svg/;
// Near to the best ratio, in a fraction of its time.
const quality = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };

/** Sends texts compressed to who can read them so, as every web host does. */
export function compressAnswers(app: FastifyInstance) {
  app.addHook('onSend', async (request, reply, payload) => {
    if (reply.hasHeader('Content-Encoding')) return payload;
    const isStream = payload instanceof Readable;
    if (!isStream && typeof payload !== 'string') return payload;
    if (!compressible.test(String(reply.getHeader('Content-Type')))) return payload;
    const vary = reply.getHeader('Vary');
    reply.header('Vary', vary ? `${String(vary)}, Accept-Encoding` : 'Accept-Encoding');
    if (reply.statusCode !== 200 || !/\bbr\b/.test(request.headers['accept-encoding'] ?? '')) return payload;
    reply.header('Content-Encoding', 'br').removeHeader('Content-Length');
    return isStream ? payload.pipe(createBrotliCompress(quality)) : brotliCompressSync(payload, quality);
  });
}
