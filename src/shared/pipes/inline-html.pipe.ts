import { inject, Pipe, type PipeTransform, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** What the program's own texts make use of: a name that stands out, an icon, a link. */
const isNeeded = ({ name, value }: Attr): boolean =>
  name === 'class' ? /^(bold|icon-[\w-]+)$/.test(value) : ['aria-hidden', 'href', 'target'].includes(name);

/**
 * Shows a few words of HTML: a name, a state, a message. Angular's own cleaning leaves the classes, with which a
 * text could take the look and the place of anything in the program; here only the markup itself stays.
 */
@Pipe({ name: 'inlineHtml' })
export class InlineHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): string {
    const clean = this.sanitizer.sanitize(SecurityContext.HTML, html ?? '') ?? '';
    const { body } = new DOMParser().parseFromString(clean, 'text/html');
    for (const element of body.querySelectorAll('*'))
      for (const attribute of [...element.attributes])
        if (!isNeeded(attribute)) element.removeAttribute(attribute.name);
    return body.innerHTML;
  }
}
