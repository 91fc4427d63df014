import type { Locator, Page } from '@playwright/test';
import { phoneCalls, phoneSays, runAsPhoneApp } from './support/phone';
import { choose, next, photo, wizard } from './support/requests';
import { expect, expectAccessible, type Platform, test } from './support/test';

// As a device sends it that does not know the type.
const plan = { name: 'plan.pdf', mimeType: '', buffer: Buffer.from('%PDF-1.4') };

const cards = (page: Page) => page.locator('app-request-card').getByRole('button');
const pins = (page: Page) =>
  page.getByRole('region', { name: 'Map' }).getByRole('button', { name: / R \d+$/ });

const sentRequests = async ({ control }: Platform) =>
  (await control.log('/request-v2/request'))
    .filter(({ method }) => method === 'POST')
    .map(({ body }) => body);

const uploads = async ({ control }: Platform) => (await control.log('/requests/fileupload/temp')).length;

const openRequests = (page: Page) => page.getByRole('menuitem', { name: 'Requests' }).click();

test('a request outlives a failed creation: filed once, with each file sent once', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await openRequests(page);
  await expect(cards(page).first()).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Create a new request' }).click();
  await expect(wizard(page).getByRole('option')).toHaveCount(6);
  await choose(page, 'Roads and sidewalks');
  await choose(page, 'Pothole');
  await wizard(page).getByText('My home address').click();
  await expectAccessible(page);
  await next(page).click();
  await wizard(page).getByLabel('Describe the situation').fill('Deep and wide.\nIt grows.');
  await wizard(page)
    .locator('input[type=file]')
    .setInputFiles([photo('pothole.png'), plan]);
  await expect(page.getByText('Added files: pothole.png, plan.pdf')).toBeAttached();
  await expectAccessible(page);

  // Going back loses neither words nor files.
  await wizard(page).getByRole('button', { name: 'Go back' }).click();
  await expect(wizard(page).getByRole('radio', { name: 'My home address' })).toBeChecked();
  await expect(wizard(page).locator('.custom-current-location-icon')).toBeInViewport();
  await next(page).click();
  await expect(wizard(page).getByLabel('Describe the situation')).toHaveValue('Deep and wide.\nIt grows.');
  await next(page).click();
  await expect(wizard(page).getByText('plan.pdf')).toBeVisible();
  await expect(wizard(page).getByRole('button', { name: 'Create' })).toBeEnabled();
  expect(await uploads(platform)).toBe(0);
  await wizard(page).getByText('Public request').click();
  await expectAccessible(page);

  await platform.control.fail({ path: '/request-v2/request', method: 'POST', status: 500 });
  await platform.control.delay({ path: '/requests/fileupload/temp', ms: 600 });
  const create = wizard(page).getByRole('button', { name: 'Create' });
  await create.click();
  // On its way, it can neither be sent again nor be left.
  await expect(create).toBeDisabled();
  await page.keyboard.press('Escape');
  await expect(wizard(page).getByRole('button', { name: 'Close' })).toBeDisabled();
  await expect(page.getByText('Server error. Please try again later.')).toBeVisible();
  await expect(create).toBeFocused();
  await create.click();
  await expect(wizard(page).getByRole('heading', { name: 'Your request has been sent' })).toBeVisible();
  await expect(wizard(page)).toContainText('in the next 72 hours');
  await expect(wizard(page).getByRole('link', { name: '(418) 555-0100' })).toBeVisible();
  expect(await uploads(platform)).toBe(2);
  const sent = await sentRequests(platform);
  expect(sent).toHaveLength(2);
  expect(sent[1]).toEqual({
    description: 'Deep and wide.\nIt grows.',
    category: expect.any(String),
    subCategory: expect.any(String),
    location: {
      type: 'home',
      geometry: { type: 'Point', coordinates: [-71.2391, 46.8079] },
      address: expect.objectContaining({
        formattedAddress: '3- 42 avenue des Érables Lorimont Québec G1R 2K8',
        city: 'Lorimont',
        country: 'Canada',
      }),
    },
    files: [expect.stringMatching(/pothole\.png$/), expect.stringMatching(/plan\.pdf$/)],
    isPrivate: false,
  });

  // Left by its cross, the wizard still brings the new request.
  const listed = page.waitForResponse(
    (answer) => answer.request().method() === 'GET' && answer.url().includes('/request-v2/'),
  );
  await wizard(page).getByRole('button', { name: 'Close' }).first().click();
  await listed;
  await expect(cards(page).first()).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Create a new request' })).toBeFocused();
  await page.getByRole('button', { name: 'My requests' }).click();
  await cards(page).first().click();
  const details = page.getByRole('dialog', { name: 'Request Details' });
  await expect(details).toContainText('It grows.');
  await expect(details).toContainText('3- 42 avenue des Érables Lorimont');
  await expect(details.getByRole('img', { name: 'Request Image' })).toBeVisible();
  await expectAccessible(page);
  await details.getByRole('button', { name: /plan\.pdf$/ }).click();
  await expect
    .poll(async () => (await platform.control.log('/uploads/')).map(({ path }) => path))
    .toContainEqual(expect.stringMatching(/plan\.pdf$/));
});

