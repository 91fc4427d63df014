import type { Page, Request } from '@playwright/test';
import { citySelector, mainMenu } from './support/shell';
import { expect, logIn, type Platform, test } from './support/test';

/** Something that takes longer than its citizen stays. */
interface Unfinished {
  name: string;
  /** The request that is still on its way when the citizen signs out. */
  slow(request: Request): boolean;
  /** Does all up to the press that sends it, from whatever page the citizen is on. */
  begin(page: Page): Promise<void>;
  /** How it ends, with somebody else signed in. */
  expectDone(platform: Platform): Promise<void>;
}

const orderOfTowns: Unfinished = {
  name: 'an order of towns',
  slow: (request) => request.url().includes('/preferences/organisation'),
  begin: async (page) => {
    await citySelector(page).click();
    await page.getByRole('button', { name: 'Move Lorimont' }).press('ArrowDown');
  },
  expectDone: async ({ control }) => {
    const townsOf = async (name: string) =>
      (await control.profileOf(name))?.preferences.organisations.map(({ tag }) => tag);
    await expect.poll(async () => (await townsOf('Camille'))?.slice(0, 2)).toEqual(['KESTRIN', 'LORIMONT']);
    expect(await townsOf('Camille')).toHaveLength(7);
    expect((await townsOf('Marc'))?.[0]).toBe('LORIMONT');
  },
};

test('what is under way when a citizen signs out is done in her name, not in that of the next one', async ({
  page,
  platform,
  signIn,
}) => {
  const underWay = [orderOfTowns];
  await signIn();
  await expect(mainMenu(page)).toContainText('Local news');
  await page.waitForLoadState('networkidle');

  const release: (() => void)[] = [];
  for (const { name, slow, begin } of underWay) {
    await test.step(name, async () => {
      const isReleased = new Promise<void>((resolve) => release.push(resolve));
      let isHeld = false;
      await page.route(
        (url) => url.origin === platform.gateway,
        async (route) => {
          if (isHeld || !slow(route.request())) return route.fallback();
          isHeld = true;
          await isReleased;
          await route.continue();
        },
      );
      await begin(page);
      await expect.poll(() => isHeld).toBe(true);
    });
  }

  // From another tab: a dialog that is still open would be in the way.
  const other = await page.context().newPage();
  await other.goto('/logout');
  await expect(other).toHaveURL(/login/);
  await other.close();
  await logIn(page, 'marc.tremblay@example.com');
  await expect(mainMenu(page)).toContainText('Local news');
  for (const resume of release) resume();
  for (const { expectDone } of underWay) await expectDone(platform);
});
