/* Opens the login page of the production build and weighs the script that a phone fetches for it. */
import { existsSync, readFileSync } from 'node:fs';
import { extname } from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';

/**
 * In kB of 1000 bytes, compressed: 220 prints the sizes by script and still passes, 260 ends with
 * exit code 1.
 */
const goal = 200;
const limit = 250;
const types = {
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.html': 'text/html',
  '.json': 'application/json',
};

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage({ viewport: { width: 375, height: 800 } });
/**
 * Keyed by path, so a script that is fetched twice weighs once, though both fetches count as
 * requests.
 */
const scripts = new Map();
let requests = 0;

// Must be in place before the page opens: no server runs, and localhost is answered out of dist/.
await page.route('**/*', (route) => {
  requests++;
  const { hostname, pathname } = new URL(route.request().url());
  // The gateway and the other services: an empty answer is enough to show the page.
  if (hostname !== 'localhost') {
    const headers = { 'Access-Control-Allow-Origin': '*', 'Access-Control-Allow-Headers': '*' };
    return route.fulfill({ json: pathname.endsWith('/organisations') ? [] : {}, headers });
  }
  const file = `dist${pathname}`;
  // A path without an extension, such as /login, gets index.html, and the program's own router
  // takes it from there. So does a file that does not exist, which then adds nothing to the
  // weight.
  const path = extname(pathname) && existsSync(file) ? file : 'dist/index.html';
  const body = readFileSync(path);
  if (path.endsWith('.js')) scripts.set(pathname, gzipSync(body).length / 1000);
  return route.fulfill({ body, contentType: types[extname(path)] ?? 'application/octet-stream' });
});
await page.goto('http://localhost/login');
await page.locator('app-login input').first().waitFor({ timeout: 15_000 });
// Scripts that are still on their way when the first input appears count too.
await page.waitForLoadState('networkidle');
await browser.close();

const total = [...scripts.values()].reduce((sum, size) => sum + size, 0);
console.log(
  `The login page makes ${requests} requests; ${scripts.size} of them fetch ${total.toFixed(0)} kB of compressed script.`,
);
if (total > goal)
  console.warn(`That is more than the ${goal} kB it should need:`, Object.fromEntries(scripts));
if (total > limit) process.exit(1);
