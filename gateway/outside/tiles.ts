import type { FastifyInstance } from 'fastify';
import { idOf } from '../values/ids';

/** Streets run along the edges of tiles, so that neighbours meet; blocks and parks fill them. */
function tile(z: number, x: number, y: number) {
  const seed = parseInt(idOf(`${z}/${x}/${y}`).slice(0, 8), 16);
  const park = seed % 7 === 0;
  const pond = seed % 11 === 0;
  const main = [
    y % 3 === 0 ? '<path d="M0 128h256" stroke="#f7dfa6" stroke-width="10"/>' : '',
    x % 4 === 0 ? '<path d="M64 0v256" stroke="#f7dfa6" stroke-width="10"/>' : '',
  ].join('');
  const streets = [64, 128, 192]
    .map((at) => `<path d="M0 ${at}h256M${at} 0v256" stroke="#fff" stroke-width="6"/>`)
    .join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="#eef0f2"/>${
    park ? '<rect x="67" y="67" width="122" height="122" fill="#cfe6c3"/>' : ''
  }${streets}${park ? '<rect x="67" y="67" width="122" height="122" rx="6" fill="#cfe6c3"/>' : ''}${
    pond ? '<ellipse cx="128" cy="128" rx="44" ry="28" fill="#b5d8e6"/>' : ''
  }<path d="M0 0h256M0 0v256M0 256h256M256 0v256" stroke="#fff" stroke-width="14"/>${main}</svg>`;
}

export function tileRoutes(app: FastifyInstance) {
  app.get<{ Params: { z: string; x: string; file: string } }>(
    '/tiles/:z/:x/:file',
    async ({ params }, reply) =>
      reply
        .type('image/svg+xml')
        .header('Cache-Control', 'public, max-age=86400')
        .send(tile(Number(params.z), Number(params.x), parseInt(params.file, 10))),
  );
}
