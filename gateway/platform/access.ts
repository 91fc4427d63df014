import type { FastifyInstance, FastifyRequest } from 'fastify';
import { townByTag } from '../data/towns';
import type { Person } from '../data/person';
import type { Town } from '../data/town';
import { Refusal, signInNeeded } from './errors';
import { personById } from './people';
import { languageOf, text, type Language } from '../values/text';
import { readSession } from './tokens';

declare module 'fastify' {
  interface FastifyRequest {
    language: Language;
    /** Who asks, and the organisation that the sign-in belongs to. */
    person: Person;
    town: Town;
  }
  interface FastifyContextConfig {
    /** Open to visitors who are not signed in. */
    open?: boolean;
    /** Names the organisation by header: one of them, or the whole platform. */
    organisation?: 'TAG' | 'ALL';
    /** For back ends that serve several editions of the client. */
    edition?: boolean;
  }
}

const headerOf = (request: FastifyRequest, name: string) => {
  const value = request.headers[name];
  return Array.isArray(value) ? value[0] : value;
};

const wrongHeader = (name: string) =>
  new Refusal(400, text(`Missing or invalid header: ${name}`, `En-tête manquant ou invalide : ${name}`));

function checkHeaders(request: FastifyRequest) {
  const { organisation, edition, open } = request.routeOptions.config;
  if (!['user', 'mobile'].includes(headerOf(request, 'x-application') ?? ''))
    throw wrongHeader('X-Application');
  if (!open && !['en', 'fr'].includes(headerOf(request, 'accept-language') ?? ''))
    throw wrongHeader('Accept-Language');
  if (edition && headerOf(request, 'x-nuvik-provider') !== 'Vell') throw wrongHeader('X-nuvik-provider');

  const tag = headerOf(request, 'x-organisation');
  if (organisation === 'ALL' && tag !== 'ALL') throw wrongHeader('x-organisation');
  if (organisation === 'TAG' && !townByTag(tag)) throw wrongHeader('x-organisation');

  const position = headerOf(request, 'geolocation');
  if (position !== undefined && !/^-?\d+(\.\d+)?,-?\d+(\.\d+)?$/.test(position))
    throw wrongHeader('Geolocation');
}

function identify(request: FastifyRequest) {
  const bearer = /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1];
  const session = readSession(bearer, 'access');
  const person = session && personById(session.sub);
  const town = townByTag(session?.org);
  if (!person || !town) throw signInNeeded();
  request.person = person;
  request.town = town;
}

/** The rules that every call of the client has to keep. */
export function guardAccess(app: FastifyInstance) {
  app.addHook('onRequest', async (request) => {
    if (request.is404) return;
    if (!request.routeOptions.config.open) identify(request);
    checkHeaders(request);
  });
}

/** The organisation that the request names by header. */
export function namedTown(request: FastifyRequest): Town {
  const town = townByTag(headerOf(request, 'x-organisation'));
  if (!town) throw wrongHeader('x-organisation');
  return town;
}

export const setLanguage = (app: FastifyInstance) =>
  app.addHook('onRequest', async (request) => {
    request.language = languageOf(headerOf(request, 'accept-language'));
  });

/** People read and change their own records only. */
export function mustBeSelf(request: FastifyRequest<{ Params: { id: string } }>) {
  if (request.params.id !== request.person.profile._id) {
    throw new Refusal(403, text('This is not your account.', 'Ce compte n’est pas le vôtre.'));
  }
}
