/*
 * Tries the shared controls on the kit page, where they stand together without the rest of the
 * program: overlays, form fields, calendar, toasts, sheets, address search, carousel, picture
 * upload and the display of foreign HTML. The tests open that page through one helper and mostly
 * press buttons by name. What depends on time runs on a simulated clock, which must be installed
 * before the page opens so that the page's own timers use it. Colours and positions are read from
 * the browser, since a class name would not prove what is seen.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, expectAccessible, test } from './support/test';

/**
 * The heading is awaited so that the controls are there before a test reaches for them.
 */
const open = async (page: Page) => {
  await page.goto('/kit');
  await expect(page.getByRole('heading', { name: 'Pictures and carousels' })).toBeVisible();
};
/**
 * Names are matched whole, so "Question" does not hit a longer label, and the first match is taken
 * when several buttons share a name.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click();

for (const language of ['English', 'Français']) {
  test(`every control and overlay is accessible in ${language}`, async ({ page }) => {
    await open(page);
    await press(page, language);
    await expectAccessible(page);

    // The names of these openers are the same in both languages. Escape has to close one overlay
    // before the next is opened, as the dialog is looked up by role alone.
    for (const opener of ['Question', 'Actions', 'With handle', 'Choose files']) {
      await press(page, opener);
      const dialog = page.getByRole('dialog');
      await expect(dialog).toBeVisible();
      await expectAccessible(page, ['app-kit']);
      await page.keyboard.press('Escape');
      await expect(dialog).toBeHidden();
    }
    await page.getByRole('combobox', { name: 'Area' }).first().press('Enter');
    await expect(page.getByRole('listbox')).toBeVisible();
    await expectAccessible(page, ['app-kit']);
  });
}

test.describe('under a finger', () => {
  test.use({ viewport: { width: 375, height: 720 }, hasTouch: true, isMobile: true });

  test('the letters of all fields are large enough for iPhones not to zoom in', async ({ page }) => {
    await open(page);
    const sizes = await page
      .locator('input:not([type=checkbox], [type=radio], [type=file]), textarea, select')
      .evaluateAll((fields) => fields.map((field) => parseFloat(getComputedStyle(field).fontSize)));
    // The smallest of no numbers is Infinity, which would pass the next check. Asking for more
    // than ten fields first keeps a selector that finds nothing from looking like success.
    expect(sizes.length).toBeGreaterThan(10);
    expect(Math.min(...sizes)).toBeGreaterThanOrEqual(16);
  });
});

test('a form that the page checks marks its fields at once', async ({ page }) => {
  await open(page);
  const form = page.getByRole('form', { name: 'Empty' });
  const field = form.getByLabel('Full name');
  await expect(field).not.toHaveCSS('border-top-color', 'rgb(240, 58, 71)');
  await form.getByRole('button', { name: 'Check' }).click();
  await expect(field).toHaveCSS('border-top-color', 'rgb(240, 58, 71)');
  await expect(form.getByText('Required')).toHaveCount(2);
});

test('a field turns red once it was left, and green once it holds something', async ({ page }) => {
  await open(page);
  const form = page.getByRole('form', { name: 'Empty' });
  const red = 'rgb(240, 58, 71)';
  const green = 'rgb(102, 196, 11)';
  const border = (field: Locator) => field.evaluate((element) => getComputedStyle(element).borderTopColor);
  for (const name of ['Full name', 'Address', 'Description']) {
    const field = form.getByLabel(name, { exact: true });
    await field.focus();
    // The first two fields are left empty, while this one gets 41 letters. All three have to stay
    // free of red while in use and turn red when left.
    if (name === 'Description') await field.pressSequentially('a'.repeat(41));
    await expect.poll(() => border(field)).not.toBe(red);
    await field.blur();
    await expect.poll(() => border(field), name).toBe(red);
  }
  await form.getByLabel('Full name').fill('Ève');
  await form.getByLabel('Full name').blur();
  await expect.poll(() => border(form.getByLabel('Full name'))).toBe(green);

  // A field that may stay empty earns no green for being visited: green stands for a value, not
  // for the absence of an error.
  const optional = form.getByLabel('Expiry date');
  await optional.focus();
  await optional.blur();
  await expect.poll(() => border(optional)).not.toBe(green);
});

test('the calendar of a birth date begins with the years, and today can always be read', async ({ page }) => {
  await open(page);
  const calendar = page.locator('mat-calendar');
  await page.getByRole('form', { name: 'Empty' }).getByRole('button', { name: 'Open calendar' }).click();
  await expect(calendar.locator('mat-multi-year-view')).toBeVisible();
  // The locator is looked up anew at each use, so it finds the cell of today's years, month or day
  // in whichever view is open.
  const today = calendar.locator('.mat-calendar-body-today');
  const expectReadable = () => expect(today).toHaveCSS('background-color', 'rgb(0, 0, 0)');
  for (const view of ['mat-multi-year-view', 'mat-year-view', 'mat-month-view']) {
    await expect(calendar.locator(view)).toBeVisible();
    await today.hover();
    await expectReadable();
    // Tab and Shift+Tab leave the cell and return to it, which shows it under keyboard focus after
    // it was seen under the mouse.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Shift+Tab');
    await expectReadable();
    // A click on today goes one view deeper, from years to months to days. In the last view it
    // would choose the date, so the loop stops there.
    if (view !== 'mat-month-view') await today.click();
  }
});

test('a toast stays in sight when a dialog opens after it', async ({ page }) => {
  await open(page);
  await press(page, 'Warning');
  await press(page, 'Question');
  await expect(page.getByRole('dialog')).toBeVisible();
  const toast = page.locator('.toast-icon');
  await expect
    .poll(() =>
      toast.evaluate((element) => {
        const { x, y, width, height } = element.getBoundingClientRect();
        // Asks the browser what lies on top at the middle of the toast. A toast at x 100 with a
        // width of 40 is tested at 120; if the dialog or its backdrop covered it, the element
        // found would lie outside the toast.
        return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      }),
    )
    .toBe(true);
});

test('the page stands still behind a sheet, and moves beside one', async ({ page }) => {
  await open(page);
  const title = page.getByRole('heading', { name: 'Toasts' });
  // The position is measured from the edge of the window, so it changes when the page scrolls.
  const position = async () => (await title.boundingBox())?.y;
  for (const [opener, isStill] of [
    ['Over the page', true],
    ['Beside the page', false],
  ] as const) {
    await page.getByRole('button', { name: opener }).scrollIntoViewIfNeeded();
    const before = await position();
    await press(page, opener);
    const sheet = page.getByRole(isStill ? 'dialog' : 'region', { name: 'Requests near you' });
    await expect(sheet).toBeVisible();
    await page.mouse.move(300, 100);
    await page.mouse.wheel(0, -200);
    if (isStill) {
      // That nothing moves cannot be polled for, since it holds at the first look. The short wait
      // gives a wrong scroll time to show. The sheet beside the page needs none, as there a change
      // is expected.
      await page.waitForTimeout(200);
      expect(await position()).toBe(before);
      await page.keyboard.press('Escape');
      await expect(sheet).toBeHidden();
      // Closing the sheet may not make the page jump either.
      expect(await position()).toBe(before);
    } else await expect.poll(position).not.toBe(before);
  }
});

test('an address is searched once the typing pauses, also after a deleted character', async ({ page }) => {
  const searches: string[] = [];
  await page.route('**/address/search?*', (route) => {
    searches.push(route.request().url());
    return route.fulfill({ json: [] });
  });
  await page.clock.install();
  await open(page);
  const field = page.getByRole('form', { name: 'Empty' }).getByLabel('Address', { exact: true });
  // Stops the clock at a point ahead of the present, since it cannot be set back. From here on
  // time passes through runFor alone, however slow the machine is.
  await page.clock.pauseAt(Date.now() + 60_000);
  await field.pressSequentially('12 r');
  // The 400 milliseconds are too short to count as a pause. A search sent this early would make
  // two with the one after the deletion, and the count of one would fail.
  await page.clock.runFor(400);
  await field.press('Backspace');
  await page.clock.runFor(2000);
  await expect.poll(() => searches.length).toBe(1);
});