test('a phone files without a place, names a file that fails, and finds all again', async ({
  page,
  platform,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('/requests-v2');
  await expect(pins(page).first()).toBeVisible();
  await expect(page.getByRole('banner')).toBeHidden();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Create a new request' }).click();
  await choose(page, 'Water and sewers');
  await wizard(page).getByText('No address').click();
  await next(page).click();
  await wizard(page).getByLabel('Describe the situation').fill('The hydrant leaks.');
  await wizard(page).locator('input[type=file]').setInputFiles([plan]);
  await next(page).click();
  await platform.control.fail({ path: '/requests/fileupload/temp', status: 500 });
  await wizard(page).getByRole('button', { name: 'Create' }).click();
  await expect(page.getByText(/left out of the request: plan\.pdf/)).toBeVisible();
  await expect(wizard(page)).toContainText('Your request has been sent');
  expect(await sentRequests(platform)).toEqual([
    {
      description: 'The hydrant leaks.',
      category: expect.any(String),
      location: null,
      files: [],
      isPrivate: true,
    },
  ]);
  await wizard(page).getByRole('button', { name: 'Close' }).last().click();

  // The first cross-town pin that the sheet leaves free.
  await pins(page).nth(3).click();
  await page.getByRole('button', { name: 'Show the details' }).click();
  const details = page.getByRole('dialog', { name: 'Request Details' });
  await expect(details).toContainText('Description of request');
  await details.getByRole('button', { name: 'Back' }).click();

  await page.getByRole('button', { name: 'My requests' }).click();
  await cards(page).first().click();
  await expect(details).toContainText('The hydrant leaks.');
  await expect(details).toContainText('Location not specified.');
  await details.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('region', { name: 'Requests' }).getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('banner')).toBeVisible();
});

test('the keyboard alone files a request at an address that is searched', async ({
  page,
  platform,
  signIn,
}) => {
  const reach = async (target: Locator) => {
    for (let step = 0; step < 40; step++) {
      if (await target.evaluate((element) => element === document.activeElement)) return;
      await page.keyboard.press('Tab');
    }
    throw new Error('The keyboard does not reach it');
  };
  const press = async (target: Locator) => {
    await reach(target);
    await page.keyboard.press('Enter');
  };
  await signIn('/requests-v2');
  await press(page.getByRole('button', { name: 'Create a new request' }));
  await press(wizard(page).getByRole('option', { name: 'Graffiti' }));
  await press(next(page));

  const search = wizard(page).getByRole('combobox');
  await reach(search);
  await page.keyboard.type('45 rue Racine Est');
  await expect(page.getByRole('option', { name: /Tessaloup/ })).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/Tessaloup is outside the boundaries of Lorimont/)).toBeVisible();
  await expect(search).toHaveValue('');
  await platform.control.fail({ path: '/address/search', status: 500 });
  await page.keyboard.type('12 place du');
  await expect(page.getByText('The address search is not available.')).toBeVisible();
  await page.keyboard.type(' Marché');
  await expect(page.getByRole('option', { name: /12 place du Marché/ })).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');

  await reach(wizard(page).getByLabel('Describe the situation'));
  await page.keyboard.type('Tags on the fountain.');
  await press(next(page));
  await press(wizard(page).getByRole('button', { name: 'Create' }));
  await expect(wizard(page)).toContainText('request number coming to you shortly');
  expect(await sentRequests(platform)).toEqual([
    expect.objectContaining({
      location: expect.objectContaining({
        type: 'address',
        address: expect.objectContaining({
          number: '12',
          streetName: 'place du Marché',
          postCode: 'G1R 3V1',
        }),
      }),
    }),
  ]);
});

