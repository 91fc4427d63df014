/*
 * Drives the app in a real browser to pin how the sign-in record in local storage is renewed, kept
 * or dropped, and what open tabs, the chosen town and the texts do when answers fail or come late.
 * The usual course is to sign in, wait for "Local news" in the main menu as proof that the start
 * is complete, stage a fault through platform.control, and then judge both the page and the
 * requests that the platform logged. A fault has to be staged after the steps that it must not
 * touch, and where requests are counted the log is cleared just before the step in question. Tabs
 * of one context share their storage, which the tests with several tabs rely on.
 */
import type { Page } from '@playwright/test';
import { changeTown, citySelector, mainMenu } from './support/shell';
import { camille, expect, logIn, openOtherDevice, rememberTown, test } from './support/test';

/**
 * An absent key is read as the text 'null', so a signed-out browser gives null instead of an error
 * from JSON.parse. A record that is not JSON makes the call reject.
 */
const storedRecord = (page: Page) =>
  page.evaluate(
    () => JSON.parse(localStorage.getItem('nuvik-auth') ?? 'null') as Record<string, unknown> | null,
  );

/**
 * Ages the copy in the browser alone: exp is overwritten, the other fields stay, and the platform
 * is told nothing. The page must already stand on the app's origin, because storage belongs to an
 * origin.
 */
const expireSignIn = (page: Page) =>
  page.evaluate(() => {
    // Without a record the outcome would be an object holding nothing but exp, so a sign-in has to
    // come first.
    const record = JSON.parse(localStorage.getItem('nuvik-auth') ?? '{}');
    localStorage.setItem('nuvik-auth', JSON.stringify({ ...record, exp: 1 }));
  });

test('a signed-in address opened with an expired record refreshes once and shows that page', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await expect(mainMenu(page)).toContainText('Local news');
  await expireSignIn(page);
  // Drops the requests of the sign-in, so that the count at the end covers the next navigation
  // alone.
  await platform.control.clearLog();
  // A full load throws away what the app holds in memory, so it has to start from the expired
  // record in storage.
  await page.goto('/profile/payment-management');

  await expect(page).toHaveURL(/payment-management$/);
  await expect(mainMenu(page)).toContainText('Local news');
  // Zero would mean that the old record was used as it stood, two that requests of the same start
  // did not share one refresh.
  expect(await platform.control.log('/auth/refresh')).toHaveLength(1);
});

// Here the record in the browser still looks valid and the refusal comes from the gateway, so the
// refresh has to be set off by 401 answers and not by the expiry date.
test('tokens refused by the gateway cost one refresh, whatever is under way', async ({
  page,
  platform,
  signIn,
}) => {
  // The sections of the home page load one after the other: a reload would break off the refresh of one of them.
  await signIn('/profile');
  await expect(mainMenu(page)).toContainText('Local news');
  // Lets the first load finish. A straggler sent after the tokens expire would start a refresh
  // before the reload and blur the count.
  await page.waitForLoadState('networkidle');
  await platform.control.expireTokens({ accessOnly: true });
  await platform.control.clearLog();
  await page.reload();

  await expect(mainMenu(page)).toContainText('Local news');
  await expect(page.getByRole('banner')).toContainText('Lorimont');
  const log = await platform.control.log();
  expect(log.filter(({ path }) => path === '/auth/refresh')).toHaveLength(1);
  // Several refusals are needed for the check above to mean anything: with a single 401, one
  // refresh would prove no sharing.
  expect(log.filter(({ status }) => status === 401).length).toBeGreaterThan(1);
});

