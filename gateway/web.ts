import { createReadStream, existsSync, statSync } from 'node:fs';
import { extname, join, normalize } from 'node:path';
import { createBrotliCompress, createGzip } from 'node:zlib';
import fastify from 'fastify';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
};

const compressible = /^(text|application\/json|image\/svg)/;

/** The built client, as a web host serves it: compressed, and with index.html for every page address. */
export function createWeb(root: string) {
  const app = fastify({ forceCloseConnections: true });
  app.get('/*', async (request, reply) => {
    const path = normalize(decodeURIComponent(request.url.split('?')[0] ?? '/'));
    const wanted = join(root, path);
    const isFile = existsSync(wanted) && statSync(wanted).isFile();
    if (!isFile && extname(path)) return reply.code(404).send('Not found');
    const file = isFile ? wanted : join(root, 'index.html');

    const type = types[extname(file)] ?? 'application/octet-stream';
    const hashed = /-[A-Z0-9]{8}\.\w+$/.test(file);
    void reply.type(type).header('Vary', 'Accept-Encoding');
    void reply.header('Cache-Control', hashed ? 'public, max-age=31536000, immutable' : 'no-cache');

    const accepted = String(request.headers['accept-encoding'] ?? '');
    const content = createReadStream(file);
    if (!compressible.test(type)) return reply.send(content);
    if (/\bbr\b/.test(accepted))
      return reply.header('Content-Encoding', 'br').send(content.pipe(createBrotliCompress()));
    if (/\bgzip\b/.test(accepted))
      return reply.header('Content-Encoding', 'gzip').send(content.pipe(createGzip()));
    return reply.send(content);
  });
  return app;
}
