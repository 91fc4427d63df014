/*
 * Drives the frame around the pages: the list of cities, the toolbar, scrolling, focus, printing,
 * the error page and the behaviour in the phone app. The tests sign in, act by mouse, keyboard or
 * touch, and wait for what becomes visible. Those on the order of cities read it from the labels
 * of the drag handles and reload to see what was stored. Failures are ordered through the
 * platform's control before the action that meets them. Touches go over the DevTools protocol,
 * which needs Chromium.
 */
import type { Page } from '@playwright/test';
import { phoneSays, runAsPhoneApp } from './support/phone';
import { changeTown, citySelector, mainMenu } from './support/shell';
import { expect, expectAccessible, test } from './support/test';

/**
 * The part ': drag' leaves out buttons such as 'Move Lorimont up'. The handles come in the order
 * of the cities, so the tests read that order from them.
 */
const handles = (page: Page) => page.getByRole('dialog').getByRole('button', { name: /^Move .*: drag/ });
const content = (page: Page) => page.getByRole('main');
const scrollOf = (page: Page) => content(page).evaluate((element) => element.scrollTop);

test('every open tab follows a change of city', async ({ page, signIn }) => {
  await signIn();
  const other = await page.context().newPage();
  await other.goto('/profile');
  await expect(citySelector(other)).toContainText('Lorimont');

  await changeTown(page, 'Kestrin');

  await expect(citySelector(page)).toContainText('Kestrin');
  await expect(citySelector(other)).toContainText('Kestrin');
  await expect(other).toHaveURL('/');
});

