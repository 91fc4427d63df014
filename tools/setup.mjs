import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { findChromium } from './chromium.mjs';

const shell = process.platform === 'win32';

/** Runs a command in the foreground; a failure ends the program with its exit code. */
export const run = (command, args, options = {}) => {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell, ...options });
  if (status !== 0) process.exit(status ?? 1);
};

const installedMarker = 'node_modules/.package-lock.json';

/** Installs the packages when they are missing or older than the lock file. */
export const installPackages = () => {
  const [major, minor] = process.versions.node.split('.').map(Number);
  // As `engines` in package.json.
  const isSupported = major === 20 ? minor >= 19 : major > 22 || (major === 22 && minor >= 12);
  if (!isSupported) {
    console.error(`nuvik+ needs Node.js 20.19, 22.12 or newer; this is ${process.version}.`);
    process.exit(1);
  }
  if (
    existsSync(installedMarker) &&
    statSync(installedMarker).mtimeMs >= statSync('package-lock.json').mtimeMs
  )
    return;
  run('npm', ['ci']);
};

const canInstallDebianPackages = () => {
  try {
    execFileSync('which', ['apt-get']);
    return process.getuid?.() === 0;
  } catch {
    return false;
  }
};

/** Makes sure that the journeys have a browser: Debian's where possible, else the test library's own. */
export const installBrowser = () => {
  if (findChromium()) return;
  if (canInstallDebianPackages()) {
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium']);
  } else {
    run('npx', ['playwright', 'install', 'chromium']);
  }
};
