/*
 * Exercises the home page widget by widget: what they show, where they lead, and how they behave
 * when data is late, missing, refused or replaced by another town's. Small locator helpers find a
 * widget, its shop cards and their hearts, and the tests build on these. Faults, delays and
 * rewritten answers are set up before the action that triggers the request, because a request
 * already sent would escape them. Two kinds of client are covered, the browser and a simulated
 * phone app, which differ in how an event reaches the calendar.
 */
import { readFile } from 'node:fs/promises';
import type { Page, Route } from '@playwright/test';
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { changeTown } from './support/shell';
import { expect, expectAccessible, logIn, rememberTown, test } from './support/test';

/**
 * The name is the middle of the element's tag: 'news' finds app-news-widget.
 */
const widget = (page: Page, name: string) => page.locator(`app-${name}-widget`);
const shops = (page: Page) => widget(page, 'discover-city').locator('app-business-card');
/**
 * The index counts from zero, so heart(page, 1) belongs to the second shop. The pattern accepts a
 * label that has "like" anywhere in it, so the same locator can be used before and after a press.
 */
const heart = (page: Page, index = 0) => shops(page).nth(index).getByRole('button', { name: /like/ });

/** The town chooses the colours of a service's state. */
const townColours = ['.status'];

test('the home page shows what each part of the town has to say, and leads there', async ({
  page,
  signIn,
}) => {
  await signIn();
  await expect(page.getByRole('link', { name: 'Pay for street parking' })).toBeVisible();
  await expect(shops(page)).toHaveCount(3);
  await expect(widget(page, 'news').locator('app-news-card')).toHaveCount(3);
  await expect(widget(page, 'events').locator('app-events-widget-card')).toHaveCount(3);
  // A list of patterns checks number and order too: a sixth service, or two that changed places,
  // would fail here.
  await expect(widget(page, 'service-state').getByRole('button')).toHaveText([
    /Aquatic centre/,
    /Overnight street parking/,
    /Library/,
    /Ice rink/,
    /Ecocentre/,
  ]);
  await expect(widget(page, 'collections')).toContainText('2 more collections');
  await expectAccessible(page, townColours);

  // The names are noted before the five trips away from the page. Afterwards the same shops have
  // to stand in the same order, so coming back may not shuffle or replace them.
  const names = await shops(page).getByRole('heading').allTextContents();
  for (const [title, address] of [
    ['Discover my city', '/businesses'],
    ['My Local News', '/news'],
    ['My Local Events', '/events'],
    ['My Essential Services', '/services'],
    ['My Collection Days', '/collections'],
  ]) {
    await page.getByRole('link', { name: title }).click();
    await expect(page).toHaveURL(address);
    await page.goBack();
  }
  await expect(shops(page).getByRole('heading')).toHaveText(names);

  await page.getByRole('button', { name: /^fr$/i }).click();
  await expect(widget(page, 'news')).toContainText('Une passerelle reliera les deux rives');
  await expect(widget(page, 'events')).toContainText('Cinéma en plein air');
  await expect(widget(page, 'service-state')).toContainText('Centre aquatique');
  await expect(widget(page, 'collections')).toContainText('Vieux-Lorimont');
  await widget(page, 'service-state').getByRole('button', { name: 'Bibliothèque' }).press('Enter');
  const service = page.getByRole('dialog', { name: 'Détails du service' });
  await expect(service.getByRole('row')).toHaveCount(8);
  await expect(service.getByRole('row').nth(2)).toContainText('10:00 - 12:00');
  await expectAccessible(page, townColours);
});

test('an event goes into the citizen’s own calendar', async ({ page, platform, signIn }) => {
  await signIn();
  await widget(page, 'events').getByRole('button', { name: 'Council sitting' }).click();
  const event = page.getByRole('dialog', { name: 'Event details' });
  await expect(event).toContainText(/From \d+:00[ap]m to \d+:00[ap]m/);
  await expect(event.getByRole('link', { name: /Hôtel de ville/ })).toHaveAttribute(
    'href',
    /maps.*H%C3%B4tel/,
  );
  await expectAccessible(page, townColours);

  const button = event.getByRole('button', { name: 'Add to my calendar' });
  // This failure is spent on the first click. Its error toast is awaited before the second click,
  // which then gets a real answer and starts the download.
  await platform.control.fail({ path: '/organisations/calendars/events/', status: 500 });
  await button.click();
  await expect(page.locator('.custom-toast-error')).toBeVisible();

  // Listening has to begin before the click, or a quick download could be over before anyone waits
  // for it.
  const download = page.waitForEvent('download');
  await button.click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('Council sitting.ics');
  const calendar = await readFile(await file.path(), 'utf8');
  // Pins the order of the opening lines and their CRLF endings, which the iCalendar format
  // requires. The time stamp has to be in UTC, with the closing Z.
  expect(calendar).toMatch(
    /^BEGIN:VCALENDAR\r\nVERSION:2\.0\r\nPRODID:.+\r\nBEGIN:VEVENT\r\nDTSTAMP:\d{8}T\d{6}Z\r\nUID:/,
  );
  expect(calendar.match(/DTSTAMP/g)).toHaveLength(1);
  // Once the CRLF pairs are taken out, no single CR or LF may remain. "A\r\nB\nC" would leave
  // "AB\nC" and fail.
  expect(calendar.replace(/\r\n/g, '')).not.toMatch(/[\r\n]/);
});

