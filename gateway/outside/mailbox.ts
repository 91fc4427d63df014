/*
 * Lists the letters held in memory by the mail module, read afresh at each request, so a reload
 * shows what was sent since.
 */
import type { FastifyInstance } from 'fastify';
import { post } from '../platform/mails';
import { escapeHtml, sendPage } from './page';

export function mailboxRoutes(app: FastifyInstance) {
  app.get('/mailbox', async (_, reply) => {
    const letters = post.mails.map(({ to, subject, link, code, sentAt }) => {
      // A letter with a link shows its subject as that link; without one, only the code appears.
      const content = link
        ? `<a href="${escapeHtml(link)}">${escapeHtml(subject)}</a>`
        : `Code <strong>${code}</strong>`;
      return `<li>${content}<br><small>${escapeHtml(to)}, ${new Date(sentAt).toLocaleString('en-CA')}</small></li>`;
    });
    return sendPage(
      reply,
      'en',
      'Mailbox',
      `<p>All mails and text messages of the local platform.</p><ul>${letters.join('')}</ul>`,
    );
  });
}
