/*
 * Feeds short templates and programs to findUnknownKeys and compares the keys it reports with
 * those expected. All cases share one small list of texts, and each becomes a test of its own.
 */
import { deepEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { findUnknownKeys } from './text-keys.mjs';

/**
 * Their beginnings are known too: "pages.home" passes as a key although no text has exactly that
 * path.
 */
const texts = ['common.save', 'pages.home.title', 'pages.home.errors.name'];
/**
 * File name, source, then the expected keys in the order they are found; none means that nothing
 * may be reported. The extension decides whether the source is read as a template or a program. Of
 * a computed key only the part up to its last dot is checked: "pages.house." is reported because
 * "pages.house" is unknown, while "pages.home.errors.na" passes through "pages.home.errors".
 */
const cases = [
  // A key that is translated must exist, whatever it begins with.
  ['a.html', `{{ 'pagse.home.title' | translate }}`, 'pagse.home.title'],
  ['a.html', `<a [title]="(isNew ? 'common.save' : 'none') | translate: { a: 'b' }"></a>`, 'none'],
  ['a.html', `@if (x) { <b>{{ name ?? ('lost.key' | translate) }}</b> }`, 'lost.key'],
  ['a.html', `<p translate="lost.key"></p>`, 'lost.key'],
  ['a.ts', `this.translate.instant('lost')`, 'lost'],
  ['a.ts', `inject(TranslateService).stream(['common.save', 'lost'])`, 'lost'],
  ['a.ts', `this.translate.get(failed ? 'lost.key' : 'common.save')`, 'lost.key'],
  ['a.ts', "@Component({ template: `<p>{{ 'lost.key' | translate }}</p>` }) class A {}", 'lost.key'],
  // Elsewhere what begins like a key is one.
  ['a.html', `<app-x titleKey="common.sav" [text]="'pages.home.titel'" />`, 'common.sav', 'pages.home.titel'],
  ['a.ts', `const title = 'pages.home.titel'`, 'pages.home.titel'],
  ['a.ts', 'const title = `pages.house.${name}`', 'pages.house.'],
  // All else is no key.
  ['a.html', `<a title="Read more." [x]="'other.key'" [y]="kind === 'new'">{{ key | translate }}</a>`],
  [
    'a.html',
    "<p translate>{{ 'pages.home.' + name | translate }} {{ `pages.home.errors.${name}` | translate }}</p>",
  ],
  [
    'a.ts',
    `import x from 'common.x'; this.form.get('lost'); translate.stream('pages.home'); save('pages.pdf')`,
  ],
  ['a.ts', 'this.translate.instant(`${group}.title`); this.translate.instant(`pages.home.errors.na${rest}`)'],
];

// The source doubles as the test's name. Only keys are compared, not their lines.
for (const [file, source, ...expected] of cases)
  test(source, () =>
    deepEqual(
      findUnknownKeys(source, file, texts).map(({ key }) => key),
      expected,
    ),
  );
