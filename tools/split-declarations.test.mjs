/*
 * Builds a small program with the splitting plugin, then checks the result twice: by reading the
 * code of the chunks and by running them. The sources go to a temporary folder, since both the
 * bundler and the final import work on real files. What the modules do at run time is left on
 * globalThis, where the test reads it after the import.
 */
import { deepEqual, match, doesNotMatch } from 'node:assert/strict';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { rollup } from 'rollup';
import { splitDeclarations } from './split-declarations.mjs';

/** As the bundler writes them: flat, with every name that a file shares in one list at its end. */
const files = {
  'main.js': `import{first,count}from"./library.js";globalThis.log=[first(),count];import("./later.js");`,
  'later.js': `import{Second,first,raise,count}from"./library.js";import{third}from"./other.js";raise();
    globalThis.log.push(new Second().name,first(),count,third);export{};`,
  'library.js': `var count=1,Base=class{name="second"},Second=class extends Base{};function first(){return"first"}
    function raise(){count++}globalThis.effects=(globalThis.effects??0)+1;var unused=1;export{Second,first,raise,count,unused};`,
  'other.js': `import{first}from"./library.js";import{mark}from"./mark.js";var third=first()+mark;export{third};`,
  'mark.js': `var mark="?";globalThis.effects++;export{mark};`,
};

test('a page loads only the declarations that it needs, and they work as before', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'split-'));
  for (const [name, code] of Object.entries(files)) writeFileSync(join(folder, name), code);
  const split = splitDeclarations({ main: [join(folder, 'main.js')], next: [join(folder, 'later.js')] });
  const bundle = await rollup({ input: { main: join(folder, 'main.js') }, plugins: [split] });
  const { output } = await bundle.write({
    dir: join(folder, 'out'),
    entryFileNames: '[name].mjs',
    chunkFileNames: '[name].mjs',
    manualChunks: split.groupOf,
  });

  const [main, ...others] = output;
  // No static imports: all that the first page needs is inside its own chunk.
  deepEqual(main.imports, []);
  match(main.code, /"first"/);
  doesNotMatch(main.code, /class|unused/);
  match(others.find(({ name }) => name === 'next').code, /extends Base/);

  await import(join(folder, 'out/main.mjs'));
  // Importing main does not wait for the import() inside it, so later.js gets time to load before
  // its folder is deleted and the log is read.
  await new Promise((resolve) => setTimeout(resolve, 100));
  rmSync(folder, { recursive: true });
  // The first two entries come from main. raise() then lifts count from 1 to 2, which shows that
  // both chunks share one variable.
  deepEqual(globalThis.log, ['first', 1, 'second', 'first', 2, 'first?']);
  // One from library.js and one from mark.js; a library that ran twice would give 3.
  deepEqual(globalThis.effects, 2);
});