test('public requests are narrowed down in the list and on the map', async ({ page, platform, signIn }) => {
  await signIn();
  await platform.control.fail({ path: '/request-v2/request', status: 500 });
  await openRequests(page);
  await expect(page.getByRole('alert')).toContainText('Failed to load requests.');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(cards(page).first()).toBeVisible();

  await page.getByRole('button', { name: 'Map', exact: true }).click();
  await expect(pins(page)).not.toHaveCount(0);
  const all = await pins(page).count();
  await page.getByRole('button', { name: /^Category/ }).click();
  await page.getByText('Street lighting', { exact: true }).last().click();
  await page.keyboard.press('Escape');
  await expect(pins(page)).toHaveCount(all);
  await page.getByRole('button', { name: /^Category/ }).click();
  await page.getByRole('dialog').getByText('Street lighting').click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('button', { name: 'Category (1)' })).toBeVisible();
  await expect(pins(page).filter({ hasNotText: 'Street lighting' })).toHaveCount(0);
  await expect(cards(page).filter({ hasNotText: 'Street lighting' })).toHaveCount(0);

  // The map brings a pin into view that the keyboard reaches.
  await pins(page).first().press('Enter');
  await expect(page.getByRole('dialog', { name: 'Request Details' })).toContainText('Street lighting');
});

test('a thousand requests are drawn as far as they are looked at', async ({ page, signIn }) => {
  await signIn('/requests-v2', { town: 'TESSALOUP' });
  await expect(cards(page)).toHaveCount(30);
  await cards(page).last().scrollIntoViewIfNeeded();
  await expect(cards(page)).not.toHaveCount(30);
  await page.getByRole('button', { name: 'Map', exact: true }).click();
  await expect(pins(page)).not.toHaveCount(0);
  expect(await pins(page).count()).toBeLessThan(400);
});

test('the phone’s own way back leads one step back, and a large photo keeps to its place', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await runAsPhoneApp(page);
  await signIn('/requests-v2');
  await page.getByRole('button', { name: 'Create a new request' }).click();
  await choose(page, 'Water and sewers');
  await wizard(page).getByText('No address').click();
  await next(page).click();
  await wizard(page).getByLabel('Describe the situation').fill('The hydrant leaks.');
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="3000" height="4000"/>';
  await wizard(page)
    .locator('input[type=file]')
    .setInputFiles([{ name: 'large.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(svg) }]);
  await next(page).click();
  const picture = wizard(page).getByRole('img', { name: 'large.svg' });
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(3000);
  expect((await picture.boundingBox())?.height).toBeLessThan(300);

  await phoneSays(page, 'backButton', { canGoBack: false });
  await expect(wizard(page).getByLabel('Describe the situation')).toHaveValue('The hydrant leaks.');
  expect(await phoneCalls(page, 'App.exitApp')).toEqual([]);
});

test('the phone app keeps a document only once it has really come', async ({ page, platform, signIn }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await runAsPhoneApp(page, {
    Filesystem: { requestPermissions: { publicStorage: 'granted' }, writeFile: { uri: 'file:///Plan.svg' } },
    FileOpener: { open: null },
  });
  await signIn('/requests-v2');
  await page.getByRole('button', { name: 'My requests' }).click();
  await cards(page).first().click();
  const document = page.getByRole('button', { name: 'Plan.svg' });
  await platform.control.fail({ path: '/images/prod/scenes/works.svg', status: 500 });
  await document.click();
  await expect(page.getByText('This file could not be downloaded.')).toBeVisible();
  expect(await phoneCalls(page, 'Filesystem.writeFile')).toEqual([]);

  await document.click();
  await expect.poll(() => phoneCalls(page, 'FileOpener.open')).toHaveLength(1);
  expect(await phoneCalls(page, 'Filesystem.writeFile')).toEqual([
    expect.objectContaining({ path: 'works.svg', data: expect.stringMatching(/^data:image\/svg/) }),
  ]);
});
