import type { Page } from '@playwright/test';
import { camille, demoPassword, expect, test } from './support/test';

/** Stands in for the analytics script. */
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    localStorage.setItem('nuvik-org', 'LORIMONT');
    const events: unknown[] = [];
    const gtag = (command: string, name: string, parameters: object) => {
      if (command === 'event') events.push({ name, ...parameters });
    };
    Object.assign(window, { gtag, events });
  }),
);

const takeEvents = (page: Page) =>
  page.evaluate(() => (window as unknown as { events: Record<string, unknown>[] }).events.splice(0));

test('each event is reported once, after what it reports', async ({ page }) => {
  await page.goto('/login');
  const logIn = page.getByRole('button', { name: 'Log in', exact: true });
  await page.getByLabel('Email', { exact: true }).fill(camille);
  await page.getByLabel('Password', { exact: true }).fill('Wrong2024');
  await takeEvents(page);
  await logIn.click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  const attempt = [
    { name: 'Login_Attempt', event_label: 'Log In Button Clicked' },
    { name: 'City_Selected_Login', event_label: 'City Selected: Lorimont' },
  ].map((event) => ({ ...event, event_category: 'Login', value: 1, environment: 'localhost' }));
  expect(await takeEvents(page)).toEqual(attempt);

  await page.getByLabel('Password', { exact: true }).fill(demoPassword);
  await logIn.click();
  await expect(page).toHaveURL('/');
  const success = { ...attempt[0], name: 'Login_Success', event_label: 'Login Successful' };
  const logins = (await takeEvents(page)).filter((event) => event['event_category'] === 'Login');
  expect(logins).toEqual([...attempt, success]);
});

test('a page reports its opening once, whatever loads when', async ({ page, platform, signIn }) => {
  await signIn('/profile');
  await platform.control.delay({ path: '/organisations', ms: 500, times: 9 });
  await page.goto('/');
  await page.waitForResponse('**/organisations/LORIMONT');
  await expect(page.getByRole('banner')).toContainText('Lorimont');
  await page.waitForLoadState('networkidle');
  const opened = (await takeEvents(page)).filter(({ name }) => name === 'Visit_Home_Page');
  expect(opened).toHaveLength(1);
  await platform.control.delay({ path: '/profile', ms: 500 });
  await page.goto('/profile');
  await page.getByRole('link', { name: 'Payment management' }).click();
  await expect(page.getByRole('button', { name: 'Add new card' })).toBeVisible();
  await page.getByRole('button', { name: 'fr', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Informations de paiement');

  const showReceipts = async () => {
    const answer = page.waitForResponse('**/payments/history?*');
    await page.getByRole('menuitem', { name: 'Transactions' }).click();
    await (await answer).finished();
  };
  await showReceipts();
  await page.getByRole('menuitem', { name: 'Mon profil' }).click();
  await showReceipts();
  await page.getByRole('main').getByRole('listitem').getByRole('button').first().click();
  await expect(page.getByRole('dialog')).toBeVisible();

  expect((await takeEvents(page)).map(({ name }) => name)).toEqual([
    'Profile_View',
    'View_Card_List',
    'Clicks_Language_Selection',
    'View_List_Transaction',
    'Profile_View',
    'View_List_Transaction',
    'Transaction_Details',
  ]);
});