test('the phone app keeps the event among the documents and opens it', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  // Gives the answers of the simulated phone plugins, by plugin and method. The uri answered by
  // writeFile is the one that FileOpener.open must receive at the end, which shows that the
  // program passes on the real place of the file and not its own guess.
  await runAsPhoneApp(page, {
    Filesystem: {
      requestPermissions: { publicStorage: 'granted' },
      writeFile: { uri: 'file:///documents/event.ics' },
    },
    FileOpener: { open: {} },
  });
  await signIn();
  await widget(page, 'events').getByRole('button', { name: 'Festival of lights' }).click();
  await page.getByRole('button', { name: 'Add to my calendar' }).click();
  await expect(page.getByText('Success!')).toBeVisible();
  // The file name is the event's title with underscores for spaces, followed by digits and the
  // ending. The digits vary, hence a pattern.
  expect(await phoneCalls(page, 'Filesystem.writeFile')).toEqual([
    {
      path: expect.stringMatching(/^Festival_of_lights_\d+\.ics$/),
      data: expect.stringContaining('DTSTAMP:'),
      directory: 'DOCUMENTS',
      recursive: true,
      encoding: 'utf8',
    },
  ]);
  await expect
    .poll(() => phoneCalls(page, 'FileOpener.open'))
    .toMatchObject([{ filePath: 'file:///documents/event.ics', contentType: 'text/calendar' }]);
});

test('the chosen collection area is awaited, and a day without collections says so', async ({ page }) => {
  await page.route('**/organisations', async (route) => {
    const response = await route.fetch();
    const towns = (await response.json()) as object[];
    // A property that is undefined is dropped when written as JSON, so the list of towns arrives
    // without areas. The widget then has to wait for the record of the single town.
    await route.fulfill({ response, json: towns.map((town) => ({ ...town, areas: undefined })) });
  });
  const records: Route[] = [];
  // The request is kept and not answered, which holds the widget in its loading state until the
  // test lets it go on.
  await page.route('**/organisations/LORIMONT', (route) => void records.push(route));
  await page.route('**/collect/next?*', async (route) => {
    const response = await route.fetch();
    const [day] = (await response.json()) as { date: string }[];
    // The answer is cut down to one day that has a date and nothing else, the case of a day
    // without collections.
    await route.fulfill({ response, json: [{ date: day.date }] });
  });
  await rememberTown(page);
  await page.goto('/');
  await logIn(page);
  const collections = widget(page, 'collections');
  await expect(collections.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'My account' }).locator('img')).toBeVisible();
  // A count of zero passes at once if nothing is there yet. The progress bar and the account
  // picture are therefore awaited first, so that this is checked on a page that has already begun
  // to fill.
  await expect(collections.getByRole('combobox')).toHaveCount(0);
  // Releases the requests held so far. From here on the areas are known and the widget can finish.
  for (const record of records) await record.continue();
  await expect(collections).toContainText('No collections on this day');
});

test('a collection area is chosen once', async ({ page, context, platform, signIn }) => {
  // Permission and position are set before the sign-in, so they are in place whenever the page
  // asks. The same position is looked for in the saved profile further down.
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 46.8, longitude: -71.24 });
  await signIn();
  const collections = widget(page, 'collections');
  await collections.getByRole('button', { name: 'Old Lorimont' }).first().click();
  await collections.getByRole('button', { name: 'contact us' }).press('Enter');
  const contact = page.getByRole('dialog', { name: 'Contact us' });
  await expect(contact.getByRole('link', { name: 'city website' })).toHaveAttribute(
    'href',
    'https://www.lorimont.example',
  );
  await expectAccessible(page, townColours);
  await contact.getByRole('button', { name: 'Close' }).last().click();

  // The next collection days fail once, right after the new area is chosen. Trying again has to
  // load Riverside, so the choice must outlive the failed request.
  await platform.control.fail({ path: '/service-state/collect/next', status: 500 });
  await collections.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Riverside' }).click();
  await collections.getByRole('button', { name: 'Try again' }).click();
  await expect(collections.getByRole('button', { name: 'Riverside' }).first()).toBeVisible();

  // Saving the position happens on its own time, so the profile is polled. After that save and
  // after a reload the area must still be Riverside: one change of the profile may not undo
  // another.
  await expect
    .poll(async () => (await platform.control.profileOf())?.['geolocation'])
    .toEqual({ lat: 46.8, lng: -71.24 });
  await expect(collections.getByRole('button', { name: 'Riverside' }).first()).toBeVisible();
  await page.reload();
  await expect(collections.getByRole('button', { name: 'Riverside' }).first()).toBeVisible();

  // What cannot be saved does not hold.
  await platform.control.fail({ path: '/profile', method: 'PATCH', status: 500 });
  // Pressing the current area opens the choice again. The save is refused, so after the message
  // the widget has to show Riverside and not the area just picked.
  await collections.getByRole('button', { name: 'Riverside' }).first().click();
  await collections.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Old Lorimont' }).click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  await expect(collections.getByRole('button', { name: 'Riverside' }).first()).toBeVisible();
});

