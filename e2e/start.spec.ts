import type { Page } from '@playwright/test';
import { expect, logIn, rememberTown, test } from './support/test';

/** Holds back what the page asks for until the returned function is called. */
const hold = async (page: Page, url: string | RegExp): Promise<() => void> => {
  let release = (): void => undefined;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(url, async (route) => {
    await released;
    await route.continue();
  });
  return () => release();
};

test('the first page waits for its texts under the logo', async ({ page }) => {
  const release = await hold(page, '**/assets/i18n/en.json');
  await page.goto('/login');
  await expect(page.locator('#start img')).toBeVisible();
  // The other texts come, and with them the page if it did not wait.
  await page.waitForLoadState('networkidle', { timeout: 2000 }).catch(() => undefined);
  await expect(page.locator('app-login')).toHaveCount(0);

  release();
  await expect(page.getByRole('heading', { name: 'Log in to your nuvik+ account' })).toBeVisible();
  await expect(page.locator('#start')).toHaveCount(0);
});

test('something moves while the code of the next page loads', async ({ page }) => {
  await rememberTown(page);
  await page.goto('/login');
  const email = page.getByLabel('Email', { exact: true });
  await expect(email).toBeVisible();
  const release = await hold(page, /\/(chunk|start)-.*\.js$/);
  const signedIn = page.waitForResponse((response) => response.url().endsWith('/profile') && response.ok());
  await logIn(page);
  await signedIn;
  await expect(page.getByRole('progressbar', { name: 'Loading…' })).toBeVisible();
  await expect(email).toBeVisible();
  await expect(page.locator('app-login [type=submit]')).toHaveAttribute('aria-disabled', 'true');

  release();
  await expect(page.getByRole('main')).toBeVisible();
  await expect(email).toHaveCount(0);
  await expect(page.getByRole('progressbar', { name: 'Loading…' })).toHaveCount(0);
});
