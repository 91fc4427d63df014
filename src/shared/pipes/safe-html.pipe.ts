import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

const purify = DOMPurify(window);

/** What a frame may be allowed without the citizen being asked; a video needs no more. */
const harmlessPermissions = ['autoplay', 'encrypted-media', 'fullscreen', 'picture-in-picture'];

purify.addHook('afterSanitizeAttributes', (element) => {
  if (element.localName !== 'iframe') return;
  const permissions = (element.getAttribute('allow') ?? '').split(';').map((entry) => entry.trim());
  element.setAttribute(
    'allow',
    permissions.filter((entry) => harmlessPermissions.includes(entry.split(/\s/)[0])).join('; '),
  );
  // Sites of videos play for pages that say who they are.
  element.setAttribute('referrerpolicy', 'strict-origin-when-cross-origin');
});

/** A text must not restyle the program around it, nor ask for a password in its name. */
const forbiddenTags = [
  'style',
  'form',
  'input',
  'textarea',
  'select',
  'option',
  'optgroup',
  'datalist',
  'button',
  'fieldset',
];

/**
 * Removes whatever could run in a text of HTML, style sheets and form controls. Formatting with its inline
 * styles, links, pictures and embedded frames stay, in a box that nothing of them leaves.
 */
export const sanitizeHtml = (html: string): string => {
  const content = purify.sanitize(html, {
    ADD_TAGS: ['iframe'],
    FORBID_TAGS: forbiddenTags,
    // By them a text would take on the look, or the part, of something in the program, or press its buttons.
    FORBID_ATTR: ['class', 'id', 'role', 'for'],
    ALLOW_ARIA_ATTR: false,
    ADD_ATTR: [
      'aria-hidden',
      'aria-label',
      'target',
      'allow',
      'allowfullscreen',
      'frameborder',
      'scrolling',
      'sandbox',
    ],
  });
  return content && `<div style="contain: paint; overflow-x: auto">${content}</div>`;
};

/**
 * Shows HTML written by an organisation's staff, which Angular's own sanitising would strip of its styles
 * and frames. The pipe is pure, so that the content is only built again, and its frames loaded, for a new text.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): SafeHtml {
    // eslint-disable-next-line no-restricted-syntax -- this is the way
    return this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(html ?? ''));
  }
}
