/*
 * Renders the shared HTML frame of the outside pages. The title is escaped here, but the language
 * and the content are inserted as they are.
 */
import type { FastifyReply } from 'fastify';

/**
 * Replaces in one pass, so the ampersands it adds are not escaped again: <b> becomes &#60;b&#62;.
 * Both quote characters are covered, which lets a value stand inside a quoted attribute.
 */
export const escapeHtml = (value: string) =>
  value.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Written into every page, so none of them needs a separate stylesheet request.
 */
const style = `
  :root { font: 16px/1.5 system-ui, sans-serif; color: #363e41; background: #f0f2f7 }
  body { max-width: 52rem; margin: 0 auto; padding: 1.5rem }
  main { background: #fff; border-radius: 16px; padding: 1.5rem }
  h1 { font-size: 1.4rem; margin: 0 0 1rem }
  a { color: #3f7f1d }
  li { margin: .75rem 0 }
  small { color: #5b6678 }
  button, .button { display: inline-block; font: inherit; font-weight: 600; border: 0; border-radius: 24px; padding: .6rem 1.4rem; background: #363e41; color: #fff; text-decoration: none; cursor: pointer }
  .quiet { background: #e1e3ea; color: #363e41 }
  pre { white-space: pre-wrap; overflow-wrap: anywhere }`;

/** `content` is HTML: whatever comes from a request has to be escaped first. */
export const sendPage = (reply: FastifyReply, language: string, title: string, content: string) =>
  reply
    .type('text/html')
    .send(
      `<!doctype html><html lang="${language}"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${escapeHtml(title)}</title><style>${style}</style><main><h1>${escapeHtml(title)}</h1>${content}</main></html>`,
    );