test('back returns to the place on the page, a link starts at the top', async ({ page, signIn }) => {
  // A low window, so that the profile page is tall enough to scroll down by 200.
  await page.setViewportSize({ width: 1280, height: 420 });
  await signIn();
  const menu = mainMenu(page);
  await menu.getByRole('menuitem', { name: 'My profile' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  // `scrollTo` stops at the end of the content, so 200 cannot be reached before the page has
  // filled up. Scroll and check are repeated together until they hold.
  await expect(async () => {
    await content(page).evaluate((element) => element.scrollTo(0, 200));
    expect(await scrollOf(page)).toBe(200);
  }).toPass();

  await menu.getByRole('menuitem', { name: 'My cities' }).click();
  await expect(page.getByRole('heading', { name: 'Preferences' })).toBeVisible();
  await expect.poll(() => scrollOf(page)).toBe(0);

  await page.goBack();
  await expect.poll(() => scrollOf(page)).toBe(200);
});

test('a new page names the tab and takes the keyboard along', async ({ page, signIn }) => {
  await signIn('/subscriptions');
  await expect(page).toHaveTitle('Subscriptions – nuvik+');
  await page.getByRole('link', { name: 'Donations' }).first().focus();
  await page.keyboard.press('Enter');
  await expect(page).toHaveTitle('Donations – nuvik+');

  await page.getByRole('button', { name: 'Make a donation' }).focus();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/donations/category');
  await expect(content(page)).toBeFocused();
});

test('the toolbar takes the form that fits the window', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/preferences');
  const back = page.getByRole('button', { name: 'Back' });
  // One pixel either side of the limit: at 769 the city selector shows and Back does not, at 768
  // the banner has the title and Back appears.
  await page.setViewportSize({ width: 769, height: 800 });
  await expect(citySelector(page)).toBeVisible();
  await expect(back).toBeHidden();
  await page.setViewportSize({ width: 768, height: 800 });
  await expect(page.getByRole('banner')).toContainText('My cities');
  await back.click();
  await expect(page).toHaveURL('/');

  const heading = page.getByRole('heading', { name: 'My cities' });
  await citySelector(page).click();
  await expect(handles(page).first()).toBeVisible();
  await expect(heading).toBeHidden();
  // The list has a limit of its own, one pixel lower: opened at 768 it hides the heading, opened
  // at 767 it shows it. The handles must be gone before it is opened again.
  await page.setViewportSize({ width: 767, height: 800 });
  await expect(handles(page)).toHaveCount(0);
  await citySelector(page).click();
  await expect(heading).toBeVisible();
  await expectAccessible(page);
});

test('the whole page goes on paper, or the dialog over it, and nothing else', async ({ page, signIn }) => {
  // Reads the PDF as latin1, one character for each byte, and counts its page objects. `\b` leaves
  // out `/Type /Pages`, the node that groups them. Without a match the result is undefined, not 0.
  const countSheets = async () => (await page.pdf()).toString('latin1').match(/\/Type \/Page\b/g)?.length;
  await signIn('/requests-v2');
  const requests = page.locator('app-request-card').getByRole('button');
  await requests.first().hover();
  expect(await countSheets()).toBeGreaterThan(1);
  await page.emulateMedia({ media: 'print' });
  await expect(page.getByRole('heading', { name: 'Requests' })).toBeVisible();
  await expect(mainMenu(page)).toBeHidden();
  await expect(citySelector(page)).toBeHidden();

  await page.emulateMedia({ media: 'screen' });
  await requests.first().click();
  await expect(page.getByRole('dialog')).toContainText('Location');
  expect(await countSheets()).toBe(1);
});

test('a city is found whatever the accents', async ({ page, signIn }) => {
  const names: Record<string, string> = { TESSALOUP: 'Québec', ORLAC: 'Sacré-Cœur' };
  // Registered before signing in, so that the first load of the towns is caught too. Status and
  // headers come from the real answer; two names are replaced.
  await page.route('**/organisations', async (route) => {
    const response = await route.fetch();
    const towns = (await response.json()) as { tag: string; name: string }[];
    await route.fulfill({
      response,
      json: towns.map((town) => ({ ...town, name: names[town.tag] ?? town.name })),
    });
  });
  await signIn();
  await citySelector(page).click();
  const search = page.getByRole('combobox', { name: 'Search for a city' });
  // The second pair asks for more than dropping accents: 'œ' is a letter of its own that Unicode
  // normalisation does not split, yet 'oe' must find it.
  for (const [typed, found] of [
    ['quebec', 'Québec, QC'],
    ['coeur', 'Sacré-Cœur, QC'],
  ]) {
    await search.fill(typed);
    await expect(page.getByRole('option')).toHaveText([found]);
  }
});

test('closing an emergency notice leaves the count of the bell', async ({ page, signIn }) => {
  await signIn();
  // The count is part of the name, so finding the same button after the notice is closed shows
  // that it is still 4.
  const bell = page.getByRole('button', { name: 'View notifications (4)' });
  const notice = page.getByRole('link', { name: /Boil-water advisory/ });
  await expect(bell).toBeVisible();
  await expect(notice).toBeVisible();
  await expect(page.getByRole('button', { name: 'My account' })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(notice).toBeHidden();
  await expect(bell).toBeVisible();
});

test.describe('the order of my cities', () => {
  // Compares as many cities from the top as names are given. Polling is needed because
  // `evaluateAll` does not wait: on a closed list it returns an empty array.
  const expectOrder = (page: Page, ...names: string[]) =>
    expect
      .poll(async () => {
        const labels = await handles(page).evaluateAll((all) =>
          all.map((handle) => handle.getAttribute('aria-label')),
        );
        return labels.slice(0, names.length);
      })
      .toEqual(names.map((name) => `Move ${name}: drag, or use the arrow keys`));

  // Checks the list as shown, then again after a reload, when it has to come from what was saved.
  const expectKept = async (page: Page, ...names: string[]) => {
    await expectOrder(page, ...names);
    await page.reload();
    await citySelector(page).click();
    await expectOrder(page, ...names);
  };

  /** Where to put a finger or the mouse to take the first city below the second one. */
  const path = async (page: Page) => {
    const middle = async (index: number) => {
      const box = await handles(page).nth(index).boundingBox();
      if (!box) throw new Error('The handle is not on screen');
      return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
    };
    const [from, to] = [await middle(0), await middle(1)];
    // Steps run from 0 to 10 but are divided by 9, so the path ends beyond the second handle. With
    // middles at 100 and 190, step 9 reaches 190 and step 10 reaches 200.
    return Array.from({ length: 11 }, (_, step) => ({ x: from.x, y: from.y + ((to.y - from.y) * step) / 9 }));
  };

  // Call it before the action and await the result afterwards, or a quick answer goes unnoticed. A
  // failed save does not count, so the wait then runs into the timeout.
  const saved = (page: Page) =>
    page.waitForResponse((answer) => answer.request().method() === 'PATCH' && answer.ok());

  test.beforeEach(async ({ page, signIn }) => {
    await signIn();
    await citySelector(page).click();
    await expectOrder(page, 'Lorimont', 'Kestrin');
  });

  test('changes by mouse', async ({ page }) => {
    const [start, ...way] = await path(page);
    const answer = saved(page);
    await page.mouse.move(start.x, start.y);
    await page.mouse.down();
    for (const { x, y } of way) await page.mouse.move(x, y);
    await page.mouse.up();
    await answer;
    await expectKept(page, 'Kestrin', 'Lorimont');
  });

  test('changes by touch', async ({ page }) => {
    const [start, ...way] = await path(page);
    const answer = saved(page);
    const finger = await page.context().newCDPSession(page);
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [start] });
    for (const point of way)
      await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await answer;
    await expectKept(page, 'Kestrin', 'Lorimont');
  });

  test('changes by keyboard', async ({ page }) => {
    await handles(page).first().focus();
    // Lorimont goes down one place with each press, from first to third. The handle is focused
    // just once, so the second press also shows that focus has moved along with the city.
    for (const others of [
      ['Kestrin', 'Lorimont', 'Tessaloup'],
      ['Kestrin', 'Tessaloup', 'Lorimont'],
    ]) {
      const answer = saved(page);
      await page.keyboard.press('ArrowDown');
      await expectOrder(page, ...others);
      // Without this the next `saved` could pick up the answer to the previous press.
      await answer;
    }
    const up = page.getByRole('button', { name: 'Move Lorimont up' });
    await up.focus();
    for (const others of [
      ['Kestrin', 'Lorimont', 'Tessaloup'],
      ['Lorimont', 'Kestrin', 'Tessaloup'],
    ]) {
      const answer = saved(page);
      await page.keyboard.press('Enter');
      await expectOrder(page, ...others);
      // The list has been reordered, and the next Enter works only if focus has stayed on this
      // button.
      await expect(up).toBeFocused();
      await answer;
    }
    await expect(up).toBeDisabled();
    await expectKept(page, 'Lorimont', 'Kestrin', 'Tessaloup');
  });

  test('stays as it was when it cannot be saved', async ({ page, platform }) => {
    await platform.control.fail({ path: '/profile/', method: 'PATCH', status: 500 });
    await handles(page).first().focus();
    await page.keyboard.press('ArrowDown');
    await expect(page.getByText('An error occurred')).toBeVisible();
    // The old order has to be back on screen before the reload, and the reload shows that nothing
    // was stored either.
    await expectKept(page, 'Lorimont', 'Kestrin');
  });
});

