import type { FastifyInstance } from 'fastify';
import { Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { signIns } from '../platform/tokens';
import { text } from '../values/text';
import { isWebOrigin } from '../settings';
import { escapeHtml, sendPage } from './page';

interface Query {
  Querystring: { redirect_uri: string; provider?: string; lang?: string; answer?: string; role?: string };
}

function returnAddress(value: string | undefined) {
  const address = URL.canParse(value ?? '') ? new URL(value ?? '') : undefined;
  if (!address || !isWebOrigin(address.origin))
    throw new Refusal(400, text('Invalid redirect_uri', 'redirect_uri invalide'));
  return address;
}

/** The university's sign-in page, as the external provider shows it. */
export function signInRoutes(app: FastifyInstance) {
  app.get<Query>('/sign-in', async ({ query }, reply) => {
    returnAddress(query.redirect_uri);
    const french = query.lang === 'fr';
    const answer = (words: string, parameters: Record<string, string>, quiet = false) => {
      const search = new URLSearchParams({ redirect_uri: query.redirect_uri, ...parameters });
      return `<a class="button${quiet ? ' quiet' : ''}" href="/sign-in/answer?${escapeHtml(search.toString())}">${words}</a>`;
    };
    return sendPage(
      reply,
      french ? 'fr' : 'en',
      french ? 'Compte universitaire' : 'University account',
      `<p>${french ? 'nuvik+ demande à connaître votre identité.' : 'nuvik+ asks to know who you are.'}</p><p>${answer(french ? 'Approuver' : 'Approve', { answer: 'approve', role: 'Student' })}
      ${answer(french ? 'Approuver (employé)' : 'Approve as employee', { answer: 'approve', role: 'Employee' }, true)}
      ${answer(french ? 'Refuser' : 'Deny', { answer: 'deny' }, true)}</p>`,
    );
  });

  app.get<Query>('/sign-in/answer', async ({ query }, reply) => {
    const address = returnAddress(query.redirect_uri);
    if (query.answer === 'approve') {
      const code = newId();
      const role = query.role === 'Employee' ? 'Employee' : 'Student';
      signIns.codes.set(code, {
        identifier: `cgagnon${role === 'Employee' ? '.rh' : ''}@qora.example`,
        role,
      });
      address.searchParams.set('code', code);
    } else {
      address.searchParams.set('error', 'access_denied');
    }
    return reply.redirect(address.href);
  });
}
