import type { Page, Route } from '@playwright/test';
import { runAsPhoneApp, phoneCalls, phoneSays } from './support/phone';
import { changeTown, citySelector, town } from './support/shell';
import { camille, expect, expectAccessible, logIn, rememberTown, test } from './support/test';

const tryAgain = (page: Page) => page.getByRole('button', { name: 'Try again' });

test('a list of cities that does not load is loaded again from where the citizen is', async ({
  page,
  platform,
}) => {
  const search = page.getByRole('combobox', { name: 'Search for a city' });
  const failTwice = () => platform.control.fail({ path: '/organisations', status: 500, times: 2 });

  await failTwice();
  await page.goto('/registration');
  await expect(page.getByText('The list of cities could not be loaded.')).toBeVisible();
  await expectAccessible(page);
  await failTwice();
  await tryAgain(page).click();
  await expect(tryAgain(page)).not.toHaveAttribute('aria-disabled');
  await tryAgain(page).click();
  await expect(page.getByRole('combobox', { name: 'City or institution' })).toBeFocused();

  // The citizen is at the town step before the list has failed.
  const held: Route[] = [];
  await page.route('**/organisations', (route) => void held.push(route), { times: 1 });
  await platform.control.fail({ path: '/organisations', status: 500 });
  await page.goto('/login');
  await logIn(page);
  await expect(page).toHaveURL(/\/select-city$/);
  await search.click();
  await expect(page.getByRole('option')).toHaveText([/Loading/]);
  await held[0].abort();
  await expect(tryAgain(page)).toBeVisible();
  await expect(page.getByRole('option')).toHaveCount(0);
  await expectAccessible(page);
  await tryAgain(page).click();
  await expect(search).toBeFocused();
  await page.getByRole('option', { name: 'Lorimont' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(citySelector(page)).toContainText('Lorimont');
});

test('after an outage the page goes on, and the rest comes back with one click', async ({
  page,
  platform,
  signIn,
}) => {
  // On the home page later sections would use up some of the failures.
  await signIn('/payments');
  await expect(citySelector(page).getByRole('img')).toHaveAttribute('src', /lorimont/);

  await platform.control.fail({ path: '/organisations/', status: 500, times: 4 });
  await page.goto('/payments');
  await expect(page.getByText("Some of your city's information could not be loaded.")).toBeVisible();
  await expect(page.getByRole('main').getByRole('listitem').first()).toBeVisible();
  await expectAccessible(page);
  await tryAgain(page).click();
  await expect(tryAgain(page)).toBeHidden();
  await expect(citySelector(page).getByRole('img')).toHaveAttribute('src', /lorimont/);

  for (const [path, times] of [
    ['/notices/active', 1],
    ['/profile', 4],
    ['/organisations', 4],
  ] as const)
    await platform.control.fail({ path, method: 'GET', status: 502, body: {}, times });
  await page.goto('/');
  await expect(page).toHaveURL('/error');
  await expect(page.getByText('The notices could not be loaded.')).toBeVisible();
  await expect(page.getByText('Http failure')).toHaveCount(0);
  await expect(async () => {
    await page.getByRole('button', { name: 'Reload' }).click({ timeout: 1000 });
    await expect(page).toHaveURL('/', { timeout: 1000 });
  }).toPass();
  await expect(page.getByRole('link', { name: /Boil-water advisory/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'View notifications (4)' })).toBeVisible();
});

test('notices, accounts, cities and the members of a family plan are loaded again from their own page', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/profile');
  const main = page.getByRole('main');
  for (const [address, path, loaded] of [
    ['/alerts-notifications', '/notices/active', /Boil-water advisory/],
    ['/profile/linked-accounts', '/connector-gateway/external-auth', /University of Tessaloup/],
    ['/preferences', '/profile/organisation', /Kestrin/],
    ['/subscriptions', '/profile/subscriptions/[0-9a-f]+/family-eligibility', /Hugo Morel/],
    [
      '/subscriptions/category/select/POOL',
      '/profile/subscriptions/[0-9a-f]+/family-eligibility',
      /Rose Gagnon/,
    ],
  ] as const) {
    await page.route(new RegExp(`${path}$`), (route) => route.abort());
    await page.goto(address);
    await expect(main).toContainText('This could not be loaded.');
    await expect(main).not.toContainText('No new');
    await page.unroute(new RegExp(`${path}$`));
    await tryAgain(page).click();
    await expect(main).toContainText(loaded);
    await expect(tryAgain(page)).toHaveCount(0);
  }

  // The page asks again by itself.
  await page.clock.install();
  await platform.control.fail({ path: '/api/vesk/user', method: 'GET', status: 500, times: 1 });
  await page.goto('/parking');
  await expect(main.getByRole('progressbar')).toBeVisible();
  await platform.control.delay({ path: '/api/vesk/user', ms: 1000, times: 9 });
  await page.clock.runFor(6500);
  await expect(main).toContainText('still trying');
  await expect(main).toContainText('Plate number');
  await expect(main).not.toContainText('still trying');
});

test('a filter whose choices did not load reads them when it is asked for', async ({ page, signIn }) => {
  await signIn('/profile');
  for (const [address, path, choice] of [
    ['/requests-v2', '**/request-category', 'Street lighting'],
    ['/businesses', '**/market/vendor/*/categories', 'Bakery'],
  ] as const) {
    await page.route(path, (route) => route.abort());
    await page.goto(address);
    const filter = page.getByRole('button', { name: /^Categor/ });
    await filter.click();
    await expect(page.getByText('This could not be loaded.')).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await page.unroute(path);
    await filter.click();
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await expect(page.getByRole('dialog').getByText(choice)).toBeVisible();
  }
});

test('a dialog that a lost connection holds back opens once it is back', async ({ page, signIn }) => {
  await signIn('/profile');
  const address = page.getByRole('button', { name: 'Update your address' }).first();
  await expect(address).toBeVisible();
  await page.waitForLoadState('networkidle');
  await page.route('**/chunk-*.js', (route) => route.abort());
  await address.click();
  await expect(page.getByText('This could not be loaded.')).toBeVisible();
  await page.unroute('**/chunk-*.js');

  await page.goto('/services');
  const service = page.getByRole('button', { name: /Aquatic centre/ }).first();
  await expect(service).toBeVisible();
  await page.waitForLoadState('networkidle');
  for (const [opener, content] of [
    [service, 'Two pools and a slide.'],
    [citySelector(page), 'Kestrin'],
  ] as const) {
    await page.route('**/chunk-*.js', (route) => route.abort());
    await opener.click();
    await expect(page.getByText('This could not be loaded.')).toBeVisible();
    await page.unroute('**/chunk-*.js');
    await opener.click();
    await expect(page.getByRole('dialog')).toContainText(content);
    if (opener === service) await page.keyboard.press('Escape');
  }
  await town(page, 'Kestrin').click();
  await expect(citySelector(page)).toContainText('Kestrin');
});

test('a map and the sections of the home page come back after a lost connection', async ({
  page,
  signIn,
}) => {
  await signIn('/requests-v2');
  await page.waitForLoadState('networkidle');
  const recover = async () => {
    await expect(tryAgain(page)).toBeVisible();
    await expectAccessible(page);
    await page.unroute('**/chunk-*.js');
    await tryAgain(page).click();
  };
  await page.route('**/chunk-*.js', (route) => route.abort());
  await page.getByRole('button', { name: 'Map', exact: true }).click();
  await recover();
  await expect(page.getByRole('region', { name: 'Map' })).toBeVisible();

  const lost: string[] = [];
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    const [section] = /\[\["app-(news|events)-widget"/.exec(await response.text()) ?? [];
    if (!section) return route.fulfill({ response });
    lost.push(section);
    return route.abort();
  });
  await page.goto('/');
  await expect.poll(() => lost).toHaveLength(2);
  await recover();
  await expect(page.locator('app-news-widget')).toContainText('footbridge');
});

test('a signed-in start asks once for each thing', async ({ page, platform, signIn }) => {
  await signIn();
  const lastSection = page.getByText('2 more collections').first();
  await expect(lastSection).toBeVisible();
  await platform.control.clearLog();
  await page.reload();
  await expect(lastSection).toBeVisible();
  await expect(page.getByRole('button', { name: 'View notifications (4)' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  const reads = (await platform.control.log()).filter(({ method }) => method === 'GET');
  const paths = reads.map(({ path }) => path).sort();
  expect(paths).toContain('/notices/active');
  expect(paths).toEqual([...new Set(paths)]);
});

test('a change of city that an outage prevents leaves the citizen signed in, and can be tried again', async ({
  context,
  page,
  platform,
  signIn,
}) => {
  await signIn('/profile');
  const other = await context.newPage();
  await other.goto('/profile');
  await expect(citySelector(other)).toContainText('Lorimont');
  await platform.control.fail({ path: '/auth/redirect', status: 503, body: {}, times: 1 });
  for (const isOffline of [false, true]) {
    await context.setOffline(isOffline);
    await changeTown(page, 'Orlac');
    await expect(page.locator('.toast-error')).toBeVisible();
    await page.locator('.toast-error').click();
    await expect(page).toHaveURL('/profile');
    await expect(citySelector(page)).toContainText('Lorimont');
  }
  await context.setOffline(false);
  await changeTown(page, 'Kestrin');
  for (const tab of [page, other]) await expect(citySelector(tab)).toContainText('Kestrin');
});

test('after a change of city the focus is on the city selector', async ({ page, signIn }) => {
  await signIn('/profile');
  for (const [width, name] of [
    [1280, 'Kestrin'],
    [375, 'Lorimont'],
  ] as const) {
    await page.setViewportSize({ width, height: 800 });
    await page.goto('/');
    await citySelector(page).press('Enter');
    await town(page, name).press('Enter');
    await expect(citySelector(page)).toContainText(name);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(citySelector(page)).toBeFocused();
  }
});

test('a wrong address leads home, and a used link says what is wrong with it', async ({ page, platform }) => {
  await rememberTown(page);
  await page.goto('/no-such-page');
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Go to the home page' }).click();
  await expect(page).toHaveURL(/\/login$/);

  // Enter twice sends one mail; a corrected address gets its own.
  await page.getByRole('link', { name: 'Forgot Password?' }).click();
  await platform.control.delay({ path: '/auth/reset-password', ms: 1000, times: 2 });
  await platform.control.clearLog();
  const email = page.getByLabel('Email', { exact: true });
  await email.fill('camile.gagnon@example.com');
  await email.press('Enter');
  await email.press('Enter');
  await email.fill(camille);
  await email.press('Enter');
  await email.press('Enter');
  await expect(page).toHaveURL(/\/login$/);
  expect(await platform.control.log('/auth/reset-password')).toHaveLength(2);

  const { mails } = await platform.control.peek();
  const link = mails.find(({ kind, subject }) => kind === 'resetPassword' && !subject.includes('('))?.link;
  for (const answer of ['Success!', 'This link is no longer valid.']) {
    await page.goto(link ?? '');
    await page.getByLabel('Password', { exact: true }).fill('ToutNeuf2025');
    await page.keyboard.press('Enter');
    await expect(page.getByText(answer)).toBeVisible();
  }
});

test("Android's back button closes what lies over the page before it leaves the page", async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 720 });
  await runAsPhoneApp(page);
  await signIn();
  await page.getByRole('menuitem', { name: 'My profile' }).first().click();
  await expect(page).toHaveURL('/profile');
  const dialog = page.getByRole('dialog');
  const back = () => phoneSays(page, 'backButton', { canGoBack: true });
  await page.getByRole('button', { name: 'Open the menu' }).click();
  const cities = page.getByRole('menuitem', { name: 'My cities' });
  await expect(cities).toBeVisible();
  await back();
  await expect(cities).toBeHidden();
  await expect(page).toHaveURL('/profile');
  await page.getByRole('button', { name: 'Delete account' }).click();
  await expect(dialog).toBeVisible();
  await back();
  await expect(dialog).toBeHidden();
  await expect(page).toHaveURL('/profile');
  await back();
  await expect(page).toHaveURL('/');
  await phoneSays(page, 'backButton', { canGoBack: false });
  await expect.poll(() => phoneCalls(page, 'App.exitApp')).toHaveLength(1);
});
