/*
 * Answers every path under the embedded prefix with one page that echoes its path and query, and
 * shows messages posted to it from the embedding window. The posted data is written as text
 * content, not as markup.
 */
import type { FastifyInstance } from 'fastify';
import { escapeHtml, sendPage } from './page';

/** Stand-ins for the outside web applications that towns embed or link to. */
export function embeddedRoutes(app: FastifyInstance) {
  // Shows what the embedding page posts to it, such as the citizen's profile.
  const listener = `<pre id="received"></pre><script>
    addEventListener('message', ({ data, origin }) => {
      document.getElementById('received').textContent = origin + '\\n' + JSON.stringify(data, null, 2);
    });
  </script>`;

  app.get<{ Params: { '*': string }; Querystring: Record<string, string> }>(
    '/embedded/*',
    async ({ params, query }, reply) => {
      const path = params['*'];
      // The query wins, then a path segment between slashes: forms/fr/new gives fr, but forms/fr
      // gives en for want of a closing slash.
      const language = query['lang'] ?? /(?:^|\/)(en|fr)\//.exec(path)?.[1] ?? 'en';
      // A token is cut to its first 12 characters.
      const given = Object.entries(query)
        .map(
          ([name, value]) =>
            `<li><strong>${escapeHtml(name)}</strong> ${escapeHtml(name === 'token' ? `${value.slice(0, 12)}…` : value)}</li>`,
        )
        .join('');
      const title = language === 'fr' ? 'Service externe' : 'Outside service';
      // The path goes in unescaped because the page helper escapes the title; only the content has
      // to arrive escaped.
      return sendPage(
        reply,
        language === 'fr' ? 'fr' : 'en',
        `${title} : ${path}`,
        `<ul>${given}</ul><p><a href="?page=2">${language === 'fr' ? 'Page suivante' : 'Next page'}</a></p>${listener}`,
      );
    },
  );

  app.get('/store/*', async (_, reply) => sendPage(reply, 'en', 'App store', '<p>nuvik+ for phones</p>'));
}
