/*
 * Walks through the town's information pages: events, collection days, service states, resources
 * and embedded calendars. The tests sign in straight on the page they need, and several set a
 * failure first to see the error and the retry. Where the number of requests matters, the
 * platform's log is cleared beforehand and counted afterwards. Reloads show which choices are
 * kept, and viewport changes bring out the phone layout. Events such as downloads, popups and
 * requests are awaited from before the click that causes them, or they could be missed.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { expect, expectAccessible, test } from './support/test';

/** The town chooses the colours of a service's state. */
const townColours = ['.status', '.band'];

const calendar = (page: Page) => page.locator('app-small-calendar');
/**
 * Day headings read like "Monday, January 1st": a capital, more letters, then "day, ". Other
 * second-level headings are passed over.
 */
const dayHeadings = (page: Page) => page.locator('h2').filter({ hasText: /^[A-Z]\w+day, / });
const error = (page: Page) => page.locator('.custom-toast-error');

test('events are filtered, browsed by month and opened, and the filter is kept', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/events');
  const cards = page.locator('app-event-card');
  await expect(cards.filter({ hasText: 'Council sitting' }).first()).toBeVisible();
  await expectAccessible(page);

  const filter = page.getByRole('button', { name: 'Filter by event type' });
  await filter.press('Enter');
  await expect(page.getByRole('checkbox', { name: 'Culture' })).toBeFocused();
  // Saving the choice fails, so the tick must be taken back and an error shown. The box is then
  // ticked again by keyboard.
  await platform.control.fail({ path: '/profile/preferences/calendar', status: 500 });
  await page.keyboard.press('Space');
  await expect(error(page)).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Culture' })).not.toBeChecked();
  await page.getByRole('checkbox', { name: 'Culture' }).press('Space');
  await page.getByRole('checkbox', { name: 'Sports' }).press('Space');
  await expectAccessible(page);
  await page.keyboard.press('Escape');
  await expect(filter).toBeFocused();
  // No card may lack both texts. An empty list would satisfy this too, hence the next line, which
  // asks for at least two cards.
  await expect(cards.filter({ hasNotText: /film night|River run/ })).toHaveCount(0);
  await expect.poll(() => cards.count()).toBeGreaterThan(1);

  // Clearing the log here leaves two requests to count: the one that fails for the new month and
  // its retry.
  await platform.control.clearLog();
  await platform.control.fail({ path: '/organisations/calendars/events', status: 500 });
  await calendar(page).getByRole('button', { name: 'Next month' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect
    .poll(async () => (await platform.control.log('/organisations/calendars/events')).length)
    .toBe(2);
  // Moving to another month chooses its first day.
  await expect(page.getByRole('gridcell').getByRole('button', { pressed: true })).toHaveText('1');
  await cards.first().getByRole('button').click();
  await page.getByRole('dialog', { name: 'Event details' }).getByRole('button', { name: 'Close' }).click();

  // The filter must come back after a reload, which shows that it was saved and not just held by
  // the page.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Remove Culture' })).toBeVisible();
  await page.getByRole('button', { name: 'Clear all' }).click();
  await expect(cards.filter({ hasText: 'Council sitting' }).first()).toBeVisible();
});

test('the keyboard alone reaches a day of another month', async ({ page, platform, signIn }) => {
  await signIn('/events');
  // Looked up anew at each use, so after Enter it means the newly chosen day and no longer the one
  // focused at the start.
  const chosen = page.getByRole('gridcell').getByRole('button', { pressed: true });
  await chosen.focus();
  await platform.control.clearLog();
  // Two months ahead, then Home to the 1st and ArrowRight to the 2nd, which is the day expected
  // below. Waiting for focus after each key keeps the next one from being pressed too early.
  for (const key of ['PageDown', 'PageDown', 'Home', 'ArrowRight']) {
    await page.keyboard.press(key);
    // A new month takes the focus once it is drawn.
    await expect(page.locator('.mat-calendar-body-active')).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(chosen).toHaveText('2');
  // Browsing by keyboard past a month must not load it: one request goes out, for the day chosen
  // with Enter.
  await expect
    .poll(async () => (await platform.control.log('/organisations/calendars/events')).length)
    .toBe(1);
  await expect(page.locator('.overlay')).toHaveCount(0);
  await expect(chosen).toBeFocused();
});

test('on a phone the filter works on a copy, and keeps ticks that the search hides', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 812 });
  await signIn('/events');
  await page.getByRole('button', { name: 'Filter by event type (0)' }).click();
  const dialog = page.getByRole('dialog', { name: 'Filter by event type' });
  await dialog.getByText('Family').click();
  // Capitals in the search still find "Sports", and the ticked "Family" drops out of the list.
  await dialog.getByLabel('Search').fill('SPO');
  await expect(dialog.getByRole('checkbox')).toHaveCount(1);
  await dialog.getByText('Sports').click();
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Apply filters' }).click();
  // The 2 counts Family, which the search had hidden when the filters were applied, and Sports.
  await page.getByRole('button', { name: 'Filter by event type (2)' }).click();
  await dialog.getByRole('button', { name: 'Clear filters' }).click();
  await expect(page.getByRole('button', { name: 'Filter by event type (0)' })).toBeVisible();
});

