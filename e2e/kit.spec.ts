import type { Page } from '@playwright/test';
import { expect, expectAccessible, test } from './support/test';

const open = async (page: Page) => {
  await page.goto('/kit');
  await expect(page.getByRole('heading', { name: 'Pictures and carousels' })).toBeVisible();
};
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click();

for (const language of ['English', 'Français']) {
  test(`every control and overlay is accessible in ${language}`, async ({ page }) => {
    await open(page);
    await press(page, language);
    await expectAccessible(page);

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

test('a form that the page checks marks its fields at once', async ({ page }) => {
  await open(page);
  const form = page.getByRole('form', { name: 'Empty' });
  const field = form.getByLabel('Full name');
  await expect(field).not.toHaveCSS('border-top-color', 'rgb(240, 58, 71)');
  await form.getByRole('button', { name: 'Check' }).click();
  await expect(field).toHaveCSS('border-top-color', 'rgb(240, 58, 71)');
  await expect(form.getByText('Required')).toHaveCount(2);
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
  await page.clock.pauseAt(Date.now() + 60_000);
  await field.pressSequentially('12 r');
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
  await expect(content.getByRole('link')).toHaveText(['notice']);
  await expect(content.getByText('Opening hours')).toHaveCSS('color', 'rgb(61, 122, 5)');
  await expect(content.locator('script, [onclick], [href^=javascript]')).toHaveCount(0);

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
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      client.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 180, y }] });
    await press(page, 'With handle');
    const sheet = page.getByRole('dialog');
    const handle = sheet.getByRole('slider');
    const expectHeight = (percent: number) =>
      expect.poll(async () => (await sheet.boundingBox())?.height).toBeCloseTo(8 * percent, 0);
    const dragTo = async (percent: number) => {
      const start = (await handle.boundingBox())?.y ?? 0;
      const end = 800 - 8 * percent;
      await touch('touchStart', start + 10);
      for (const part of [0.25, 0.5, 0.75, 1]) await touch('touchMove', start + 10 + (end - start) * part);
      await touch('touchEnd');
    };
    await expectHeight(30);
    const scroll = await page.evaluate(() => window.scrollY);

    await dragTo(80);
    await expectHeight(95);
    await dragTo(20);
    await expectHeight(10);
    await dragTo(4);
    await expect(sheet).toBeHidden();
    expect(await page.evaluate(() => window.scrollY)).toBe(scroll);
  });
});
