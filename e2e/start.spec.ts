/*
 * Looks at the moments before a page is ready: the logo, the progress bar, the message of a failed
 * start, and notices that come late. Requests are slowed in two ways: hold keeps them waiting in
 * the browser until the test lets go, and platform.control.delay postpones an answer by a fixed
 * time. Either has to be in place before the step that sends the request.
 */
import type { Page } from '@playwright/test';
import { expect, logIn, rememberTown, test } from './support/test';

/** Holds back what the page asks for until the returned function is called. */
const hold = async (page: Page, url: string | RegExp): Promise<() => void> => {
  // A promise runs its executor at once, so release is already the resolver when hold returns.
  // Once released, the promise stays resolved and later matches pass without a wait.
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
  // The held file can keep the network busy, so the wait above may run into its limit of 2000 ms,
  // which is not a failure.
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
  // Set once the login page stands, so that its own scripts are not held back.
  const release = await hold(page, /\/(chunk|start)-.*\.js$/);
  const signedIn = page.waitForResponse((response) => response.url().endsWith('/profile') && response.ok());
  await logIn(page);
  await signedIn;
  // The profile has been answered by now, so the missing code is all that keeps the next page
  // away. Meanwhile the form stays, with its button marked as disabled.
  await expect(page.getByRole('progressbar', { name: 'Loading…' })).toBeVisible();
  await expect(email).toBeVisible();
  await expect(page.locator('app-login [type=submit]')).toHaveAttribute('aria-disabled', 'true');

  release();
  await expect(page.getByRole('main')).toBeVisible();
  await expect(email).toHaveCount(0);
  await expect(page.getByRole('progressbar', { name: 'Loading…' })).toHaveCount(0);
});

test('a start whose texts get lost says so, with a way on', async ({ page }) => {
  await page.route('**/i18n/**', (route) => route.abort());
  await page.goto('/login');
  await expect(page.getByRole('alert')).toContainText('nuvik+ could not start');
  // The rule has to go before the link is followed, or the second start would lose its texts too.
  await page.unroute('**/i18n/**');
  await page.getByRole('link', { name: 'Reload' }).click();
  await expect(page.getByRole('heading', { name: 'Log in to your nuvik+ account' })).toBeVisible();
});

test('a page that shows stands still, and waits for no notice forever', async ({
  page,
  platform,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 667 });
  await page.addInitScript(() => {
    // Adds up the layout shifts of one document and starts at 0 again after a reload. Two shifts
    // of 0.04 and 0.05 give 0.09, which is still under the limit of 0.1.
    const moves = Object.assign(window, { moved: 0 });
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries())
        moves.moved += (entry as PerformanceEntry & { value: number }).value;
    }).observe({ type: 'layout-shift', buffered: true });
  });
  const emergency = page.getByRole('link', { name: /Boil-water advisory/ });
  const invitation = page.getByRole('link', { name: 'Pay for street parking' });
  await platform.control.delay({ path: '/notices/active', ms: 700, times: 1 });
  await signIn();
  await expect(invitation).toBeVisible();
  await expect(emergency).toBeVisible();
  expect(await page.evaluate(() => (window as unknown as { moved: number }).moved)).toBeLessThan(0.1);

  await platform.control.delay({ path: '/notices/active', ms: 8000, times: 1 });
  await page.reload();
  await expect(invitation).toBeVisible();
  // The invitation is on screen without the advisory, so the page did not hold itself back for the
  // slow notices.
  await expect(emergency).toHaveCount(0);
});
