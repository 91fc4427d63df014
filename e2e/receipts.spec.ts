import type { Page } from '@playwright/test';
import { changePhoneAnswer, phoneCalls, runAsPhoneApp } from './support/phone';
import { expect, expectAccessible, test } from './support/test';

const rows = (page: Page) => page.locator('main').getByRole('listitem').getByRole('button');

const openPage = (page: Page) => page.getByRole('menuitem', { name: 'Transactions' }).click();

test('a citizen pages through the payments and keeps a receipt in French', async ({ page, signIn }) => {
  await signIn();
  await openPage(page);
  await expect(rows(page)).toHaveCount(10);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(page.getByText('11 – 20 of 26')).toBeVisible();
  await expect(rows(page).first()).toContainText('Subscription');
  await page.getByRole('button', { name: 'First page' }).click();

  await page.getByRole('button', { name: /^fr$/i }).click();
  await expect(page.getByRole('heading', { name: 'Paiements' })).toBeVisible();
  await rows(page).filter({ hasText: 'Abonnement' }).first().click();
  const receipt = page.getByRole('dialog', { name: 'Détails de transaction' });
  await expect(receipt).toContainText('189,71 $');
  await expectAccessible(page);

  const popup = page.waitForEvent('popup');
  await receipt.getByRole('button', { name: 'Télécharger' }).click();
  const pdf = await popup;
  await pdf.waitForURL(/^blob:/);
  const start = await page.evaluate(async (url) => (await (await fetch(url)).text()).slice(0, 5), pdf.url());
  expect(start).toBe('%PDF-');
});

test('an empty history may come without its list', async ({ page, platform, signIn }) => {
  await platform.control.fail({ path: '/payments/history', status: 200, body: {} });
  await signIn('/payments');
  await expect(page.getByText('No receipts')).toBeVisible();
});

test('only parking is titled as parking, and no receipt tells of 1970', async ({ page, signIn }) => {
  await signIn();
  await openPage(page);
  for (const [kind, title] of [
    ['Refund', 'Transaction details'],
    ['Donation', 'Transaction details'],
    ['Parking plan', 'Parking receipt'],
  ]) {
    await rows(page).filter({ hasText: kind }).first().click();
    const receipt = page.getByRole('dialog', { name: title });
    await expect(receipt).toContainText('Total price');
    await expect(receipt).not.toContainText(/1970|Parking start time/);
    await receipt.getByRole('button', { name: 'Close' }).click();
    await expect(receipt).toBeHidden();
  }
});

test('a failed load can be tried again, and each visit reads new payments', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await platform.control.fail({ path: '/payments/history', status: 500, times: 1 });
  await openPage(page);
  await expect(page.getByRole('alert')).toContainText('Your payments could not be loaded.');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(rows(page)).toHaveCount(10);
  await expect(page.getByRole('alert')).toBeHidden();
  await expect(rows(page).first()).toContainText('$4.88');

  await page.getByRole('menuitem', { name: 'Home' }).click();
  await expect(page).toHaveURL(/\/$/);
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('nuvik-auth') ?? '{}').accessToken);
  const paid = await fetch(`${platform.gateway}/payments`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${token}`,
      'Accept-Language': 'en',
      'Content-Type': 'application/json',
      'X-Application': 'user',
    },
    body: JSON.stringify({
      transactionType: 'DONATION',
      paymentMethodType: 'FREE',
      items: [{ code: 'GIFT' }],
      totalAmount: 0,
      totalTaxAmount: 0,
    }),
  });
  expect(paid.status).toBe(201);
  await openPage(page);
  await expect(rows(page).first()).toContainText('Donation');
});

test('the phone app saves a receipt among the documents, once it may', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await runAsPhoneApp(page, {
    Filesystem: { requestPermissions: { publicStorage: 'denied' }, writeFile: {} },
  });
  const savedFiles = () => phoneCalls(page, 'Filesystem.writeFile');
  await signIn('/payments');
  await rows(page).first().click();
  const download = page.getByRole('button', { name: 'Download' });

  await download.click();
  await expect(page.getByText('Permission to download files denied')).toBeVisible();
  expect(await savedFiles()).toEqual([]);

  await changePhoneAnswer(page, 'Filesystem', 'requestPermissions', { publicStorage: 'granted' });
  await download.click();
  await expect(page.getByText('Success!')).toBeVisible();
  expect(await savedFiles()).toEqual([
    {
      path: expect.stringMatching(/^nuvik\+_receipt_[\dT.Z-]+-\d+\.pdf$/),
      directory: 'DOCUMENTS',
      recursive: true,
      data: expect.stringMatching(/^data:application\/pdf;.*base64,JVBERi/),
    },
  ]);
});
