import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

const purify = DOMPurify(window);

purify.addHook('afterSanitizeAttributes', (element) => {
  if (element.getAttribute('target') === '_blank') element.setAttribute('rel', 'noopener');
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
 * styles, links, pictures and embedded frames stay.
 */
export const sanitizeHtml = (html: string): string =>
  purify.sanitize(html, {
    ADD_TAGS: ['iframe'],
    FORBID_TAGS: forbiddenTags,
    ADD_ATTR: ['target', 'allow', 'allowfullscreen', 'frameborder', 'scrolling', 'referrerpolicy', 'sandbox'],
  });

/**
 * Shows HTML written by an organisation's staff, which Angular's own sanitising would strip of its styles
 * and frames. The pipe is pure, so that the content is only built again, and its frames loaded, for a new text.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(html ?? ''));
  }
}
