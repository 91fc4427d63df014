import { setTimeout } from 'node:timers/promises';
import type { Locator, Page } from '@playwright/test';
import { prepareParking } from './support/parking';
import { choose, next, wizard } from './support/requests';
import { mainMenu } from './support/shell';
import { expect, test } from './support/test';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const phone = { width: 375, height: 740 };
const dialog = (page: Page) => page.getByRole('dialog');

test('the browser’s way back leads through a dialog step by step, and then off its page', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize(phone);
  await signIn();
  await button(page, 'Open the menu').click();
  await page.getByRole('menuitem', { name: 'Requests' }).click();
  await button(page, 'Create a new request').click();
  await choose(page, 'Roads and sidewalks');
  await choose(page, 'Pothole');
  await wizard(page).getByText('No address').click();
  await next(page).click();
  const description = wizard(page).getByLabel('Describe the situation');
  await description.fill('Deep and wide.');

  await page.goBack();
  await wizard(page).getByText('No address').click();
  await next(page).click();
  await expect(description).toHaveValue('Deep and wide.');
  for (const heading of ['Request Location', 'Select a subcategory', 'Select the category']) {
    await page.goBack();
    await expect(wizard(page)).toContainText(heading);
  }
  await page.goBack();
  await expect(wizard(page)).toBeHidden();
  await expect(page).toHaveURL('/requests-v2');
  await page.goBack();
  await expect(page).toHaveURL('/');
});

const openRelative = async (page: Page) => {
  await button(page, 'Actions for Hugo Morel').click();
  await page.getByText('View profile').click();
};
const firstName = (page: Page) => page.getByLabel('First name');

/** What lies on top of a page. It is opened on a phone, unless a window is given. */
const onTop: {
  name: string;
  path: string;
  open(page: Page): Promise<void>;
  shown(page: Page): Locator;
  viewport?: typeof phone;
}[] = [
  {
    name: 'the filter of events',
    path: '/events',
    open: (page) => button(page, 'Filter by event type (0)').click(),
    shown: dialog,
  },
  {
    name: 'a calendar',
    path: '/profile',
    open: (page) => button(page, 'Open calendar').click(),
    shown: dialog,
  },
  { name: 'a relative’s profile', path: '/family', open: openRelative, shown: firstName },
  {
    name: 'a relative’s profile in a wide window',
    path: '/family',
    open: openRelative,
    shown: firstName,
    viewport: { width: 1280, height: 800 },
  },
  {
    name: 'a filter sheet',
    path: '/businesses',
    open: (page) => button(page, 'Categories').click(),
    shown: dialog,
  },
  {
    name: 'the side menu',
    path: '/',
    open: (page) => button(page, 'Open the menu').click(),
    shown: mainMenu,
  },
];

for (const { name, path, open, shown, viewport = phone } of onTop) {
  test(`the browser’s way back closes ${name}, and only then leaves the page`, async ({ page, signIn }) => {
    await page.setViewportSize(viewport);
    await signIn('/card');
    await page.goto(path);
    await open(page);
    await expect(shown(page)).toBeVisible();
    await page.goBack();
    await expect(shown(page)).toHaveCount(0);
    await expect(page).toHaveURL(path);
    await page.goBack();
    await expect(page).toHaveURL('/card');
  });
}

test('the browser’s way back leads from the payment to the parking, and keeps a payment that is under way', async ({
  page,
  platform,
  signIn,
}) => {
  const buy = async () => {
    await prepareParking(page);
    await button(page, 'Pay with Credit card').click();
  };
  await page.setViewportSize(phone);
  await signIn('/parking', { town: 'TESSALOUP' });
  await buy();
  await expect(dialog(page)).toBeVisible();
  await page.goBack();
  await expect(dialog(page)).toBeHidden();
  await expect(page.getByRole('combobox', { name: 'Parking time' })).toContainText('2 hours');
  await page.goBack();
  await expect(page.getByLabel('Parking space')).toBeVisible();
  await expect(page).toHaveURL('/parking');

  await buy();
  await platform.control.delay({ path: '/api/vesk', method: 'POST', ms: 2000 });
  await dialog(page).getByRole('button', { name: 'Pay now' }).click();
  await page.goBack();
  await page.waitForTimeout(500);
  await expect(dialog(page)).toBeVisible();
  await expect(page.getByRole('timer')).toBeVisible();
  expect(await platform.control.charges()).toHaveLength(1);
});