test('a change of town leaves nothing of the old one', async ({ page, platform, signIn }) => {
  await signIn();
  await expect(shops(page)).toHaveCount(3);
  // News and services of the new town arrive 1.5 seconds late. In that gap, anything kept from the
  // old town would still be on the page.
  await platform.control.delay({ path: '/news', ms: 1500 });
  await platform.control.delay({ path: '/service-state/service', ms: 1500 });
  await changeTown(page, 'Notre-Dame-du-Bon-Secours');
  // This link tells that the new town is in place. Without waiting for it, the checks that follow
  // could look at the page before the change.
  await expect(page.getByRole('link', { name: 'Download Waste Collection Calendar' })).toBeVisible();
  await expect(page.getByRole('main')).not.toContainText(/footbridge|Aquatic|Old Lorimont|street parking/);
  await expect(shops(page)).toHaveCount(0);
  await expect(widget(page, 'news')).toContainText('No news from your city');
  await expect(widget(page, 'events')).toContainText('No events from your city');
  await expect(widget(page, 'collections')).toContainText('Coast and islands');
  await expectAccessible(page, townColours);
});

test('a widget that cannot load says so, and the others work', async ({ page, platform, signIn }) => {
  // Set before the sign-in, because that is when the widgets load. One failure per path is enough:
  // the first load fails and "Try again" succeeds.
  for (const path of ['/news', '/market', '/service-state/service'])
    await platform.control.fail({ path, status: 500 });
  await signIn();
  for (const name of ['news', 'discover-city', 'service-state']) {
    await expect(widget(page, name)).toContainText('This could not be loaded.');
    await widget(page, name).getByRole('button', { name: 'Try again' }).click();
    await expect(widget(page, name)).not.toContainText('This could not be loaded.');
  }
  await expect(shops(page)).toHaveCount(3);
  await expect(widget(page, 'events')).toContainText('Outdoor film night');
});

test('on a phone the shops follow the finger, and a heart is no way into the shop', async ({
  page,
  platform,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 812 });
  await signIn();
  await expect(shops(page)).toHaveCount(3);
  const dots = widget(page, 'discover-city').getByRole('button', { name: /^Slide/ });
  await expect(dots.first()).toHaveAttribute('aria-current', 'true');
  // A difference of zero means that the page cannot be scrolled sideways, although the slides are
  // wider than the screen together.
  expect(await page.getByRole('main').evaluate((main) => main.scrollWidth - main.clientWidth)).toBe(0);

  await shops(page).first().scrollIntoViewIfNeeded();
  const box = await shops(page).first().boundingBox();
  if (!box) throw new Error('The shop is out of sight');
  await page.mouse.move(box.x + 180, box.y + 60);
  await page.mouse.down();
  // Drags 90 pixels to the left, from 180 to 90 inside the card, with 2 pixels of drift downwards.
  // The five steps send moves in between, as a finger would, and do not jump to the end.
  await page.mouse.move(box.x + 90, box.y + 62, { steps: 5 });
  await page.mouse.up();
  await expect(dots.nth(1)).toHaveAttribute('aria-current', 'true');
  // Releasing the mouse over a card could count as a click. The unchanged address shows that the
  // drag did not open the shop.
  await expect(page).toHaveURL('/');

  await platform.control.fail({ path: '/market/vendor', method: 'POST', status: 500 });
  await heart(page, 1).click();
  await expect(heart(page, 1)).toHaveAttribute('aria-pressed', 'false');
  // The heart has to be usable again before the next try, or the double click would fall on a
  // button that is still waiting.
  await expect(heart(page, 1)).not.toHaveAttribute('aria-disabled');
  // Two quick clicks must end as one like. If both counted, the second would take the first back
  // and the heart would not be pressed.
  await heart(page, 1).dblclick();
  await expect(heart(page, 1)).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL('/');
  await page.reload();
  await expect(heart(page, 1)).toHaveAttribute('aria-pressed', 'true');

  await page.getByRole('link', { name: 'My Local News' }).click();
  await expect(page).toHaveURL('/news');
  await page.goBack();
  await expect(widget(page, 'news').getByRole('button', { name: /^Slide/ })).toHaveCount(3);
});

test('the university asks for the link to its accounts', async ({ page, signIn }) => {
  await signIn('/', { town: 'QORA' });
  const banner = page.locator('app-info-banner');
  await expect(banner).toContainText('account not linked');
  await banner.getByRole('button', { name: 'Link' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await banner.getByRole('button', { name: 'Close' }).click();
  await expect(banner.getByRole('button')).toHaveCount(0);
});
