import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout } from 'node:timers/promises';
import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Browser, type Page } from '@playwright/test';
import { PlatformControl } from '../../gateway/control-client';
import { lead, shiftClock } from './day';

const camille = 'camille.gagnon@example.com';
const demoPassword = 'Bonjour2024';

/** The addresses of a worker's own copy of the whole platform. */
export interface Platform {
  web: string;
  gateway: string;
  outside: string;
  /** The program on an organisation's own host. */
  host(subdomain: string): string;
  /** Slows, fails and shows what the platform does. */
  control: PlatformControl;
}

interface TestFixtures {
  /** A journey presses at once what a citizen reads first. Unless it is about that, its presses count as read. */
  readsFirst: boolean;
  /** Each test begins with the platform as it was at its start. */
  freshPlatform: undefined;
  /** Opens the address on a device that is signed in; `logIn` does that through the login page. */
  signIn(path?: string, citizen?: { email?: string; town?: string }): Promise<void>;
}

/**
 * Starts the platform on three ports in a row. Those of a worker that has just ended may take a moment to be free
 * again; the platform itself tells what else stands in its way.
 */
const startPlatform = async (port: number): Promise<ChildProcess> => {
  for (let attempt = 0; attempt < 5; attempt++) {
    const server = spawn(
      process.execPath,
      ['--import', 'tsx', '--import', './e2e/support/day.ts', 'gateway/main.ts'],
      {
        env: {
          ...process.env,
          NUVIK_WEB_ROOT: process.env['NUVIK_WEB_ROOT'] ?? 'dist-journeys',
          NUVIK_WEB_PORT: String(port),
          NUVIK_GATEWAY_PORT: String(port + 1),
          NUVIK_OUTSIDE_PORT: String(port + 2),
        },
        stdio: ['ignore', 'pipe', 'inherit'],
      },
    );
    // Its first words come when all ports listen.
    const hasStarted = await Promise.race([
      once(server.stdout, 'data').then(() => true),
      once(server, 'exit').then(() => false),
    ]);
    if (hasStarted) {
      server.stdout.resume();
      return server;
    }
    await setTimeout(1000);
  }
  throw new Error(`The local platform does not start on the ports ${port} to ${port + 2}`);
};

/** For the page, each press happens a day later than it does. */
const pressLater = () =>
  Object.defineProperty(UIEvent.prototype, 'timeStamp', {
    get(this: UIEvent) {
      return Number(Reflect.get(Event.prototype, 'timeStamp', this)) + 24 * 3600_000;
    },
  });

export const test = base.extend<TestFixtures, { platform: Platform }>({
  platform: [
    // eslint-disable-next-line no-empty-pattern -- the test library reads the fixtures off this pattern.
    async ({}, use, { parallelIndex }) => {
      const port = Number(process.env['NUVIK_E2E_PORT'] ?? 9100) + 10 * parallelIndex;
      const url = (offset: number) => `http://localhost:${port + offset}`;
      const server = await startPlatform(port);
      // A worker that is stopped early does not come to the end of this fixture.
      const stop = () => server.kill();
      process.once('exit', stop);
      const ended = once(server, 'exit');

      await use({
        web: url(0),
        gateway: url(1),
        outside: url(2),
        host: (subdomain) => `http://${subdomain}.nuvik.localhost:${port}`,
        control: new PlatformControl(url(1)),
      });
      process.off('exit', stop);
      stop();
      await ended;
    },
    { scope: 'worker', timeout: 120_000 },
  ],

  baseURL: async ({ platform }, use) => use(platform.web),

  freshPlatform: [
    async ({ platform }, use) => {
      await platform.control.reset();
      await use(undefined);
    },
    { auto: true },
  ],

  readsFirst: [true, { option: true }],

  context: async ({ context, readsFirst }, use) => {
    await context.addInitScript(shiftClock, lead);
    if (readsFirst) await context.addInitScript(pressLater);
    await use(context);
    // What a page still asks for at the end of its journey is no failure.
    await Promise.all(context.pages().map((page) => page.unrouteAll({ behavior: 'ignoreErrors' })));
  },

  signIn: async ({ context, page, platform }, use) => {
    await use(async (path = '/', { email = camille, town = 'LORIMONT' } = {}) => {
      const answer = await fetch(`${platform.gateway}/auth/signin`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', 'X-Application': 'user', 'x-organisation': town },
        body: JSON.stringify({ email, password: demoPassword }),
      });
      expect(answer.ok).toBe(true);
      const localStorage = [
        { name: 'nuvik-org', value: town },
        { name: 'nuvik-auth', value: await answer.text() },
      ];
      const { origin } = new URL(path, platform.web);
      await context.setStorageState({ cookies: [], origins: [{ origin, localStorage }] });
      await page.goto(path);
    });
  },
});

/** As after an earlier sign-in on this device; a town that it remembers already stays. */
export const rememberTown = (page: Page, town = 'LORIMONT') =>
  page.addInitScript((tag) => {
    if (!localStorage.getItem('nuvik-org')) localStorage.setItem('nuvik-org', tag);
  }, town);

/** Another device of the citizen who is signed in on the page. */
export const openOtherDevice = async (browser: Browser, page: Page): Promise<Page> => {
  const device = await browser.newContext({
    baseURL: new URL(page.url()).origin,
    storageState: await page.context().storageState(),
  });
  await device.addInitScript(shiftClock, lead);
  await device.addInitScript(pressLater);
  return device.newPage();
};

/** Fills in the login page and sends it. The phone app would take a password that comes at once for autofill. */
export const logIn = async (page: Page, email = camille, password = demoPassword): Promise<void> => {
  await page.getByLabel('Email', { exact: true }).fill(email);
  await page.getByLabel('Password', { exact: true }).clear();
  await page.getByLabel('Password', { exact: true }).pressSequentially(password);
  await page.keyboard.press('Enter');
};

/** Fails on every accessibility fault that axe finds on the page as it stands. */
export const expectAccessible = async (page: Page, exclude: string[] = []): Promise<void> => {
  const axe = new AxeBuilder({ page }).withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']);
  for (const selector of exclude) axe.exclude(selector);
  const { violations } = await axe.analyze();
  expect(violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' ')}`)).toEqual([]);
};

export { camille, demoPassword, expect };
