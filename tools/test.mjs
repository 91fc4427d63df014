/* Everything that must hold before a change lands, in the order that fails soonest. */
import { installBrowser, installPackages, run } from './setup.mjs';

installPackages();
installBrowser();

const steps = [
  ['Lint', 'npm', ['run', '--silent', 'lint']],
  ['Types of the program', 'npx', ['ngc', '-p', 'tsconfig.app.json', '--noEmit']],
  ['Types of the local platform', 'npx', ['tsc', '-p', 'gateway/tsconfig.json', '--noEmit']],
  ['Types of the journeys and tools', 'npx', ['tsc', '-p', 'tsconfig.e2e.json']],
  ['Texts', 'node', ['tools/check-texts.mjs']],
  ['Unit tests', 'npm', ['run', '--silent', 'unit']],
  ['Production build', 'npx', ['ng', 'build']],
  ['First load', 'node', ['tools/check-first-load.mjs']],
  ['Build for the journeys', 'npx', ['ng', 'build', '--configuration', 'journeys']],
  ['Journeys', 'npm', ['run', '--silent', 'journeys']],
];
for (const [name, command, args] of steps) {
  console.log(`\n— ${name}`);
  run(command, args);
}