test('a page that is reloaded during a refresh stays signed in', async ({ page, signIn }) => {
  await signIn('/profile');
  await expect(mainMenu(page)).toContainText('Local news');
  await expireSignIn(page);
  // Resolves once the platform has answered the refresh. The handler fetches the answer but never
  // passes it on, so the page stays without it while the platform has already dealt with the
  // request. With times at 1, the refresh after the second reload goes through untouched.
  const isRefreshed = new Promise<void>((resolve) => {
    void page.route(
      '**/auth/refresh',
      async (route) => {
        await route.fetch();
        resolve();
      },
      { times: 1 },
    );
  });
  // Returns as soon as the new document is committed, without waiting for its load, so the test
  // can break off this start in the middle of its refresh.
  await page.reload({ waitUntil: 'commit' });
  await isRefreshed;
  await page.reload();
  await expect(mainMenu(page)).toContainText('Local news');
});

// The two cases differ in whether navigator.locks exists. Both demand that the three tabs stay
// signed in, but the number of refreshes is checked just for the browser with locks.
for (const { browser, hasLocks } of [
  { browser: 'a browser', hasLocks: true },
  { browser: 'an older phone', hasLocks: false },
]) {
  test(`tabs that ${browser} opens again together all stay signed in`, async ({
    context,
    page,
    platform,
    signIn,
  }) => {
    // Has to come before signIn: an init script runs ahead of the page's own scripts, in later
    // loads and in tabs opened later too, so the app never sees the lock manager there.
    if (!hasLocks) {
      await context.addInitScript(() =>
        Object.defineProperty(Navigator.prototype, 'locks', { value: undefined }),
      );
    }
    await signIn();
    await expect(mainMenu(page)).toContainText('Local news');
    // All three come from one context and so start from the same record.
    const tabs = [page, await context.newPage(), await context.newPage()];
    await platform.control.expireTokens({ accessOnly: true });
    // The slow refresh widens the span in which the tabs overlap. Nine delayed answers leave room
    // for three per tab, should they ask again.
    await platform.control.delay({ path: '/auth/refresh', ms: 300, times: 9 });
    await platform.control.clearLog();
    await Promise.all(tabs.map((tab) => tab.goto('/profile')));

    for (const tab of tabs) {
      await expect(mainMenu(tab)).toContainText('Local news');
      await expect(tab).toHaveURL(/profile$/);
    }
    if (hasLocks) expect(await platform.control.log('/auth/refresh')).toHaveLength(1);
  });
}

// The sign of minutes gives the direction: 20 * 60_000 puts the clock 1,200,000 ms ahead, and -20
// puts it as far behind.
for (const { clock, minutes } of [
  { clock: 'ahead', minutes: 20 },
  { clock: 'behind', minutes: -20 },
]) {
  test(`a device whose clock is 20 minutes ${clock} needs no refresh`, async ({ page, platform }) => {
    // Added before the first navigation, so the sign-in itself already happens under the wrong
    // clock. The original function is bound first, since the replacement would otherwise call
    // itself without end. Date.now is what shifts; new Date() without arguments keeps the true
    // time.
    await page.addInitScript((lead) => {
      const now = Date.now.bind(Date);
      Date.now = () => now() + lead;
    }, minutes * 60_000);
    await rememberTown(page);
    await page.goto('/');
    await logIn(page);
    await expect(mainMenu(page)).toContainText('Local news');
    await page.reload();
    await expect(mainMenu(page)).toContainText('Local news');
    // The log is not cleared in this test, so a refresh right after the sign-in would count as
    // much as one after the reload.
    expect(await platform.control.log('/auth/refresh')).toHaveLength(0);
  });
}

test('signing out closes every dialog and sheet', async ({ context, page, signIn }) => {
  await signIn();
  await expect(mainMenu(page)).toContainText('Local news');
  const receipts = await context.newPage();
  await receipts.goto('/payments');
  await receipts.locator('main').getByRole('listitem').getByRole('button').first().click();
  await expect(receipts.getByRole('dialog')).toBeVisible();
  const sheets = await context.newPage();
  await sheets.goto('/kit');
  await sheets.getByRole('button', { name: 'Beside the page' }).click();
  await sheets.getByRole('button', { name: 'Actions', exact: true }).click();
  // Makes sure that two sheets are really open. Without this, the count of zero after signing out
  // would also pass if neither button had worked.
  await expect(sheets.locator('app-bottom-sheet-v2, mat-bottom-sheet-container')).toHaveCount(2);

  await page.goto('/logout');
  for (const tab of [receipts, sheets]) {
    // Waiting for the login form first shows that the sign-out has reached this tab, before its
    // leftovers are counted.
    await expect(tab.getByLabel('Email', { exact: true })).toBeVisible();
    await expect(tab.locator('app-bottom-sheet-v2, [role=dialog]')).toHaveCount(0);
  }
});

