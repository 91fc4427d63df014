/*
 * Serves the pictures of the platform, nearly all of them drawn as SVG on request. Logos depend on
 * a town's position in the list, portraits and scenes on a number derived from a name, and
 * call-to-action pictures come from a fixed table. The same request therefore gives the same
 * picture without anything being stored.
 */
import { readFile } from 'node:fs/promises';
import type { FastifyInstance, FastifyReply } from 'fastify';
import { idOf } from '../values/ids';
import { towns } from '../data/towns';
import { notFound } from '../platform/errors';
import { callToActionPictures } from './call-to-action';
import { scene } from './scenes';

const drawing = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;

/** The same name always gives the same number. */
const seedOf = (name: string) => parseInt(idOf(name).slice(0, 6), 16);

/**
 * Drawn for the 86 by 86 box of the logo, in white over its coloured background.
 */
const emblems = [
  // Hills over water
  '<path d="M14 58 34 28l12 16 8-10 20 24z" fill="#fff"/><path d="M14 66q8-6 16 0t16 0 16 0 12 0" stroke="#fff" stroke-width="4" fill="none"/>',
  // A tower
  '<path d="M32 66V34h-4V22h6v5h5v-5h8v5h5v-5h6v12h-4v32z" fill="#fff"/>',
  // A maple seed
  '<path d="M43 66V40C26 42 18 32 16 20c14-2 24 4 27 14 3-10 13-16 27-14-2 12-10 22-27 20" fill="#fff"/>',
  // A ship
  '<path d="M18 52h50l-8 14H26zM41 20h4v28h-4zM47 22l17 24H47zM39 28v18H25z" fill="#fff"/>',
];

const logoColours = ['#3f7f1d', '#1f3a5f', '#8a4b00', '#7a1f3d', '#005f73', '#5b3a8c'];

/**
 * Colour and emblem both follow the index, so six colours and four emblems repeat together after
 * 12 towns. Index 5 takes the last colour and the tower. Moving a town in the list changes its
 * logo.
 */
function logo(index: number) {
  const colour = logoColours[index % logoColours.length];
  return drawing(
    86,
    86,
    `<rect width="86" height="86" rx="20" fill="${colour}"/>${emblems[index % emblems.length]}`,
  );
}

function portrait(name: string) {
  const seed = seedOf(name);
  // Each feature reads its own two bits of the seed. Seed 27 gives backdrop 3, skin 2, hair 1 and
  // coat 0.
  const [backdrop, skin, hair, coat] = [
    ['#d9e8f5', '#f3e1c8', '#e2efd5', '#eadcf2'][seed % 4],
    ['#f2c9a5', '#c98f63', '#8d5a3b', '#f6d7bd'][(seed >> 2) % 4],
    ['#3b2a20', '#7a4a25', '#1d1d25', '#b98a4e'][(seed >> 4) % 4],
    ['#526483', '#3f7f1d', '#8a4b00', '#7a1f3d'][(seed >> 6) % 4],
  ];
  // Names that end in a lowercase e get long hair, which is drawn before the face so that it falls
  // behind it.
  const longHair = /e$/.test(name)
    ? `<path d="M72 104c0-40 20-62 48-62s48 22 48 62v50H72z" fill="${hair}"/>`
    : '';
  return drawing(
    240,
    240,
    `<rect width="240" height="240" fill="${backdrop}"/><path d="M40 240c0-52 36-74 80-74s80 22 80 74z" fill="${coat}"/>${longHair}<rect x="104" y="132" width="32" height="44" rx="16" fill="${skin}"/><ellipse cx="120" cy="108" rx="36" ry="44" fill="${skin}"/><path d="M84 98c4-26 18-36 38-36s32 12 34 36c-20-2-34-8-44-20-6 10-14 16-28 20z" fill="${hair}"/><circle cx="107" cy="110" r="4" fill="#2b2b33"/><circle cx="133" cy="110" r="4" fill="#2b2b33"/><path d="M108 128q12 9 24 0" stroke="#2b2b33" stroke-width="3" fill="none" stroke-linecap="round"/>`,
  );
}

/**
 * Caches may keep a drawing for an hour, so a changed one can take that long to appear.
 */
const sendSvg = (reply: FastifyReply, svg: string) =>
  reply.type('image/svg+xml').header('Cache-Control', 'public, max-age=3600').send(svg);

export function pictureRoutes(app: FastifyInstance) {
  app.get<{ Params: { file: string } }>('/images/prod/logos/:file', async ({ params }, reply) => {
    const subdomain = params.file.replace(/\.svg$/, '');
    const index = towns.findIndex((town) => town.subdomain === subdomain);
    // Index 0 is a valid town; only -1 means that none matched.
    if (index < 0) throw notFound();
    return sendSvg(reply, logo(index));
  });

  // Fastify prefers a fixed path to one with a parameter, so this photograph wins over the drawn
  // portrait below.
  app.get('/images/prod/portraits/camille.jpg', async (_request, reply) =>
    reply.type('image/jpeg').send(await readFile(new URL('portraits/camille.jpg', import.meta.url))),
  );

  app.get<{ Params: { file: string } }>('/images/prod/portraits/:file', async ({ params }, reply) =>
    sendSvg(reply, portrait(params.file.replace(/\.svg$/, ''))),
  );

  // The v value varies the sky and sun of a subject. Unknown subjects get the park, so this route
  // has no not-found answer.
  app.get<{ Params: { file: string }; Querystring: { v?: string } }>(
    '/images/prod/scenes/:file',
    async ({ params, query }, reply) =>
      sendSvg(reply, drawing(680, 480, scene(params.file.replace(/\.svg$/, ''), seedOf(query.v ?? '')))),
  );

  app.get<{ Params: { file: string } }>('/images/prod/global/:file', async ({ params }, reply) => {
    // The key includes the extension, so the file name is used whole here.
    const picture = callToActionPictures[params.file];
    if (!picture) throw notFound();
    return sendSvg(reply, picture);
  });
}