test('slides come every 5 seconds, and 20 seconds after the citizen chose one', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await page.clock.install();
  await open(page);
  const carousel = page.locator('app-carousel').first();
  const dots = carousel.getByRole('button', { name: /^Slide/ });
  const expectSlide = (index: number) => expect(dots.nth(index)).toHaveAttribute('aria-current', 'true');
  await page.clock.pauseAt(Date.now() + 60_000);

  // The click starts the long wait. At 19.9 seconds the slide still stands; 0.2 later, at 20.1,
  // the second has come. The third and fourth follow at 25.1 and 30.1, so the rhythm is back to 5
  // seconds.
  await dots.nth(0).click();
  await page.clock.runFor(19_900);
  await expectSlide(0);
  for (const slide of [1, 2, 3]) {
    await page.clock.runFor(slide === 1 ? 200 : 5000);
    await expectSlide(slide);
  }
});

test('a new picture is cropped and uploaded, and a failed upload says so', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await open(page);
  const control = page.locator('app-form-profile-picture').first();
  const changePicture = async () => {
    await control.getByRole('button').click();
    await page.locator('input[type=file]').setInputFiles('src/assets/images/nuvik-logo.png');
    await page.getByRole('button', { name: 'Confirm' }).click();
  };
  const picture = control.getByRole('img');
  // Spent on the first upload, which has to leave the default picture in place. The same steps
  // then succeed, and the picture comes from the gateway's address.
  await platform.control.fail({ path: '/profile/', method: 'POST', status: 500 });
  await changePicture();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(picture).toHaveAttribute('src', /default-avatar/);

  await changePicture();
  await expect(picture).toHaveAttribute('src', new RegExp(`^${platform.gateway}`));
  await expect(picture).toBeVisible();
});

