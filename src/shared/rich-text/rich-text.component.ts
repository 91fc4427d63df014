import { ChangeDetectionStrategy, Component, input, ViewEncapsulation } from '@angular/core';
import { SafeHtmlPipe } from '@shared/pipes/safe-html.pipe';

/** A text with the formatting that the organisation gave it, without anything that could run. */
@Component({
  selector: 'app-rich-text',
  imports: [SafeHtmlPipe],
  template: `
    @if (html(); as html) {
      <div [innerHTML]="html | safeHtml"></div>
    }
  `,
  styleUrl: './rich-text.component.scss',
  // The text brings elements that no template knows.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RichTextComponent {
  readonly html = input<string>();
}