test('a removed city never comes back, whatever happened to the others', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await citySelector(page).click();
  const panel = page.getByRole('dialog', { name: 'My cities' });
  await panel.getByRole('button', { name: 'Edit' }).click();
  const remove = panel.getByRole('button', { name: 'Delete' });
  await remove.click();
  await expect(page.getByText('Please select at least one city to remove.')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).last().click();

  await panel.getByRole('checkbox', { name: 'Kestrin' }).check({ force: true });
  await panel.getByRole('checkbox', { name: 'Orlac' }).check({ force: true });
  await remove.click();
  await expect(page.getByText('You are about to remove Kestrin and Orlac from your list.')).toBeVisible();
  await platform.control.fail({ path: '/profile/', method: 'DELETE', status: 500 });
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('An error occurred')).toBeVisible();
  // Two cities were to go and one deletion failed: of the seven, six must be left, not five and
  // not seven.
  await expect(panel.getByRole('checkbox')).toHaveCount(6);

  await panel.getByRole('button', { name: 'Cancel' }).click();
  // A later change of order saves the list anew. If it still carried the city already deleted,
  // that one would be back after the reload.
  const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH' && answer.ok());
  await handles(page).first().press('ArrowDown');
  await saved;
  await page.reload();
  await citySelector(page).click();
  await expect(handles(page)).toHaveCount(6);
});

