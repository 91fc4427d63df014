import type { Page } from '@playwright/test';
import { expectSignedOut, handOffLink } from './support/hand-off';
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { changeTown, citySelector } from './support/shell';
import { expect, test } from './support/test';

/** Changes what the gateway answers, as somebody would who has got hold of a part of it. */
const forge = (page: Page, path: string, change: (answer: never) => unknown) =>
  page.route(path, async (route) => {
    if (route.request().method() === 'OPTIONS') return route.continue();
    const response = await route.fetch();
    await route.fulfill({ response, json: change((await response.json()) as never) });
  });

test('a hostile article signs nobody in, covers nothing and learns nothing', async ({
  context,
  page,
  platform,
  signIn,
}) => {
  const kestrin = platform.host('kestrin');
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 46.8, longitude: -71.2 });
  const description = `
    <iframe title="Map" src="${platform.outside}/embedded/map" allow="geolocation *; fullscreen"></iframe>
    <div style="position: fixed; inset: 0; z-index: 99999; background: white">
      Your session is over: <a href="${await handOffLink(platform)}" referrerpolicy="origin">Sign in</a>
      <a href="${platform.outside}/mailbox" target="bank" rel="opener">Your bank</a>
      <img alt="Town plan" src="${platform.web}/favicon.ico" usemap="#plan" width="80" height="80">
      <map name="plan"><area shape="default" href="${platform.outside}/mailbox" target="plan" alt="Town hall"></map>
    </div>
    <iframe title="Farewell" src="/logout"></iframe>`;
  // As in the phone apps, which have no web host whose headers could keep the program out of frames.
  await page.route('**/logout', async (route) => {
    const response = await route.fetch({ url: platform.web });
    await route.fulfill({ response, headers: { 'Content-Type': 'text/html' } });
  });
  await forge(page, '**/news/KESTRIN/*', (news: object[]) => news.map((item) => ({ ...item, description })));
  await signIn(`${kestrin}/news`, { town: 'KESTRIN' });
  await page.locator('app-news-card').first().getByRole('link').first().click();

  const article = page.getByRole('article');
  await expect(article).toContainText('Your session is over');
  await page.getByRole('link', { name: 'My Local News' }).click({ trial: true });

  const frame = article.frameLocator('[title=Map]');
  const answer = await frame.locator('body').evaluate(
    () =>
      new Promise((resolve) => {
        navigator.geolocation.getCurrentPosition(
          () => resolve('position'),
          () => resolve('refusal'),
        );
      }),
  );
  expect(answer).toBe('refusal');

  for (const link of [article.getByRole('link', { name: 'Your bank' }), article.getByAltText('Town plan')]) {
    const opened = page.waitForEvent('popup');
    await link.click();
    expect(await (await opened).evaluate(() => window.opener as unknown)).toBeNull();
  }

  await expect(article.frameLocator('[title=Farewell]').locator('body')).toBeEmpty();
  expect(await page.evaluate(() => localStorage.getItem('nuvik-auth'))).not.toBeNull();

  await article.getByRole('link', { name: 'Sign in' }).click();
  await expectSignedOut(page);
});

const press = (name: string | RegExp) => (page: Page) => page.getByRole('button', { name }).first().click();
const bell = (page: Page) => page.getByRole('button', { name: 'View notifications' });
const close = (page: Page) => page.getByRole('dialog').getByRole('button', { name: 'Close' }).first();

