import type { Page } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { expect, expectAccessible, type Platform, test } from './support/test';

const charges = async (platform: Platform) =>
  (await platform.control.charges()).map(({ totalAmount }) => totalAmount);
const checkout = (page: Page, title: string) => page.getByRole('dialog', { name: title });
const payNow = async (page: Page) => page.getByRole('main').getByRole('button', { name: 'Pay now' }).click();

const give = async (page: Page, cause: string, amount: string) => {
  await page.getByRole('button', { name: `Add ${cause}` }).click();
  await page.getByLabel('Custom amount').fill(amount);
  await page.getByRole('button', { name: 'Add to cart' }).click();
};

test('a citizen gives to two causes, thinks again about one, pays and gives again', async ({
  page,
  platform,
  signIn,
}) => {
  // Gifts can be paid in a town that sells no tickets.
  await page.route('**/market/items/ticket/**', (route) => route.fulfill({ status: 403 }));
  await signIn('/donations');
  await expect(page.locator('app-donation-card')).toHaveCount(2);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Make a donation' }).click();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Add Books for all' }).click();
  await page.getByRole('button', { name: '10$' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await page.getByRole('button', { name: 'Add Lorimont food bank' }).click();
  await page.getByLabel('Custom amount').fill('1e3');
  await expect(page.getByRole('button', { name: 'Add to cart' })).toBeDisabled();
  await page.getByLabel('Custom amount').fill('7,25');
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await page.getByRole('button', { name: 'Subtotal: 17.25$ Go to cart' }).click();

  await expect(page.getByText('17.25$')).toHaveCount(2);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Remove Lorimont food bank' }).click();
  await expect(page.getByText('17.25$')).toHaveCount(0);
  await payNow(page);
  const dialog = checkout(page, 'Donation Total');
  await expect(dialog).toContainText('$ 10.00');
  await fillCard(page, cardNumbers.declined);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('The card was declined.')).toBeVisible();
  expect(await charges(platform)).toEqual([]);

  await payNow(page);
  await fillCard(page, cardNumbers.visa);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL('/donations');
  expect(await charges(platform)).toEqual([10]);

  await page.getByRole('button', { name: 'Books for all' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Donate again' }).click();
  await page.getByRole('button', { name: '5$', exact: true }).click();
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await expect(page.getByRole('button', { name: 'Subtotal: 5$' })).toBeEnabled();
});

test('tickets of two types for a later day are chosen, changed and paid', async ({
  page,
  platform,
  signIn,
}) => {
  // A Wednesday: the museum is closed on Mondays.
  const day = new Date();
  day.setDate(day.getDate() + 1 + ((9 - day.getDay()) % 7));
  await page.route('**/market/items/donation/**', (route) => route.fulfill({ status: 403 }));
  await signIn('/tickets');
  await expect(page.getByText('Valid today')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Buy tickets' }).click();
  await page.getByRole('button', { name: 'Add Musée de la Drave' }).click();

  await page.getByRole('button', { name: /^Date/ }).click();
  if (day.getMonth() !== new Date().getMonth())
    await page.getByRole('button', { name: 'Next month' }).click();
  await page
    .locator('.mat-calendar-body-cell')
    .filter({ hasText: new RegExp(`^\\s*${day.getDate()}\\s*$`) })
    .click();
  await page.getByRole('button', { name: 'One more: Adult' }).click();
  await page.getByRole('button', { name: 'One more: Children' }).click();
  await expect(page.getByText('Subtotal: 18.50$')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByText('(1 * 12.50$)')).toBeVisible();

  // Back at the same day, with the same tickets.
  await page.getByRole('button', { name: 'Back to ticket amount' }).click();
  await expect(page.getByRole('button', { name: /^Date/ })).toContainText(` ${day.getDate()}`);
  await page.getByRole('button', { name: 'One more: Adult' }).click();
  await expect(page.getByText('Subtotal: 31.00$')).toBeVisible();
  await page.getByRole('button', { name: 'One less: Children' }).click();
  await expect(page.getByText('Subtotal: 25.00$')).toBeVisible();
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByText('28.74$')).toBeVisible();
  await expectAccessible(page);

  await payNow(page);
  await expect(checkout(page, 'Ticket payment')).toContainText('$ 28.74');
  await fillCard(page, cardNumbers.visa);
  await checkout(page, 'Ticket payment').getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL('/tickets');
  await page.getByRole('button', { name: 'Musée de la Drave' }).first().click();
  await expect(page.getByRole('dialog')).toContainText('25$');
  await expectAccessible(page);
  expect(await charges(platform)).toEqual([28.74]);
});

test('a payment whose answer is lost is charged once, and the citizen learns of it', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/donations/category');
  await give(page, 'Books for all', '20');
  await page.getByRole('button', { name: 'Subtotal: 20$' }).click();

  // The network is gone from the moment of the charge on.
  const isMarket = (url: URL) => url.pathname.startsWith('/market');
  await page.route('**/market/cart/purchase', async (route) => {
    await route.fetch();
    await page.route(isMarket, (later) => later.abort());
    await route.abort();
  });
  await payNow(page);
  await fillCard(page, cardNumbers.visa);
  await checkout(page, 'Donation Total').getByRole('button', { name: 'Pay now' }).click();
  const notice = page.getByRole('dialog', { name: 'Payment not confirmed' });
  await expect(notice).toBeVisible();
  await notice.getByRole('button', { name: 'Close' }).last().click();

  await page.unroute(isMarket);
  await payNow(page);
  await expect(page.getByText('Your earlier payment did go through.')).toBeVisible();
  await expect(page).toHaveURL('/donations/category');
  expect(await charges(platform)).toEqual([20]);
});

test('a cart that another device changed is shown anew before it is paid', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/donations/category');
  await give(page, 'Books for all', '20');
  await page.getByRole('button', { name: 'Subtotal: 20$' }).click();
  await expect(page.getByRole('main').getByRole('button', { name: 'Pay now' })).toBeVisible();

  const other = await page.context().newPage();
  await other.goto('/donations/category');
  await give(other, 'Friends of the river', '5');
  await expect(other.getByRole('button', { name: 'Subtotal: 25$' })).toBeVisible();

  await payNow(page);
  await expect(page.getByText('Your cart has changed.')).toBeVisible();
  await expect(page.getByText('25$')).toHaveCount(2);
  await payNow(page);
  await expect(checkout(page, 'Donation Total')).toContainText('$ 25.00');

  // Also while the card is typed.
  await give(other, 'Friends of the river', '5');
  await expect(other.getByRole('button', { name: 'Subtotal: 30$' })).toBeVisible();
  await fillCard(page, cardNumbers.visa);
  await checkout(page, 'Donation Total').getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('30$')).toHaveCount(2);
  expect(await charges(platform)).toEqual([]);
});

test('histories that cannot be loaded say so, and try again', async ({ page, platform, signIn }) => {
  await platform.control.fail({ path: '/market/items/donation/history', status: 500 });
  await platform.control.fail({ path: '/market/items/ticket/history', status: 500 });
  await signIn('/donations');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-donation-card')).toHaveCount(2);
  await page.getByRole('link', { name: 'Tickets' }).last().click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-ticket-card')).toHaveCount(2);
});
