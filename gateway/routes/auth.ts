import type { FastifyInstance } from 'fastify';
import { post, sendLink, type LinkKind, type LinkToken } from '../platform/mails';
import type { Person, Standing } from '../data/person';
import type { Town } from '../data/town';
import { townByTag } from '../data/towns';
import { namedTown } from '../platform/access';
import { done } from '../platform/done';
import { notFound, Refusal, signInNeeded } from '../platform/errors';
import { body, filled } from '../platform/schema';
import { personByEmail, personById } from '../platform/people';
import { text } from '../values/text';
import { hasExpired, openToken, refreshSession, signIn } from '../platform/tokens';
import { townUrl } from '../settings';

const refusals: Partial<Record<Standing, Refusal>> = {
  unverified: new Refusal(
    403,
    text('This account has not been confirmed.', 'Ce compte n’a pas été confirmé.'),
  ),
  invited: new Refusal(403, text('This account has not been confirmed.', 'Ce compte n’a pas été confirmé.')),
  merged: new Refusal(
    423,
    text('This account was merged with another one.', 'Ce compte a été fusionné avec un autre.'),
  ),
  broken: new Refusal(500, text('Unexpected error', 'Erreur inattendue')),
};

const invalidLink = () =>
  new Refusal(400, text('This link is no longer valid.', 'Ce lien n’est plus valide.'));

/** Whom a link was sent to; an expired link still tells, which is enough to send a new one. */
export function readLink(token: string, kinds: LinkKind[], expired: 'refuse' | 'accept' = 'refuse') {
  const link = openToken<LinkToken>(token);
  const person = link && personById(link.sub);
  if (
    !person ||
    !kinds.includes(link.kind) ||
    (expired === 'refuse' && (hasExpired(link) || post.usedTokens.has(link.jti)))
  ) {
    throw invalidLink();
  }
  return { link, person };
}

export function joinTown({ profile }: Person, town: Town) {
  const { organisations } = profile.preferences;
  if (!organisations.some(({ tag }) => tag === town.tag))
    organisations.push({ tag: town.tag, order: organisations.length });
  if (!profile.organisations.includes(town.tag)) profile.organisations.push(town.tag);
}

const strongPassword = { type: 'string', minLength: 8, pattern: '[A-Z]' };

export function authRoutes(app: FastifyInstance) {
  app.post<{ Body: { email: string; password: string } }>(
    '/auth/signin',
    { config: { open: true, organisation: 'TAG' }, schema: body({ email: filled, password: filled }) },
    async (request) => {
      const person = personByEmail(request.body.email);
      if (!person || person.standing === 'noAccount' || person.password !== request.body.password) {
        throw new Refusal(401, text('Wrong email or password', 'Courriel ou mot de passe incorrect'));
      }
      const refusal = refusals[person.standing];
      if (refusal) throw refusal;
      const town = namedTown(request);
      joinTown(person, town);
      return signIn(person.profile._id, town.tag);
    },
  );

  app.post<{ Body: { refreshToken: string } }>(
    '/auth/refresh',
    { config: { open: true }, schema: body({ refreshToken: filled }) },
    async (request) => {
      const session = refreshSession(request.body.refreshToken);
      if (!session || !personById(session.sub)) throw signInNeeded();
      return session;
    },
  );

  app.post<{ Params: { tag: string }; Body: unknown }>(
    '/auth/redirect/organisation/:tag',
    async (request) => {
      if (request.body !== '{}')
        throw new Refusal(400, text('The body must be the text {}', 'Le corps doit être le texte {}'));
      const town = townByTag(request.params.tag);
      if (!town) throw notFound();
      joinTown(request.person, town);
      return { ...signIn(request.person.profile._id, town.tag), url: townUrl(town.subdomain) };
    },
  );

  app.post<{ Body: { email: string } }>(
    '/auth/reset-password',
    { config: { open: true }, schema: body({ email: filled }) },
    async (request, reply) => {
      if (request.headers['x-organisation'] !== undefined) namedTown(request);
      const person = personByEmail(request.body.email);
      // The answer tells nobody whether the address has an account.
      if (person && person.standing !== 'noAccount')
        sendLink(person, 'resetPassword', { language: request.language });
      return reply.code(201).send(done);
    },
  );

  const passwordPages: [string, LinkKind][] = [
    ['/auth/change-password', 'resetPassword'],
    ['/auth/change-password-confirm-account', 'passwordAndConfirm'],
    ['/auth/confirm-invited-user', 'invited'],
  ];
  for (const [path, kind] of passwordPages) {
    app.patch<{ Body: { token: string; password: string } }>(
      path,
      { config: { open: true }, schema: body({ token: filled, password: strongPassword }) },
      async (request) => {
        const { link, person } = readLink(request.body.token, [kind]);
        post.usedTokens.add(link.jti);
        person.password = request.body.password;
        if (kind !== 'resetPassword') confirm(person);
        return done;
      },
    );
  }

  app.patch<{ Body: { token: string } }>(
    '/auth/confirm-account',
    { config: { open: true }, schema: body({ token: filled }) },
    async (request) => {
      const { link, person } = readLink(request.body.token, ['confirmAccount']);
      post.usedTokens.add(link.jti);
      confirm(person);
      return done;
    },
  );

  app.post<{ Body: { token: string } }>(
    '/auth/resend-confirm-account',
    { config: { open: true }, schema: body({ token: filled }) },
    async (request, reply) => {
      const { person } = readLink(request.body.token, ['confirmAccount'], 'accept');
      sendLink(person, 'confirmAccount', { language: request.language });
      return reply.code(201).send(done);
    },
  );
}

function confirm(person: Person) {
  person.standing = 'active';
  person.profile.emailValidate = true;
}