test('HTML of an organisation shows without what could run, and is not built again', async ({ page }) => {
  await open(page);
  const frame = page.getByTitle('Map', { exact: true });
  const content = page.locator('.box', { has: frame });
  // Given as a list, the text also demands that there is exactly one link.
  await expect(content.getByRole('link')).toHaveText(['notice']);
  await expect(content.getByText('Opening hours')).toHaveCSS('color', 'rgb(61, 122, 5)');
  await expect(content.locator('script, [onclick], [href^=javascript]')).toHaveCount(0);

  // Leaves a mark on the live element. If hiding, showing or a change of language built the HTML
  // again, a new element without the mark would take its place.
  await frame.evaluate((element) => (element.dataset['kept'] = 'yes'));
  await press(page, 'Show or hide');
  await press(page, 'Français');
  await expect(page.getByText('14:30 = 14:30')).toBeVisible();
  await expect(frame).toHaveAttribute('data-kept', 'yes');
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 375, height: 800 }, hasTouch: true, isMobile: true });

  test('a sheet follows the finger, rests at its snap points and never scrolls the page', async ({
    page,
  }) => {
    await open(page);
    const client = await page.context().newCDPSession(page);
    // Sends raw touches through the browser's debugging protocol, since a drag needs a start,
    // moves and an end. An end carries no touch points, which is why y may be left out.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      client.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 180, y }] });
    await page.getByRole('button', { name: 'With handle' }).scrollIntoViewIfNeeded();
    const scroll = await page.evaluate(() => window.scrollY);
    await press(page, 'With handle');
    const sheet = page.getByRole('dialog');
    const handle = sheet.getByRole('slider');
    const expectHeight = (percent: number) =>
      expect.poll(async () => (await sheet.boundingBox())?.height).toBeCloseTo(8 * percent, 0);
    // Heights are percentages of a window 800 pixels high, so one percent is 8 pixels. For 80 the
    // finger heads for 800 - 640 = 160 from the top, in four moves. It grips 10 pixels below the
    // handle's upper edge and keeps that offset.
    const dragTo = async (percent: number) => {
      const start = (await handle.boundingBox())?.y ?? 0;
      const end = 800 - 8 * percent;
      await touch('touchStart', start + 10);
      for (const part of [0.25, 0.5, 0.75, 1]) await touch('touchMove', start + 10 + (end - start) * part);
      await touch('touchEnd');
    };
    await expectHeight(30);

    // Let go at 80 percent, the sheet goes on to rest at 95; let go at 20, it sinks to 10. Let go
    // at 4, it closes.
    await dragTo(80);
    await expectHeight(95);
    await dragTo(20);
    await expectHeight(10);
    await dragTo(4);
    await expect(sheet).toBeHidden();
    expect(await page.evaluate(() => window.scrollY)).toBe(scroll);
  });

  test('the keyboard meets the buttons of a question in the order they are seen', async ({ page }) => {
    await open(page);
    await press(page, 'Question');
    for (const name of ['Close', 'Supprimer', 'Annuler']) {
      await page.keyboard.press('Tab');
      await expect(page.getByRole('dialog').getByRole('button', { name })).toBeFocused();
    }
  });
});
