import type { Page } from '@playwright/test';
import { expect, expectAccessible, test } from './support/test';

const shops = (page: Page) => page.locator('app-business-list-card');
const names = (page: Page) => shops(page).getByRole('heading');
const scrollToEnd = (page: Page) => page.getByRole('main').evaluate((main) => main.scrollTo(0, 99_999));

test('the shops of the town can be searched, filtered, scrolled through and liked', async ({
  page,
  signIn,
}) => {
  await signIn('/businesses');
  await expect(names(page)).toContainText(['Boulangerie Le Moulin à Pain']);
  await expectAccessible(page);
  await scrollToEnd(page);
  await expect(shops(page)).toHaveCount(20);
  await scrollToEnd(page);
  await expect(shops(page)).toHaveCount(27);
  await scrollToEnd(page);
  await expect(page.getByText('No more businesses found')).toBeVisible();
  await page.getByRole('button', { name: 'Back to the top' }).click();
  await expect(page.getByRole('searchbox')).toBeInViewport();

  await page.getByRole('button', { name: 'Categories' }).click();
  await page.getByText('Cafe', { exact: true }).click();
  await page.getByText('Restaurant', { exact: true }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('button', { name: 'Categories (2)' })).toBeVisible();
  await page.getByRole('button', { name: 'Sort' }).click();
  await page.getByText('Name A to Z').click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(names(page)).toHaveText([
    'Café du Collège',
    'Chez Mamie Rose',
    'Crèmerie du Quai',
    'Microtorréfaction Grain Noir',
    'Pizzeria Vesuvio',
  ]);

  await page.getByRole('searchbox').fill('creme');
  await expect(names(page)).toHaveText(['Crèmerie du Quai']);
  const heart = page.getByRole('button', { name: 'I like Crèmerie du Quai' });
  await heart.click();
  await expect(shops(page)).toContainText('134');
  await expect(page).toHaveURL('/businesses');
  await page.reload();
  const directory = page.waitForRequest(/shops\?.*limit=100/);
  await page.getByRole('button', { name: 'My favourites' }).click();
  await directory;
  await expect(names(page)).toHaveText(['Crèmerie du Quai']);

  await page.getByRole('searchbox').fill('nothing of the kind');
  await expect(page.getByText('No businesses found')).toBeVisible();
});

test('a shop tells its hours and its privileges, in both languages', async ({ page, platform, signIn }) => {
  await signIn('/businesses');
  await page.getByRole('link', { name: 'Boulangerie Le Moulin à Pain' }).click();
  await expect(page.getByRole('link', { name: '(418) 555-0151' })).toHaveAttribute(
    'href',
    'tel:(418) 555-0151',
  );
  await page.getByRole('button', { name: /Open|Closed/ }).click();
  await expect(page.getByText('7:00 AM - 6:00 PM')).toHaveCount(6);
  await expect(page.getByText('Every second croissant is free')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: /^fr$/i }).click();
  await expect(page.getByText('un croissant sur deux')).toBeVisible();
  await expect(page.getByText('Dimanche')).toBeVisible();

  // A like that the gateway refuses is taken back, with its count.
  await platform.control.fail({ path: '/market/vendor', method: 'POST', status: 500 });
  const heart = page.getByRole('button', { name: /J’aime/ });
  await heart.click();
  await expect(heart).toHaveAttribute('aria-pressed', 'false');
  await expect(page.locator('app-business-like-button')).toHaveText('87');
});

test('a directory or a shop that cannot be loaded says so, and tries again', async ({
  page,
  platform,
  signIn,
}) => {
  await platform.control.fail({ path: '/market/vendor/LORIMONT/shops', status: 500 });
  await signIn('/businesses');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(shops(page).first()).toBeVisible();

  await page.goto('/business/unknown-shop');
  await expect(page.getByText('Unable to load business details.')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Go Back' }).click();
  await expect(page).toHaveURL('/businesses');
});