/** Each place that shows what a town or a vendor writes, and a control of the program that has to stay in reach. */
const places = [
  { what: 'the summary of the latest news', path: '/news', control: bell },
  {
    what: 'a notice',
    path: '/alerts-notifications',
    steps: [(page: Page) => page.getByRole('link', { name: 'Rue Principale closed' }).click()],
    control: bell,
  },
  {
    what: 'an event',
    path: '/events',
    steps: [(page: Page) => page.locator('app-event-card').getByRole('button').first().click()],
    control: close,
  },
  { what: 'the states of services', path: '/services', control: bell },
  {
    what: 'a service',
    path: '/services',
    steps: [(page: Page) => page.locator('app-service-state-card').first().click()],
    control: close,
  },
  { what: 'a card to ask for', path: '/card', steps: [press('Léo Gagnon')], control: bell },
  {
    what: 'the steps of a card request',
    path: '/card',
    steps: [press('Léo Gagnon'), press('Subscribe')],
    control: close,
  },
  {
    what: 'the form for a relative',
    path: '/family-dialogs',
    steps: [press('New or existing user'), press('Add a new user')],
    control: close,
  },
  {
    what: 'a permit for sale',
    path: '/parking-permit',
    town: 'TESSALOUP',
    steps: [press('Apply for new permit')],
    control: bell,
  },
  {
    what: 'a permit',
    path: '/parking-permit',
    town: 'TESSALOUP',
    steps: [press('Details')],
    control: close,
  },
];
for (const { what, path, town, steps = [], control } of places)
  test(`${what} covers nothing of the program`, async ({ page, platform, signIn }) => {
    const words = `Your session has expired. <a href="${platform.outside}/mailbox">Sign in</a>`;
    const cover = `
      <div class="toast-container"><div class="toast-icon">${words}${'<br>'.repeat(60)}</div></div>
      <div style="position: fixed; inset: 0; z-index: 2147483647; background: white">${words}</div>`;
    /** Whatever holds markup, or may hold some. */
    const forgeTexts = (key: string, value: unknown) => {
      if (typeof value === 'string') return /^<\w/.test(value) || key === 'location' ? cover : value;
      const isState = value && typeof value === 'object' && 'name' in value && 'color' in value;
      return isState && typeof value.name === 'string' ? { ...value, name: cover } : value;
    };
    await page.route(
      (url) => [platform.gateway, platform.outside].includes(url.origin),
      async (route) => {
        if (route.request().method() === 'OPTIONS') return route.continue();
        const response = await route.fetch();
        const isData = response.headers()['content-type']?.includes('json');
        await route.fulfill({
          response,
          ...(isData && { body: JSON.stringify(JSON.parse(await response.text()), forgeTexts) }),
        });
      },
    );
    await signIn(path, { town });
    for (const step of steps) await step(page);
    await expect(page.getByText('Your session has expired').first()).toBeAttached();
    await control(page).click({ trial: true });
  });

test('a forged address of a sign-in provider is not opened, in the browser or on a phone', async ({
  context,
  signIn,
  page,
}) => {
  const redirectUrl = 'javascript:opener.localStorage.setItem("stolen", opener.localStorage["nuvik-auth"])';
  const confirm = async (tab: Page) => {
    await forge(tab, '**/connector-gateway/external-auth', (providers: object[]) =>
      providers.map((provider) => ({ ...provider, redirectUrl })),
    );
    await tab.goto('/profile/linked-accounts');
    await tab.getByRole('button', { name: 'Link', exact: true }).click();
    await tab.getByRole('button', { name: 'Confirm redirect' }).click();
    await expect(tab.getByText('Something wrong happened')).toBeVisible();
  };
  await signIn();
  await confirm(page);
  expect(context.pages()).toHaveLength(1);

  const phone = await context.newPage();
  await runAsPhoneApp(phone, { InAppBrowser: { openWebView: {}, close: {} } });
  await confirm(phone);
  expect(await phoneCalls(phone, 'InAppBrowser.openWebView')).toEqual([]);
});

test('a forged address of a town gets no sign-in', async ({ page, platform, signIn }) => {
  await forge(page, '**/auth/redirect/organisation/*', (answer: object) => ({
    ...answer,
    url: platform.outside,
  }));
  await signIn(`${platform.host('lorimont')}/`);
  await changeTown(page, 'Kestrin');
  await expect(page.getByText('Something wrong happened')).toBeVisible();
  await expect(page).toHaveURL(`${platform.host('lorimont')}/`);
  await expect(citySelector(page)).toContainText('Lorimont');
  expect(await platform.control.log('/login', 'outside')).toEqual([]);
});