test('the browser’s way back is as long as before once a dialog is closed, reloaded or left by its link', async ({
  page,
  signIn,
}) => {
  await signIn('/', { email: 'noah.nouveau@example.com' });
  const openCards = () => page.getByRole('menuitem', { name: 'My card' }).last().click();
  const subscribe = () => page.getByRole('main').getByRole('button', { name: 'Subscribe' }).first().click();
  const leave = async () => {
    await expect(dialog(page)).toBeHidden();
    await page.goBack();
  };
  await openCards();
  await subscribe();
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await leave();
  await expect(page).toHaveURL('/');
  await openCards();
  await subscribe();
  await expect(dialog(page)).toBeVisible();
  await page.reload();
  await leave();
  await expect(page).toHaveURL('/');
  await openCards();
  await subscribe();
  await dialog(page)
    .getByRole('button', { name: /profile/i })
    .click();
  await expect(page).toHaveURL('/profile');
  await leave();
  await expect(page).toHaveURL('/card');
});

test('the browser’s way back leads from a new permit to the permits, and its basket stays', async ({
  page,
  signIn,
}) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await button(page, 'Apply for new permit').click();
  await button(page, 'Select : Vignette de commerçant').click();
  await page.getByText('Vignette autocollante', { exact: true }).click();
  await button(page, 'Confirm').click();
  await expect(button(page, '1 Selected : Vignette de commerçant')).toBeVisible();
  await page.goBack();
  await button(page, 'Apply for new permit').click();
  await expect(page.getByRole('region', { name: 'Your request' })).toContainText('Vignette de commerçant');
});

test('a dialog that is closed does not stop the page that the browser is loading', async ({
  page,
  signIn,
}) => {
  await signIn('/requests-v2');
  await button(page, 'Create a new request').click();
  await expect(wizard(page)).toBeVisible();
  await page.route('/profile', async (route) => {
    await setTimeout(1000);
    await route.continue();
  });
  // As when another tab has changed towns.
  await button(page, 'Close').evaluate((close: HTMLElement) => {
    location.assign('/profile');
    close.click();
  });
  await expect(page).toHaveURL('/profile');
});

test('a link to a place within the page can be followed again, and back', async ({ page, signIn }) => {
  await signIn('/card');
  await page.getByRole('menuitem', { name: 'Home' }).first().click();
  await expect(page).toHaveURL('/');
  const follow = () => page.evaluate(() => location.assign('#place'));
  await follow();
  await follow();
  await page.waitForTimeout(300);
  await expect(page).toHaveURL('/#place');
  await page.goBack();
  await page.waitForTimeout(300);
  await expect(page).toHaveURL('/');
});

test('the browser’s way back leads past pages that had nothing to show', async ({ page, signIn }) => {
  await signIn('/family');
  for (const [empty, instead] of [
    ['/tickets/cart', '/tickets'],
    ['/tickets/amount/unknown', '/tickets/category'],
    ['/donations/cart', '/donations/category'],
    ['/donations/amount/unknown', '/donations/category'],
    ['/subscriptions/cart', '/subscriptions/category'],
  ]) {
    await page.goto(empty);
    await expect(page).toHaveURL(instead);
    await page.goBack();
    await expect(page.getByRole('heading', { name: 'My family' })).toBeVisible();
    await expect(page).toHaveURL('/family');
  }
});