test('signing out ends the sign-in in every tab, and the next one loads everything again', async ({
  page,
  platform,
  signIn,
}) => {
  // Both tabs use the town's own host. Storage is kept by origin, so a tab on another host would
  // hear nothing of the sign-out.
  await signIn(`${platform.host('lorimont')}/login`);
  await expect(mainMenu(page)).toContainText('Local news');

  const otherTab = await page.context().newPage();
  await otherTab.goto(`${platform.host('lorimont')}/profile`);
  await expect(mainMenu(otherTab)).toContainText('Local news');

  await page.getByRole('button', { name: 'My account' }).click();
  await page.getByRole('menu').getByRole('menuitem', { name: 'Log out' }).click();
  await expect(page).toHaveURL(/login/);
  // Nothing was done in this tab; it has to follow the sign-out made in the other one.
  await expect(otherTab).toHaveURL(/login/);
  await otherTab.close();
  expect(await storedRecord(page)).toBeNull();
  // With the log emptied after the sign-out, the paths found below must have been asked for by the
  // second sign-in, and cannot be left over from the first.
  await platform.control.clearLog();

  await logIn(page, 'marc.tremblay@example.com');
  await expect(mainMenu(page)).toContainText('Local news');
  const paths = (await platform.control.log()).map(({ path }) => path);
  for (const path of ['/profile', '/contents/menu', '/notices/active']) expect(paths).toContain(path);
});

test('the way back to a page that the browser kept shows whoever is signed in now, in his town', async ({
  launchOptions,
  page: original,
  playwright,
  signIn,
}) => {
  await signIn('/profile');
  // Playwright starts Chromium with the back-forward cache switched off. Leaving out that default
  // argument turns it on again, which takes a browser of the test's own.
  const browser = await playwright.chromium.launch({
    ...launchOptions,
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  });
  const page = await openOtherDevice(browser, original);
  await page.addInitScript(() => {
    // Safari tells such a page nothing of what happened meanwhile.
    addEventListener('storage', (event) => event.stopImmediatePropagation(), { capture: true });
    // What a page that was kept shows while it loads anew.
    addEventListener('pageshow', ({ persisted }) => {
      // pageshow reports persisted for a page restored from the cache. Such a page notes, at the
      // moment it is left for its new load, whether its body could be seen. Ordinary loads leave
      // no note, and session storage carries it over to the next document.
      const note = () => sessionStorage.setItem('kept', document.body.checkVisibility() ? 'shown' : 'hidden');
      if (persisted) addEventListener('beforeunload', note);
    });
  });
  const firstName = page.getByLabel('First name');
  // Position of the latest /profile entry in the tab's history, counted from 1. goOn sets it while
  // that entry is the newest, and goBack reads it.
  let place = 0;
  // Both steps are full navigations, so the filled-in profile page is left as a whole document
  // that the browser can keep.
  const goOn = async () => {
    await page.goto('/profile');
    await expect(firstName).toHaveValue('Camille');
    place = await page.evaluate(() => history.length);
    await page.goto('/payments');
  };
  const leave = async () => {
    await goOn();
    await mainMenu(page).getByRole('menuitem', { name: 'Log out' }).click();
    await expect(page).toHaveURL(/\/login$/);
  };
  // With place at 3 and five entries the step is 3 - 5 = -2, from the fifth entry to the third.
  // The sum is right as long as the tab stands on its newest entry.
  const goBack = () => page.evaluate((to) => history.go(to - history.length), place);

  await goOn();
  await changeTown(page, 'Kestrin');
  await expect(citySelector(page)).toContainText('Kestrin');
  // The length checked below depends on how the restored page moves on. With place at 2, adding an
  // entry would cut off everything after it and leave 3, while replacing the entry keeps the later
  // ones and the length stays above 3.
  await goBack();
  await expect(page).toHaveURL('/');
  await expect(citySelector(page)).toContainText('Kestrin');
  // It has taken the place of the old town's page, which would lead here again and again.
  expect(await page.evaluate(() => history.length)).toBeGreaterThan(place + 1);

  await leave();
  await goBack();
  // The signed-out visitor lands on the login page with the wanted address in its query,
  // percent-encoded.
  await expect(page).toHaveURL(/\/login\?redirect=%2Fprofile$/);
  // The kept page still held the profile of the account that had signed out, so it must have been
  // out of sight until its new load.
  expect(await page.evaluate(() => sessionStorage.getItem('kept'))).toBe('hidden');

  await logIn(page, camille);
  // No navigation is needed here: the redirect in the address leads from the login back to the
  // profile.
  await expect(firstName).toHaveValue('Camille');
  await leave();
  await logIn(page, 'marc.tremblay@example.com');
  await expect(mainMenu(page)).toContainText('Local news');
  // The entry behind this step was left with the first account's data in it. Finding the second
  // account's name proves a fresh load.
  await goBack();
  await expect(firstName).toHaveValue('Marc');
  await browser.close();
});

