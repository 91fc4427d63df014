/* Builds the program for a web host. Takes what `ng build` takes, `--configuration journeys` for one. */
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, extname, join, resolve } from 'node:path';
import { parseArgs, promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { rollup } from 'rollup';
import { minify } from 'terser';
import { tsImport } from 'tsx/esm/api';
import { run } from './setup.mjs';

/** What a signed-in citizen opens first: its code comes in one file. */
const startPages = [
  'src/shell/layouts/classic/layout-classic.component.ts',
  'src/shell/menus/mobile-menu/mobile-menu.component.ts',
  'src/shell/footer/privacy-policies/privacy-policies.component.ts',
  'src/home/page/page-home.component.ts',
  'src/home/businesses/discover-city-widget.component.ts',
];
// Nearly all of the program's script runs at the start: browsers that know this hint compile it in one go.
const hint = '//# allFunctionsCalledOnLoad\n';

const { values } = parseArgs({
  options: { configuration: { type: 'string', short: 'c', default: 'production' } },
  strict: false,
});
const { options, configurations } = JSON.parse(readFileSync('angular.json', 'utf8')).projects.nuvik.architect
  .build;
const { base } = configurations[values.configuration]?.outputPath ?? options.outputPath;

run('npx', ['ng', 'build', '--stats-json', '--define', 'textsAreJoined=true', ...process.argv.slice(2)]);
await joinScripts();
await joinTexts();
await compress();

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
  const program = fileOf('src/program.ts');
  const start = startPages.map(fileOf);
  const login = [fileOf('src/auth/login/login.component.ts')];
  // Nobody needs both of these at once: what they share comes with the program.
  const ofLogin = withImports(login);
  const shared = [...withImports(start)].filter((file) => ofLogin.has(file));
  // A file belongs to the first group that needs it.
  const groups = { main: [main], program: [program, ...shared], login, start };
  const groupOf = new Map();
  for (const [name, files] of Object.entries(groups))
    for (const file of withImports(files)) if (!groupOf.has(file)) groupOf.set(file, name);

  const bundle = await rollup({ input: { main: resolve(base, main) }, preserveEntrySignatures: false });
  const { output } = await bundle.generate({
    compact: true,
    entryFileNames: '[name]-[hash].js',
    chunkFileNames: ({ name }) => `${name in groups ? name : 'chunk'}-[hash].js`,
    onlyExplicitManualChunks: true,
    manualChunks: (path) => groupOf.get(basename(path)),
  });
  await bundle.close();

  const replaced = Object.keys(outputs).filter((name) => name.endsWith('.js'));
  for (const name of replaced) rmSync(join(base, name));
  rmSync(stats);
  for (const { fileName, name, code } of output) {
    const text = name in groups ? (await minify(code, { module: true, compress: { passes: 3 } })).code : code;
    writeFileSync(join(base, fileName), name === 'program' ? hint + text : text);
  }

  const newName = (group) => output.find(({ name }) => name === group).fileName;
  const page = join(base, 'index.html');
  const icon = 'assets/images/favicon.svg';
  const html = readFileSync(page, 'utf8')
    .replace(icon, `data:image/svg+xml,${encodeURIComponent(readFileSync(join(base, icon), 'utf8'))}`)
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace(main, newName('main'))
    // After the small file, which then runs while this one is on its way.
    .replace('</body>', `<link rel="modulepreload" href="${newName('program')}"></body>`);
  writeFileSync(page, html);
}

/** Joins the texts of a language in one file, in the way that the program does when it finds them apart. */
async function joinTexts() {
  const folder = join(base, 'assets/i18n');
  const { textFolders } = await tsImport('../src/app/text-folders.ts', import.meta.url);
  const read = (name) => JSON.parse(readFileSync(join(folder, name), 'utf8'));
  const merge = (texts, more) => {
    for (const [key, text] of Object.entries(more))
      texts[key] = typeof text === 'object' ? merge({ ...texts[key] }, text) : text;
    return texts;
  };
  const joined = ['en', 'fr'].map((language) => {
    const files = textFolders.map((name) => [`${name}${language}.json`, `${name}en.json`]);
    return files.map((names) => read(names.find((name) => existsSync(join(folder, name))))).reduce(merge, {});
  });
  rmSync(join(folder, 'modules'), { recursive: true });
  ['en', 'fr'].forEach((language, at) =>
    writeFileSync(join(folder, `${language}.json`), JSON.stringify(joined[at])),
  );
}

/** Lays a compressed copy beside each text: better than what a web host makes of it on the way. */
async function compress() {
  const files = readdirSync(base, { recursive: true }).filter((name) =>
    ['.js', '.css', '.json', '.svg', '.html'].includes(extname(name)),
  );
  await Promise.all(
    files.map(async (name) => {
      const file = join(base, name);
      writeFileSync(`${file}.br`, await promisify(brotliCompress)(readFileSync(file)));
    }),
  );
}
