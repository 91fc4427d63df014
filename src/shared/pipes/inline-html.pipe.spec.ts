/*
 * Checks which markup `InlineHtmlPipe` keeps and which attributes it strips, comparing the exact
 * HTML that comes out.
 */
import { TestBed } from '@angular/core/testing';
import { InlineHtmlPipe } from './inline-html.pipe';

describe('inlineHtml', () => {
  // A second value of undefined falls back to `html` through the default parameter, so those rows
  // expect the text unchanged. The last row passes undefined as the text itself and expects an
  // empty string.
  it.each([
    ['Open <b>today</b><br>and <em>tomorrow</em>', 'Open <b>today</b><br>and <em>tomorrow</em>'],
    ['Rue A &amp; B', 'Rue A &amp; B'],
    ['<span class="bold">Visa</span> <span class="icon-map" aria-hidden="true"></span>', undefined],
    ['<a href="mailto:town@example.com">Write to us</a>', undefined],
    [
      '<p class="toast-container" style="position: fixed" id="start" role="dialog">Closed</p>',
      '<p>Closed</p>',
    ],
    ['<span class="icon-map cdk-overlay-backdrop">Closed</span>', '<span>Closed</span>'],
    ['<svg><style><b class="page-spinner">Closed</b></style></svg>', '<b>Closed</b>'],
    ['<img src="x" onerror="steal()" class="page-spinner">', '<img>'],
    [undefined, ''],
  ])('shows %s', (html, shown = html) => {
    TestBed.configureTestingModule({ providers: [InlineHtmlPipe] });
    expect(TestBed.inject(InlineHtmlPipe).transform(html)).toBe(shown);
  });
});