test('collection days of an area, into the new year, as PDF and in a calendar', async ({
  context,
  page,
  platform,
  signIn,
}) => {
  // Set before sign-in because the page asks for the collections as soon as it opens.
  await platform.control.fail({ path: '/service-state/collect', status: 500 });
  await signIn('/collections');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(dayHeadings(page).first()).toBeVisible();

  await page.getByRole('button', { name: 'Change the area' }).click();
  await page.getByRole('combobox', { name: 'Collection area' }).click();
  await page.getByRole('option', { name: 'Riverside' }).click();
  await expect(page.getByText('Riverside', { exact: true })).toBeVisible();
  await expect(dayHeadings(page).first()).toBeVisible();
  await expectAccessible(page);

  const next = calendar(page).getByRole('button', { name: 'Next month' });
  // Months count from 0, so this stops at January of the next year: October is 9 and gives three
  // clicks, January is 0 and gives twelve.
  for (let month = new Date().getMonth(); month < 12; month++) await next.click();
  await expect(dayHeadings(page).first()).toHaveText(/January 1st$/);
  await expect(page.locator('app-collection-cartridge').filter({ hasText: 'Compost' }).first()).toContainText(
    'Start at 7 a.m.',
  );

  const pdf = page.getByRole('button', { name: 'PDF Calendar' });
  await platform.control.fail({ path: '/service-state/collect/pdf', status: 500 });
  await pdf.click();
  await expect(error(page)).toHaveText(/Download error/);
  // A failed PDF must not leave an empty tab behind.
  expect(context.pages()).toHaveLength(1);
  // Listens on the whole context, since the PDF may be requested by a tab other than this page.
  const document = context.waitForEvent('request', (request) => /\/pdf-files\/.+\.pdf$/.test(request.url()));
  await pdf.click();
  expect((await (await document).response())?.status()).toBe(200);

  // Counted again here because the PDF may have added a tab; the calendar file must come as a
  // download without opening one.
  const tabs = context.pages().length;
  const calendarFile = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Add to my calendar (ics)' }).click();
  // [^] matches line breaks as well, which a dot would not, so Compost may stand on any later line
  // of the file.
  expect(await readFile(await (await calendarFile).path(), 'utf8')).toMatch(/^BEGIN:VCALENDAR[^]+Compost/);
  expect(context.pages()).toHaveLength(tabs);

  await page.reload();
  await expect(page.getByText('Riverside', { exact: true })).toBeVisible();
});

test('an older Android phone keeps the collections calendar among its documents', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  // Prepared answers for the phone's plugins, by plugin and method. They are in place before
  // sign-in so that the page finds them when it loads.
  await runAsPhoneApp(page, {
    Device: { getInfo: { operatingSystem: 'android', osVersion: '13' } },
    Filesystem: {
      requestPermissions: { publicStorage: 'granted' },
      writeFile: { uri: 'file:///documents/c.ics' },
    },
    FileOpener: { open: {} },
  });
  await signIn('/collections');
  await page.getByRole('button', { name: 'Add to my calendar (ics)' }).click();
  // Opening the file follows writing it, so once this call is seen the write can be read without
  // polling.
  await expect.poll(() => phoneCalls(page, 'FileOpener.open')).toHaveLength(1);
  expect(await phoneCalls(page, 'Filesystem.writeFile')).toMatchObject([
    { path: expect.stringMatching(/^lorimont-\d{4}\.ics$/), data: expect.stringContaining('BEGIN:VEVENT') },
  ]);
});

test('interrupted services come first, and tell more in French', async ({ page, signIn }) => {
  await signIn('/services');
  // A list of texts fixes both number and order, so the interrupted service must come first.
  await expect(page.getByRole('heading', { level: 2 })).toHaveText([
    'Temporary schedule change',
    'City services',
  ]);
  await expectAccessible(page, townColours);

  // Either the toolbar or the page itself names the page and leads back.
  const back = page.getByRole('banner').getByRole('button', { name: 'Back' });
  const home = page.getByRole('main').getByRole('link', { name: 'Home' });
  // The layout changes between 768 and 769 pixels. Up to 768 the heading is clipped by half from
  // every side, which leaves nothing to see but keeps it for screen readers. At each width exactly
  // one way back may exist: both, or neither, would fail the count.
  for (const [width, clip] of [
    [767, 'inset(50%)'],
    [768, 'inset(50%)'],
    [769, 'none'],
  ] as const) {
    await page.setViewportSize({ width, height: 800 });
    await expect(back.or(home)).toHaveCount(1);
    await expect(page.getByRole('heading', { level: 1 })).toHaveCSS('clip-path', clip);
  }

  await page.getByRole('button', { name: /^fr$/i }).click();
  const services = page.locator('app-service-state-card');
  await expect(services.first()).toContainText('Centre aquatique');
  await services.first().click();
  await expect(page.getByRole('dialog', { name: 'Détails du service' })).toContainText('Centre aquatique');
});

test('resources open outside, and outside pages within', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 812 });
  await signIn('/resources', { town: 'LORIMONT' });
  await expect(page.locator('app-resource h2')).toHaveText([/Property tax/, /Leisure/, /Library/]);
  await expectAccessible(page);
  // The popup is awaited before the click, while the success message is expected on the page that
  // stayed behind.
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Register' }).click();
  await expect(await opened).toHaveURL(/service=leisure$/);
  await expect(page.getByText('Success!')).toBeVisible();

  await page.goto('/calendar');
  const frame = page.frameLocator('iframe[title="Calendar"]');
  await expect(frame.getByRole('heading')).toHaveText('Outside service : calendar');
  // The framed page prints what it was given, so its text shows that a token reached it, and
  // further down that the language did.
  await expect(frame.getByText('token eyJ')).toBeVisible();
  await expectAccessible(page);
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.getByRole('button', { name: /^fr$/i }).click();
  // Found by tag alone, as the title used above is the English one and the page is now in French.
  await expect(page.frameLocator('iframe').getByText('lang fr')).toBeVisible();
});

test('a town’s own public calendar', async ({ page, signIn }) => {
  await signIn('/ostravel/calendar', { town: 'OSTRAVEL' });
  await expect(page.frameLocator('iframe').getByRole('heading')).toHaveText(/en\/city-calendar/);
});