test('the keyboard goes on in the list after a deletion', async ({ page, signIn }) => {
  await signIn();
  await citySelector(page).click();
  const panel = page.getByRole('dialog', { name: 'My cities' });
  await panel.getByRole('button', { name: 'Edit' }).press('Enter');
  // Focus passes from Edit to Cancel here, and after the deletion it has to be back on Edit.
  await expect(panel.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await panel.getByRole('checkbox', { name: 'Kestrin' }).check({ force: true });
  await panel.getByRole('button', { name: 'Delete' }).press('Enter');
  await page.getByRole('button', { name: 'Confirm' }).press('Enter');
  await expect(handles(page)).toHaveCount(6);
  await expect(panel.getByRole('button', { name: 'Edit' })).toBeFocused();
});

test('whoever removes the current city goes on in the first of the others', async ({ page, signIn }) => {
  await signIn();
  await citySelector(page).click();
  const panel = page.getByRole('dialog', { name: 'My cities' });
  await panel.getByRole('button', { name: 'Edit' }).click();
  await panel.getByRole('checkbox', { name: 'Lorimont' }).check({ force: true });
  await panel.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(citySelector(page)).toContainText('Kestrin');
});

for (const [load, path] of [
  ['profile', '/profile'],
  ['navigation', '/contents/menu'],
  ['configuration', '/configurations/platform'],
]) {
  test(`a failed ${load} load leads to the error page and back`, async ({ page, platform, signIn }) => {
    await signIn();
    await expect(citySelector(page)).toContainText('Lorimont');
    // Ordered after a good first load, so that it meets the page opened next. After four failures
    // the path answers again.
    await platform.control.fail({ path, method: 'GET', status: 500, times: 4 });
    await page.goto('/preferences');
    await expect(page).toHaveURL('/error');
    await expect(page.getByRole('menubar')).toHaveCount(0);
    await expectAccessible(page);

    const reload = page.getByRole('button', { name: 'Reload' });
    // A reload may still meet one of the four failures, so the click is repeated until the home
    // page is there. The short timeouts keep one attempt from waiting long for a button already
    // gone.
    await expect(async () => {
      await reload.click({ timeout: 1000 });
      await expect(page).toHaveURL('/', { timeout: 1000 });
    }).toPass();
    await expect(mainMenu(page)).toBeVisible();
  });
}

test.describe('in the phone app', () => {
  test.use({ viewport: { width: 375, height: 720 }, hasTouch: true });

  test.beforeEach(async ({ page, signIn }) => {
    await runAsPhoneApp(page);
    await signIn();
  });

  test('a city is swiped away', async ({ page }) => {
    await citySelector(page).click();
    const card = page.getByRole('dialog').getByRole('button', { name: /^Logo Kestrin/ });
    const finger = await page.context().newCDPSession(page);
    // The finger starts 200 to the right of the card's left edge and covers the distance in five
    // equal moves, for -60 in steps of 12.
    const swipe = async (distance: number) => {
      const box = await card.boundingBox();
      if (!box) throw new Error('The card is not on screen');
      const point = (offset: number) => [{ x: box.x + 200 + offset, y: box.y + 20 }];
      await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: point(0) });
      for (let step = 1; step <= 5; step++)
        await finger.send('Input.dispatchTouchEvent', {
          type: 'touchMove',
          touchPoints: point((distance * step) / 5),
        });
      await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    };
    // The limit lies between these two: 60 to the left leaves the card in place, 61 removes it.
    await swipe(-60);
    await expect(card).toBeVisible();
    await swipe(-61);
    await expect(card).toBeHidden();
    await expect(page.getByText('Success!')).toBeVisible();

    await page
      .getByRole('dialog')
      .getByRole('button', { name: /^Logo Tessaloup/ })
      .click();
    await expect(citySelector(page)).toContainText('Tessaloup');
  });

  test('a finger on the handle moves a city and never swipes it', async ({ page }) => {
    await citySelector(page).click();
    const handle = handles(page).first();
    const names = () => handles(page).evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')));
    // The dialog is still on its way.
    await handle.waitFor();
    const [first, second, third] = await names();
    const finger = await page.context().newCDPSession(page);
    const box = await handle.boundingBox();
    if (!box) throw new Error('The handle is not on screen');
    const touch = (type: 'touchStart' | 'touchMove', dx: number, dy: number) =>
      finger.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: [{ x: box.x + 20 + dx, y: box.y + 20 + dy }],
      });
    await touch('touchStart', 0, 0);
    // The first move goes more sideways than down, as a swipe would begin, yet on the handle it
    // must not count as one.
    await touch('touchMove', -3, 1);
    for (const step of [10, 30, 50, 70, 80]) await touch('touchMove', -step / 4, step);
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    // `arrayContaining` ignores the order, so this says that none of the three was swiped away;
    // the next check says that the former second city now leads.
    await expect.poll(names).toEqual(expect.arrayContaining([second, first, third]));
    await expect.poll(async () => (await names())[0]).toBe(second);
    const lefts = () =>
      page
        .locator('app-city-card')
        .evaluateAll((cards) => cards.map((card) => card.getBoundingClientRect().x));
    // Left edges that are all equal make a set of one; a card that stayed pushed aside would add a
    // second value.
    await expect.poll(async () => new Set(await lefts()).size).toBe(1);
  });

  test('the bottom bar makes room for the keyboard', async ({ page }) => {
    const bar = page.getByRole('menubar', { name: 'Shortcuts' });
    await expect(bar).toBeVisible();
    // No keyboard opens in the browser, so its coming and going is announced by hand.
    await phoneSays(page, 'keyboardWillShow');
    await expect(bar).toBeHidden();
    await phoneSays(page, 'keyboardWillHide');
    await expect(bar).toBeVisible();
  });
});