test('another town on the generic host brings its menu, configuration, colours and language', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await page.goto('/preferences');
  await expect(mainMenu(page)).toContainText('Local news');
  await platform.control.clearLog();
  await changeTown(page, 'Orlac');

  await expect(page).toHaveURL('/');
  // The bar is looked up by its French name, so the check cannot pass while the menu still carries
  // an English label.
  await expect(page.getByRole('menubar', { name: 'Menu principal' })).toContainText('Accueil');
  await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
  await expect(page.getByRole('banner')).toContainText('Orlac');
  // A town that the user leaves must not lend the next one its colours.
  await changeTown(page, 'Kestrin');
  await expect(page.getByRole('banner')).toHaveCSS('background-color', 'rgb(31, 58, 95)');

  const requests = await platform.control.log('/contents/menu');
  // The order and the number of menu requests are left open; both towns just have to appear in the
  // header.
  expect(requests.map(({ headers }) => headers['x-organisation'])).toEqual(
    expect.arrayContaining(['ORLAC', 'KESTRIN']),
  );
  // The last request belongs to the latest change of town, so its headers show what the app sends
  // once it has settled.
  expect(requests.at(-1)?.headers).toMatchObject({ 'x-application': 'user' });
  expect(requests.at(-1)?.headers).not.toHaveProperty('geolocation');
});

test("the town of a host's name, answered late, leaves the one that the user signed in to alone", async ({
  page,
  platform,
  signIn,
}) => {
  // The host names one town and the account is signed in to another, which the banner checks below
  // tell apart.
  await signIn(platform.host('kestrin'));
  await platform.control.delay({ path: '/organisations/subdomain', ms: 1500 });
  // Waiting starts before the reload, or a quick answer could slip by unnoticed.
  const hostRecord = page.waitForResponse(/subdomain\/kestrin/);
  await page.reload();
  await expect(page.getByRole('banner')).toContainText('Lorimont');
  // The banner is checked on both sides of this line: once with the host's answer delayed, and
  // once more after its body has fully arrived, when it could overwrite the town.
  await (await hostRecord).finished();
  await expect(mainMenu(page)).toContainText('Local news');
  await expect(page.getByRole('banner')).toContainText('Lorimont');
});

test('a sign-in that ends during a switch of towns leaves the login page free to use', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await expect(mainMenu(page)).toContainText('Local news');
  // The switch asks for the new town's configuration, which is slow and then refused. As the
  // refresh is refused as well, the sign-in ends while the switch is still under way.
  await platform.control.delay({ path: '/configurations', ms: 500, times: 9 });
  await platform.control.fail({ path: '/configurations', status: 401, times: 9 });
  await platform.control.fail({ path: '/auth/refresh', status: 401, times: 9 });
  await changeTown(page, 'Kestrin');
  await expect(page).toHaveURL(/login/);
  // Playwright's click waits until the field itself would receive it, so an overlay left behind by
  // the switch makes this step time out.
  await page.getByLabel('Email', { exact: true }).click();
});

