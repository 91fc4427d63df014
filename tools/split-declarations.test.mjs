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
    function raise(){count++}globalThis.effects=(globalThis.effects??0)+1;export{Second,first,raise,count};`,
  'other.js': `import{first}from"./library.js";var third=first()+"?";export{third};`,
};

test('a page loads only the declarations that it needs, and they work as before', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'split-'));
  for (const [name, code] of Object.entries(files)) writeFileSync(join(folder, name), code);
  const split = splitDeclarations({ main: [join(folder, 'main.js')] });
  const bundle = await rollup({ input: { main: join(folder, 'main.js') }, plugins: [split] });
  const { output } = await bundle.write({
    dir: join(folder, 'out'),
    entryFileNames: '[name].mjs',
    chunkFileNames: '[name].mjs',
    manualChunks: split.groupOf,
  });

  const codeOf = (wanted) => output.find(({ name }) => name === wanted).code;
  match(codeOf('main'), /"first"/);
  doesNotMatch(codeOf('main'), /class/);
  match(codeOf('more'), /extends Base/);

  await import(join(folder, 'out/main.mjs'));
  await new Promise((resolve) => setTimeout(resolve, 100));
  rmSync(folder, { recursive: true });
  deepEqual(globalThis.log, ['first', 1, 'second', 'first', 2, 'first?']);
  deepEqual(globalThis.effects, 1);
});
