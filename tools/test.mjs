/* Everything that must hold before a change lands, in the order that fails soonest. */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installBrowser, installPackages, run } from './setup.mjs';

installPackages();
installBrowser();

/**
 * A new folder for each run, so no report of an earlier run can be counted.
 */
const reports = mkdtempSync(join(tmpdir(), 'nuvik-'));
const unitReport = join(reports, 'unit.json');
const journeyReport = join(reports, 'journeys.json');
// Playwright's JSON reporter takes its path from the environment, so this must be set before the
// journeys start.
process.env.PLAYWRIGHT_JSON_OUTPUT_FILE = journeyReport;

/**
 * Each step is a name to print, a command and its arguments. The journeys come after the build
 * made for them.
 */
const steps = [
  ['Lint', 'npm', ['run', '--silent', 'lint']],
  ['Tools', 'node', ['--test', 'tools/eslint/import-directions.test.mjs', 'tools/text-keys.test.mjs']],
  ['Types of the program', 'npx', ['ngc', '-p', 'tsconfig.app.json', '--noEmit']],
  ['Types of the local platform', 'npx', ['tsc', '-p', 'gateway/tsconfig.json', '--noEmit']],
  ['Types of the journeys and tools', 'npx', ['tsc', '-p', 'tsconfig.e2e.json']],
  ['Texts', 'node', ['tools/check-texts.mjs']],
  [
    'Unit tests',
    'npm',
    [
      'run',
      '--silent',
      'unit',
      '--',
      '--reporters=default',
      '--reporters=json',
      `--output-file=${unitReport}`,
    ],
  ],
  ['Production build', 'npm', ['run', '--silent', 'build']],
  ['First load', 'node', ['tools/check-first-load.mjs']],
  ['Build for the journeys', 'npm', ['run', '--silent', 'build', '--', '--configuration', 'journeys']],
  ['Journeys', 'npm', ['run', '--silent', 'journeys', '--', '--reporter=list,json']],
];

/**
 * Shared with the exit handler, which names the step that was running.
 */
let step = '';
// Runs after success and failure alike, and may only do synchronous work. A report that was never
// written reads as {}, so a stop at Lint gives "0 passed, 0 failed". Both reports are read before
// their folder is removed. Flaky journeys count as passed.
process.once('exit', (code) => {
  const read = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {});
  const { numPassedTests = 0, numFailedTests = 0 } = read(unitReport);
  const { expected = 0, flaky = 0, unexpected = 0 } = read(journeyReport).stats ?? {};
  rmSync(reports, { recursive: true });
  if (code) console.log(`\nStopped at: ${step}`);
  console.log(`\n${numPassedTests + expected + flaky} passed, ${numFailedTests + unexpected} failed`);
});

for (const [name, command, args] of steps) {
  // Set before the command runs, since the exit handler may be the next code to read it.
  step = name;
  console.log(`\n— ${name}`);
  run(command, args);
}
