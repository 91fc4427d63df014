/*
 * Checks what `sanitizeHtml` removes from foreign HTML and what it must leave. The first group
 * searches the resulting string; the others parse it again and query the elements, as a browser
 * would see them.
 */
import { sanitizeHtml } from './safe-html.pipe';

/**
 * The body also holds the box that `sanitizeHtml` puts around the content, so the queries cover
 * that as well.
 */
const parse = (html: string) => new DOMParser().parseFromString(sanitizeHtml(html), 'text/html').body;

describe('sanitizeHtml', () => {
  // Each row hides the word "steal" in a place that could run. In the disguised address, &#10; is
  // a line break, which browsers drop from an address, leaving "javascript:".
  it.each([
    ['a script', '<p>Hi</p><script>steal()</script>'],
    ['an event handler', '<img src="a.png" onerror="steal()">'],
    ['a script address in a link', '<a href="javascript:steal()">Hi</a>'],
    ['a disguised script address', '<a href="java&#10;script:steal()">Hi</a>'],
    ['a script address in a frame', '<iframe src="javascript:steal()"></iframe>'],
    ['a document inside a frame', '<iframe srcdoc="<script>steal()</script>"></iframe>'],
    ['a script in a drawing', '<svg><a xlink:href="javascript:steal()"><text>Hi</text></a></svg>'],
  ])('removes %s', (_, html) => {
    // Looks at the whole string, so a script that survived merely as visible text would fail too.
    expect(sanitizeHtml(html)).not.toContain('steal');
  });

  it('leaves the look of the program alone, and asks for nothing', () => {
    const content = parse(`
      <style>body { display: none }</style><svg><style>a { color: red }</style></svg>
      <form action="https://example.org"><label>Password <input type="password"></label>
        <select><option>North</option></select><textarea></textarea><button>Sign in</button></form>
      <p>Open today</p>`);
    expect(content.querySelector('style, form, input, select, textarea, button')).toBeNull();
    // The text of a style element counts as `textContent`, so this notices rules left behind with
    // or without their tag. The next check makes sure that the ordinary text was not lost with
    // them.
    expect(content.textContent).not.toContain('display');
    expect(content.textContent).toContain('Open today');
  });

  it('lets a text neither pass for a part of the program nor press its buttons', () => {
    const content = parse(`
      <div class="cdk-overlay-container" id="start" role="alertdialog" aria-modal="true" aria-owns="menu">
        <label for="pay" aria-label="Hello">Hi</label></div>`);
    expect(content.querySelector('[class], [id], [role], [aria-modal], [aria-owns], [for]')).toBeNull();
    // Finding the label by its `aria-label` shows that the element and its spoken name stay while
    // the other attributes go.
    expect(content.querySelector('[aria-label=Hello]')?.textContent).toBe('Hi');
  });

  it('lets no link tell where it stands, and frames ask for no more than a video needs', () => {
    const content = parse(`
      <a href="https://example.org/" referrerpolicy="unsafe-url">1</a>
      <iframe src="https://example.org/" allow="camera; fullscreen *; geolocation 'src' ;autoplay"></iframe>
      <iframe src="https://example.org/" allow="microphone"></iframe>`);
    const attributes = (selector: string, name: string) =>
      [...content.querySelectorAll(selector)].map((element) => element.getAttribute(name));
    // `getAttribute` gives null for a missing attribute, so a single null means that the link is
    // still there without its policy.
    expect(attributes('a', 'referrerpolicy')).toEqual([null]);
    // Entries are split at the semicolons, trimmed and judged by their first word: "fullscreen *"
    // keeps its star, camera and geolocation go. A frame left with no permission has an empty
    // `allow`, not a missing one.
    expect(attributes('iframe', 'allow')).toEqual(['fullscreen *; autoplay', '']);
  });

  // Guards against rules so strict that they spoil ordinary content, including a relative picture
  // address and a telephone link.
  it('keeps formatting, links, pictures and frames', () => {
    const content = parse(`
      <p style="color: red">Open <b>today</b></p>
      <a href="https://example.org/" target="_blank">More</a><a href="tel:5145550100">Call</a><img src="/a.png" alt="Park">
      <iframe src="https://example.org/map" allowfullscreen width="300"></iframe>`);
    expect(content.querySelector('p')?.style.color).toBe('red');
    expect(content.querySelector('b')?.textContent).toBe('today');
    expect(content.querySelector('a[target]')).not.toBeNull();
    expect(content.querySelector('a[href^=tel]')).not.toBeNull();
    expect(content.querySelector('img')?.getAttribute('src')).toBe('/a.png');
    expect(content.querySelector('iframe[allowfullscreen]')?.getAttribute('src')).toBe(
      'https://example.org/map',
    );
  });
});
