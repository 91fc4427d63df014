/* Builds the program for a web host. Takes what `ng build` takes, `--configuration journeys` for one. */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { run } from './setup.mjs';

const { values } = parseArgs({
  options: { configuration: { type: 'string', short: 'c', default: 'production' } },
  strict: false,
});
const { options, configurations } = JSON.parse(readFileSync('angular.json', 'utf8')).projects.nuvik.architect
  .build;
const { base } = configurations[values.configuration]?.outputPath ?? options.outputPath;

// Joins the many small files that a page needs at once: on a phone each one costs a round trip.
const env = { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' };
run('npx', ['ng', 'build', ...process.argv.slice(2)], { env });

// Nearly all of the main script runs at the start: browsers that know this hint compile it in one go.
const hint = '//# allFunctionsCalledOnLoad\n';
for (const name of readdirSync(base).filter((file) => /^main\b.*\.js$/.test(file))) {
  const path = join(base, name);
  writeFileSync(path, hint + readFileSync(path, 'utf8'));
}
