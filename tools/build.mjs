/* Builds the program for a web host. Takes what `ng build` takes, `--configuration journeys` for one. */
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { parseArgs } from 'node:util';
import { rollup } from 'rollup';
import { run } from './setup.mjs';

/** What a signed-in citizen opens first: its code comes in one file. */
const startPages = [
  'src/shell/layouts/classic/layout-classic.component.ts',
  'src/home/page/page-home.component.ts',
];
// Nearly all of the main script runs at the start: browsers that know this hint compile it in one go.
const hint = '//# allFunctionsCalledOnLoad\n';

const { values } = parseArgs({
  options: { configuration: { type: 'string', short: 'c', default: 'production' } },
  strict: false,
});
const { options, configurations } = JSON.parse(readFileSync('angular.json', 'utf8')).projects.nuvik.architect
  .build;
const { base } = configurations[values.configuration]?.outputPath ?? options.outputPath;

run('npx', ['ng', 'build', '--stats-json', ...process.argv.slice(2)]);
await joinScripts();

/** Joins the many small files that a page needs at once: on a phone each one costs a round trip. */
async function joinScripts() {
  const stats = join(base, 'stats.json');
  const { outputs } = JSON.parse(readFileSync(stats, 'utf8'));
  const fileOf = (source) => {
    const file = Object.keys(outputs).find((name) => outputs[name].entryPoint === source);
    if (!file) throw new Error(`The build has no file for ${source}`);
    return file;
  };
  const withImports = (files) => {
    const found = new Set(files);
    for (const file of found)
      for (const { path, kind } of outputs[file].imports)
        if (kind === 'import-statement' && outputs[path]) found.add(path);
    return found;
  };
  const main = fileOf('src/main.ts');
  const first = withImports([main]);
  const start = withImports(startPages.map(fileOf));

  const bundle = await rollup({ input: join(base, main), preserveEntrySignatures: false });
  const { output } = await bundle.generate({
    compact: true,
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    onlyExplicitManualChunks: true,
    manualChunks: (path) => {
      const file = basename(path);
      return start.has(file) && !first.has(file) ? 'start' : undefined;
    },
  });
  await bundle.close();

  for (const name of readdirSync(base).filter((file) => file.endsWith('.js'))) rmSync(join(base, name));
  rmSync(stats);
  for (const { fileName, code, isEntry } of output)
    writeFileSync(join(base, fileName), isEntry ? hint + code : code);

  const page = join(base, 'index.html');
  const html = readFileSync(page, 'utf8')
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace(main, output[0].fileName);
  writeFileSync(page, html);
}