test.describe('when the platform lets the program down', () => {
  test('an unreadable sign-in record leads to the login page', async ({ page }) => {
    // The text cannot be parsed as JSON, and the script puts it in place before the app's first
    // read.
    await page.addInitScript(() => localStorage.setItem('nuvik-auth', '{broken'));
    await page.goto('/');
    await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible();
  });

  test('a refresh that finds the gateway out of order keeps the sign-in for the next try', async ({
    page,
    platform,
    signIn,
  }) => {
    await signIn();
    await expect(mainMenu(page)).toContainText('Local news');
    await expireSignIn(page);
    // A 503 says nothing about whether the sign-in is still good, unlike a 401. The high count
    // makes repeated tries meet the same answer.
    await platform.control.fail({ path: '/auth/refresh', status: 503, times: 99 });
    await page.goto('/profile');
    await expect(page.getByRole('alert')).toContainText('nuvik+ could not start');
    expect(await storedRecord(page)).not.toBeNull();

    await platform.control.reset();
    // The fault has to be lifted before this click, since the new start needs a refresh that
    // succeeds. The address asked for at first must also have survived the failure.
    await page.getByRole('link', { name: 'Reload' }).click();
    await expect(page).toHaveURL(/profile$/);
    await expect(mainMenu(page)).toContainText('Local news');
  });

  test('a page in place of an answer is no yes', async ({ page, platform }) => {
    // The status says success and the body is HTML, so an app that looked at the status alone
    // would report the reset as done. The single use lets the second press of Submit reach the
    // real answer.
    await platform.control.fail({ path: '/auth/reset-password', status: 200, body: '<html>', times: 1 });
    await page.goto('/reset-password');
    await page.getByLabel('Email', { exact: true }).fill(camille);
    await page.getByRole('button', { name: 'Submit' }).click();
    await expect(page.locator('.toast-error')).toBeVisible();
    await page.getByRole('button', { name: 'Submit' }).click();
    await expect(page).toHaveURL(/\/login$/);
  });

  test('an "OK" in place of a sign-in or a profile is a failure, and changes neither', async ({
    page,
    platform,
  }) => {
    // Spoils one answer and then lets the platform speak for itself, so the step after each
    // failure can succeed. It has to be called right before the action that is meant to fail. The
    // save names PATCH, which keeps the false answer away from a plain read of /profile.
    const answerOk = (path: string, method?: string) =>
      platform.control.fail({ path, method, status: 200, body: 'OK', times: 1 });
    const failure = page.locator('.toast-error');
    const firstName = page.getByLabel('First name');
    await rememberTown(page);
    await page.goto('/login?redirect=/profile');
    await answerOk('/auth/signin');
    await logIn(page);
    await expect(failure).toBeVisible();
    // An answer without a sign-in in it must not be stored as one.
    expect(await storedRecord(page)).toBeNull();
    await page.reload();
    await logIn(page);
    await expect(firstName).toHaveValue('Camille');

    await answerOk('/profile', 'PATCH');
    await firstName.fill('Camilla');
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(failure).toBeVisible();
    // The typed name stays in the field after the failed save, so the user can try again.
    await expect(firstName).toHaveValue('Camilla');
    // Gets the message out of the way, since the check after the change of town would otherwise be
    // met by this old one.
    await failure.click();

    await answerOk('/auth/redirect');
    await changeTown(page, 'Kestrin');
    await expect(failure).toBeVisible();
    await expect(citySelector(page)).toContainText('Lorimont');

    await platform.control.expireTokens({ accessOnly: true });
    await answerOk('/auth/refresh');
    await mainMenu(page).getByRole('menuitem', { name: 'Local news' }).click();
    // Waits for a refresh in the log before reloading, so that the false answer goes to the page
    // that is open and the new start gets a proper one.
    await expect.poll(async () => (await platform.control.log('/auth/refresh')).length).toBeGreaterThan(0);
    await page.reload();
    await expect(mainMenu(page)).toContainText('Local news');
  });

  test('a start without its configuration says so in both languages, with a way on', async ({
    page,
    platform,
  }) => {
    // One failure is enough to stop the first start, and the Reload link then finds the platform
    // working.
    await platform.control.fail({ path: '/fe-widgets', status: 503, times: 1 });
    await page.goto('/');
    await expect(page.getByRole('alert')).toContainText('nuvik+ could not start');
    await expect(page.getByRole('alert')).toContainText("nuvik+ n'a pas pu démarrer");
    await page.getByRole('link', { name: 'Reload' }).click();
    await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible();
  });

  test('a browser that keeps its storage shut is no reason to wait forever', async ({ page }) => {
    await page.addInitScript(() =>
      Object.defineProperty(window, 'localStorage', {
        // The mere reading of window.localStorage throws, before any getItem, so a guard around
        // the single calls would come too late.
        get: () => {
          throw new DOMException('The storage is shut', 'SecurityError');
        },
      }),
    );
    await page.goto('/');
    await expect(page.getByRole('alert')).toContainText('nuvik+ could not start');
  });

  test('a gateway that answers no JSON leads to the error page, whose button leads back', async ({
    page,
    platform,
    signIn,
  }) => {
    await signIn();
    await expect(mainMenu(page)).toContainText('Local news');
    await platform.control.fail({ path: '/contents/menu', status: 200, body: '<html>', times: 2 });
    await page.reload();
    await expect(page).toHaveURL(/\/error$/);
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(mainMenu(page)).toContainText('Local news');
    await expect(page).not.toHaveURL(/error/);
  });

  test('a page whose script an update has replaced opens all the same', async ({ page, signIn }) => {
    await signIn();
    await expect(mainMenu(page)).toContainText('Local news');
    // What a server gives for a file that it no longer has.
    await page.route('**/chunk-*.js', (route) => route.fulfill({ contentType: 'text/html' }), { times: 1 });
    // The code of this page is fetched on the click, so the rule is set after the sign-in has
    // loaded its own scripts. Browsers refuse HTML as a module script, which makes the import fail
    // once; the second request gets the real file.
    await mainMenu(page).getByRole('menuitem', { name: 'My profile' }).click();
    await expect(page.getByRole('heading', { name: 'My profile' })).toBeVisible();
  });

  test('a language whose texts get lost leaves those on screen, and is asked for again', async ({
    page,
    signIn,
  }) => {
    await signIn();
    await expect(mainMenu(page)).toContainText('Local news');
    let lost = 0;
    await page.route('**/i18n/fr.json', (route) => {
      lost++;
      return route.abort();
    });
    const french = page.getByRole('button', { name: 'fr', exact: true });
    await french.click();
    // More than one lost request after a single click shows that the app asks again by itself.
    await expect.poll(() => lost).toBeGreaterThan(1);
    await expect(page.locator('html')).toHaveAttribute('lang', 'en');
    await expect(mainMenu(page)).toContainText('Local news');
    // Labels and news must stay in the same language, so both are checked for English after the
    // loss.
    await expect(page.locator('app-news-widget')).toContainText('A footbridge will link both banks');
    await expect(page.getByRole('button', { name: 'View notifications' })).toBeVisible();

    await page.unroute('**/i18n/fr.json');
    // This rule loses one request and lets the next pass, so a single click must end in French
    // without further help.
    await page.route('**/i18n/fr.json', (route) => route.abort(), { times: 1 });
    await french.click();
    await expect(page.getByRole('button', { name: 'Voir les notifications' })).toBeVisible();
    await expect(page.locator('app-news-widget')).toContainText('Une passerelle reliera les deux rives');
  });
});
