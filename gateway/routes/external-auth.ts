/*
 * Lists the outside sign-in providers open to a person and ties accounts at them to the person's
 * profile. Each listed entry carries the address of a sign-in page. A code is then posted to link
 * or renew, where one shared function exchanges it for the details held in signIns.codes and
 * stores them in profile.linkedAccounts. Accounts are matched on organisation and provider
 * together. A separate authenticate route checks that the profile is complete before it returns a
 * hand-off address.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { describeAccount, type LinkedAccount, type Person } from '../data/person';
import { notFound, Refusal } from '../platform/errors';
import { body, filled } from '../platform/schema';
import { signIns } from '../platform/tokens';
import { text } from '../values/text';
import { isWebOrigin, outsideUrl, webUrl } from '../settings';

const providers = [
  {
    organisation: 'QORA',
    provider: 'qora-id',
    behavior: 'ExternalRedirect',
    name: text('University of Tessaloup', 'Université de Tessaloup'),
    image: `${outsideUrl}/images/prod/logos/qora.svg`,
  },
];

const accountOf = ({ profile }: Person, organisation: string, provider: string) =>
  profile.linkedAccounts.find(
    (account) => account.organisation === organisation && account.provider === provider,
  );

/**
 * An expired account is still a stored one, so it shows as Expired, not Unlinked, and can be
 * renewed.
 */
const stateOf = (account: LinkedAccount | undefined) => {
  if (!account) return 'Unlinked';
  return account.expired ? 'Expired' : 'Linked';
};

/** The provider sends people back to the host they came from: its page talks to the window that opened it. */
function signInPage(request: FastifyRequest, provider: string) {
  const { origin } = request.headers;
  const page = new URL('/sign-in', outsideUrl);
  page.searchParams.set('provider', provider);
  page.searchParams.set('lang', request.language);
  // The Origin header is used only if isWebOrigin accepts it. With none, or one that fails, people
  // return to webUrl.
  page.searchParams.set('redirect_uri', `${origin && isWebOrigin(origin) ? origin : webUrl}/sso`);
  return page.href;
}

interface Link {
  Params: { provider: string; organisation: string };
  Body: { code: string };
}

export function externalAuthRoutes(app: FastifyInstance) {
  app.get('/connector-gateway/external-auth', async (request) =>
    providers
      .filter(({ organisation }) => request.person.profile.organisations.includes(organisation))
      .map((entry) => {
        // Undefined when nothing is linked, which gives the state Unlinked and drops
        // associatedAccount from the JSON.
        const account = accountOf(request.person, entry.organisation, entry.provider);
        return {
          ...entry,
          name: entry.name[request.language],
          redirectUrl: signInPage(request, entry.provider),
          state: stateOf(account),
          associatedAccount: account && describeAccount(account),
        };
      }),
  );

  const path = '/connector-gateway/external-auth/:provider/:organisation';

  const link = ({ person, params: { provider, organisation }, body: { code } }: FastifyRequest<Link>) => {
    if (!providers.some((entry) => entry.provider === provider && entry.organisation === organisation))
      throw notFound();
    const approved = signIns.codes.get(code);
    // Deleted before the check below, so a code works once: a second try finds nothing and gets
    // the 400. A wrong provider or organisation is turned away earlier and leaves the code
    // unspent.
    signIns.codes.delete(code);
    if (!approved)
      throw new Refusal(400, text('This sign-in is no longer valid.', 'Cette connexion n’est plus valide.'));
    // The approved details are spread last, so they win over the fields set before them, expired
    // included.
    const account = { provider, organisation, expired: false, ...approved };
    const { profile } = person;
    // The new array is complete before it is assigned, so accountOf still reads the old list
    // during the filter. The entry for the same pair is left out and the new one goes last, so
    // linking again replaces it.
    profile.linkedAccounts = [
      ...profile.linkedAccounts.filter((other) => other !== accountOf(person, organisation, provider)),
      account,
    ];
    return describeAccount(account);
  };
  const linking = { schema: body({ code: filled }) };

  app.post<Link>(`${path}/link`, linking, async (request, reply) => reply.code(201).send(link(request)));

  app.patch<Link>(`${path}/renew`, linking, async (request) => {
    // Renewing needs an account that is already there. Checking before link runs means this 404
    // does not spend the code.
    if (!accountOf(request.person, request.params.organisation, request.params.provider)) throw notFound();
    return link(request);
  });

  app.delete<Pick<Link, 'Params'>>(`${path}/link`, async ({ person, params }) => {
    const account = accountOf(person, params.organisation, params.provider);
    if (!account) throw notFound();
    person.profile.linkedAccounts = person.profile.linkedAccounts.filter((other) => other !== account);
    return {};
  });

  app.post<{ Params: { provider: string }; Querystring: { lang: string } }>(
    '/connector-gateway/:provider/authenticate',
    {
      schema: {
        querystring: { type: 'object', required: ['lang'], properties: { lang: { enum: ['en', 'fr'] } } },
        ...body({}),
      },
    },
    async ({ person: { profile }, params, query }) => {
      // Gathers everything missing, so one refusal names it all. A profile with a birthDate but no
      // sex and no addresses gives ['sex', 'address'].
      const requiredInfo = [
        ...(profile.sex ? [] : ['sex']),
        ...(profile.birthDate ? [] : ['birthDate']),
        ...(profile.addresses.length > 0 ? [] : ['address']),
      ];
      if (requiredInfo.length > 0) {
        throw new Refusal(400, text('Your profile is incomplete.', 'Votre profil est incomplet.'), {
          requiredInfo,
        });
      }
      // Encoding keeps a slash in the provider from adding a path segment.
      const address = `${outsideUrl}/embedded/${query.lang}/hand-off/${encodeURIComponent(params.provider)}`;
      return address;
    },
  );
}
