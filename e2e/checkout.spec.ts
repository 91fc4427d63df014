/*
 * Drives the checkout dialog in a browser and, where a payment goes through, compares what the
 * user saw with the charges that the platform recorded. The tests sign in on /checkout, get the
 * dialog from openCheckout and act inside it. Delays and network faults are set before the step
 * that should meet them, since they cannot reach a request already answered. The charges are read
 * after the dialog has gone, which is the sign that the payment is finished.
 */
import type { Page } from '@playwright/test';
import { cardNumbers, fillCard, hostedField } from './support/cards';
import { expect, expectAccessible, test } from './support/test';

const openCheckout = async (page: Page) => {
  // However impatient the citizen, one checkout opens.
  await page.getByRole('button', { name: 'Pay 1234.5 dollars' }).dblclick();
  // The locator is looked up anew at each use and must match one element, so a second dialog from
  // the double click would fail the next assertion.
  return page.getByRole('dialog', { name: 'Test payment' });
};

test('pays once with a saved card, and waits for its caller meanwhile', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/checkout', { town: 'TESSALOUP' });
  const dialog = await openCheckout(page);
  await expect(dialog).toContainText('$ 1,234.50');
  await expect(dialog.getByRole('button', { name: 'Carte du quotidien' })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'My card' }).click();

  // The 1.5 seconds keep the payment pending while the lines below try a second click, Escape and
  // a click outside the dialog.
  await platform.control.delay({ path: '/payments', ms: 1500 });
  await dialog.getByRole('button', { name: 'Pay now' }).dblclick();
  await expect(dialog.getByRole('button', { name: 'Close' })).toHaveAttribute('aria-disabled', 'true');
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await expect(dialog).toBeVisible();

  await expect(dialog).toBeHidden();
  // An array here must match in length too, so this also proves that the double click charged
  // once.
  expect(await platform.control.charges()).toMatchObject([{ cardType: 'master', retainCard: false }]);
});

test('pays once with a new card and keeps it, though the vault refused an earlier one', async ({
  page,
  platform,
  signIn,
}) => {
  const heard: string[] = [];
  page.on('console', (message) => heard.push(message.text()));
  // Requests of embedded frames are left out: the check is on what the page itself sends or logs.
  // Both listeners are set before sign-in so that nothing early is missed.
  page.on('request', (request) => {
    if (request.frame() === page.mainFrame()) heard.push(`${request.url()} ${request.postData() ?? ''}`);
  });
  await signIn('/checkout', { town: 'TESSALOUP' });
  const dialog = await openCheckout(page);
  await dialog.getByRole('button', { name: 'Use other card' }).click();
  await expect(dialog.getByLabel('Cardholder name')).toBeVisible();
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(dialog.getByText('Required')).toHaveCount(2);
  await expect(dialog.getByText('Invalid')).toHaveCount(2);
  await expectAccessible(page);

  await fillCard(page, cardNumbers.refusedByVault);
  await dialog.getByText('Save card details').click();
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('Impossible to validate the credit card at the moment')).toBeVisible();

  // Only the number is replaced. The other fields and the ticked box must survive the refusal, as
  // retainCard: true shows below.
  await hostedField(page, 'Card number').fill(cardNumbers.visa);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(dialog).toBeHidden();
  expect(await platform.control.charges()).toMatchObject([{ cardType: 'visa', retainCard: true }]);

  // Spaces are dropped so that a number written in groups is found as well.
  const seen = [await page.content(), ...heard].join('\n').replaceAll(' ', '');
  // Proves that the payment request was heard; with an empty list the negative checks below would
  // pass for nothing.
  expect(seen).toContain('/payments');
  expect(seen).not.toContain(cardNumbers.visa);
  expect(seen).not.toContain(cardNumbers.refusedByVault);
  // Matches "cvv":"123", where three characters that are not letters stand between name and value.
  expect(seen).not.toMatch(/cvv[^a-z]{1,5}123/i);
});

test('gives the dialog back after a declined card', async ({ page, platform, signIn }) => {
  await signIn('/checkout', { email: 'noah.nouveau@example.com' });
  const dialog = await openCheckout(page);
  await fillCard(page, cardNumbers.declined);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('Failed: The card was declined.')).toBeVisible();
  // He has no citizen card to take the billing address from, which is no failure.
  expect(await page.getByText('Not found').count()).toBe(0);
  await hostedField(page, 'Card number').fill(cardNumbers.master);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(dialog).toBeHidden();
  // The declined attempt leaves no charge, so the list holds the second card alone.
  expect(await platform.control.charges()).toMatchObject([{ cardType: 'master' }]);
});

test('takes a freshly typed card only where the organisation asks for the CVV', async ({ page, signIn }) => {
  await signIn('/checkout', { town: 'KESTRIN' });
  const dialog = await openCheckout(page);
  // Waiting for the form comes first, because a count of 0 is also true of a dialog not yet drawn.
  await expect(dialog.getByLabel('Cardholder name')).toBeVisible();
  await expect(dialog.getByText('Save card details')).toHaveCount(0);
  await expect(dialog.getByText('Use saved card')).toHaveCount(0);
  await expect(dialog.getByRole('button', { name: 'Carte du quotidien' })).toHaveCount(0);
});

test('says so when the vault cannot be reached, and tries again', async ({ page, signIn }) => {
  // Aborts one script request only, so that Try again gets through.
  await page.route('**/vault/*.js', (route) => route.abort(), { times: 1 });
  await signIn('/checkout');
  const dialog = await openCheckout(page);
  await expect(dialog.getByRole('alert')).toContainText('could not be loaded');
  await dialog.getByRole('button', { name: 'Try again' }).click();
  await expect(hostedField(page, 'Card number')).toBeVisible();
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();
});
