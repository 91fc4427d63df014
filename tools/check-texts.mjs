/* Both languages must hold the same texts, with the same parameters, and every key in the code must have one. */
import { readdirSync, readFileSync } from 'node:fs';
import { findUnknownKeys } from './text-keys.mjs';

/**
 * Turns nested texts into pairs of dotted path and text: { a: { b: 'x' } } gives [['a.b', 'x']].
 */
const flatten = (entry, path = '') =>
  typeof entry === 'string'
    ? [[path, entry]]
    : Object.entries(entry).flatMap(([key, value]) => flatten(value, path ? `${path}.${key}` : key));
/**
 * Spaces and order do not matter, repeats do: '{{ b }} of {{a}}' gives {{a}} and {{b}}, the same
 * as '{{a}}, {{b}}'.
 */
const parameters = (text) =>
  (text.match(/\{\{\s*\w+\s*\}\}/g) ?? []).map((name) => name.replace(/\s/g, '')).sort();
const read = (file) => new Map(flatten(JSON.parse(readFileSync(file, 'utf8'))));

const faults = [];
const texts = new Set();
const folder = 'src/assets/i18n';
const files = readdirSync(folder, { recursive: true }).filter((name) => name.endsWith('en.json'));
for (const file of files.map((name) => `${folder}/${name}`)) {
  const english = read(file);
  const french = read(file.replace('en.json', 'fr.json'));
  // Goes through the keys of both languages, as a text may be missing from either one.
  for (const path of new Set([...english.keys(), ...french.keys()])) {
    // Added even when one language lacks it, so that the search through the code below does not
    // report the same key again.
    texts.add(path);
    const [en, fr] = [english.get(path), french.get(path)];
    if (en === undefined || fr === undefined) faults.push(`${file}: ${path} is in one language only`);
    else if (String(parameters(en)) !== String(parameters(fr)))
      faults.push(`${file}: ${path} differs in parameters`);
  }
}

/**
 * Searched as plain text: a folder counts as loaded only when it stands there in single quotes
 * with its closing slash.
 */
const loaded = readFileSync('src/app/text-folders.ts', 'utf8');
for (const name of readdirSync(`${folder}/modules`))
  if (!loaded.includes(`'modules/${name}/'`))
    faults.push(`${folder}/modules/${name}: the program does not load it`);

const isCode = (name) => /\.(ts|html)$/.test(name) && !name.endsWith('.spec.ts');
for (const name of readdirSync('src', { recursive: true }).filter(isCode)) {
  const file = `src/${name}`;
  for (const { key, line } of findUnknownKeys(readFileSync(file, 'utf8'), file, texts))
    faults.push(`${file}:${line}: no text for ${key}`);
}

if (faults.length) {
  // Faults are gathered up to here, so one run shows them all.
  console.error(faults.join('\n'));
  process.exit(1);
}
