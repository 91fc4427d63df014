import type { Page } from '@playwright/test';
import { expectSignedOut, handOffLink } from './support/hand-off';
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { changeTown } from './support/shell';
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
    </div>`;
  await forge(page, '**/news/KESTRIN/*', (news: object[]) => news.map((item) => ({ ...item, description })));
  await signIn(`${kestrin}/news`, { town: 'KESTRIN' });
  await page.locator('app-news-card').first().getByRole('link').first().click();

  const article = page.getByRole('article');
  await expect(article).toContainText('Your session is over');
  await page.getByRole('link', { name: 'My Local News' }).click({ trial: true });

  const frame = article.locator('iframe').contentFrame();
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

  const opened = page.waitForEvent('popup');
  await article.getByRole('link', { name: 'Your bank' }).click();
  expect(await (await opened).evaluate(() => window.opener as unknown)).toBeNull();

  await article.getByRole('link', { name: 'Sign in' }).click();
  await expectSignedOut(page);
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
  await expectSignedOut(page);
  expect(await platform.control.log('/login', 'outside')).toEqual([]);
});
