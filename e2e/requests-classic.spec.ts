import type { Page } from '@playwright/test';
import { expectToastBeside } from './support/in-sight';
import { fill, form, photo, submit } from './support/requests';
import { expect, expectAccessible, type Platform, test } from './support/test';

const cards = (page: Page) => page.getByRole('button', { name: /^Requests # / });
const details = (page: Page) => page.getByRole('dialog', { name: /^Request # / });

const sentRequests = async ({ control }: Platform) =>
  (await control.log('/requests')).filter(({ method, path }) => method === 'POST' && path === '/requests');

test('a request with an address and two pictures is filed once, found again, and the map leads back', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/', { town: 'KESTRIN' });
  await page.getByRole('menuitem', { name: 'Requests' }).click();
  await expect(cards(page)).toHaveCount(10);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(cards(page)).toHaveCount(4);
  await page.getByRole('button', { name: 'First page' }).click();

  await page.getByRole('button', { name: 'Add a request' }).click();
  await expect(form(page)).toContainText('1 rue de l’Hôtel-de-Ville, Kestrin');
  // Words that find nothing leave no shut list behind.
  await form(page).getByLabel('Category').fill('zzz');
  await form(page).getByLabel('Description').click();
  await form(page).getByLabel('Category').click();
  await expect(page.getByRole('option')).toHaveCount(4);
  await fill(page, 'It has been dark since Monday.');
  await expect(submit(page)).toBeEnabled();
  // Another category asks for another subject.
  await form(page).getByLabel('Category').fill('tree');
  await page.getByRole('option', { name: 'Trees' }).click();
  await expect(submit(page)).toBeDisabled();
  await fill(page, 'It has been dark since Monday.');

  await form(page).getByRole('button', { name: 'Update your address' }).click();
  const search = page.getByRole('dialog', { name: 'Search for your address' });
  await search.getByLabel('Street').fill('12 avenue du Lac');
  await search.getByLabel('Postal code').fill('J1H 2A4');
  await search.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('button', { name: 'Add your address' }).click();
  await expect(form(page)).toContainText('12 avenue du Lac, Kestrin');
  await expectAccessible(page);

  await platform.control.fail({ path: '/requests', method: 'POST', status: 500 });
  await submit(page).click();
  await expect(page.getByText('An error occurred while creating the request')).toBeVisible();
  await expectToastBeside(page, [submit(page), form(page).getByRole('button', { name: 'Close' })]);

  // Waits for the pictures, and cannot be closed meanwhile.
  await platform.control.delay({ path: '/requests/fileupload/temp', ms: 1500, times: 2 });
  await form(page)
    .locator('input[type=file]')
    .setInputFiles([photo('lamp.png'), photo('street.JPG', 'image/jpeg')]);
  await submit(page).click();
  await page.keyboard.press('Escape');
  await expect(form(page)).toBeHidden();
  await expect(cards(page).first()).toContainText('Lamp out');
  const sent = await sentRequests(platform);
  expect(sent).toHaveLength(2);
  expect(sent[1]?.body).toEqual({
    category: expect.any(String),
    subject: expect.any(String),
    description: 'It has been dark since Monday.',
    address: expect.objectContaining({ number: '12', street: 'avenue du Lac', city: 'Kestrin' }),
    linkedPieces: expect.arrayContaining([
      expect.stringMatching(/lamp\.png$/),
      expect.stringMatching(/street\.JPG$/),
    ]),
  });

  await cards(page).first().click();
  await expect(details(page)).toContainText('12 avenue du Lac, Kestrin');
  const marker = details(page).locator('.leaflet-marker-icon');
  await expect(marker).toBeVisible();
  // Whatever room the dialog gives the map in the end, the place stays in its middle.
  const map = details(page).locator('app-map');
  await map.evaluate((element) => (element.style.width = '200px'));
  await expect
    .poll(async () => {
      const [pin, frame] = [await marker.boundingBox(), await map.boundingBox()];
      return pin && frame && Math.abs(pin.x + pin.width / 2 - frame.x - frame.width / 2);
    })
    .toBeLessThan(2);
  await expectAccessible(page);
  await details(page).getByRole('button', { name: 'Picture of the request 2' }).click();
  await expectAccessible(page);
  await page.getByRole('dialog').last().getByRole('button', { name: 'Close' }).click();
  await details(page).getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'See on map the public requests near me' }).click();
  const pothole = page.getByRole('region', { name: 'Map' }).getByRole('button', { name: 'Pothole' }).first();
  await expect(pothole).toBeVisible();
  await expectAccessible(page);
  for (const _ of ['once', 'again']) {
    await pothole.press('Enter');
    await expect(details(page)).toContainText('Pothole');
    await page.keyboard.press('Escape');
    await expect(details(page)).toBeHidden();
  }
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(cards(page)).toHaveCount(10);
});

test('the marker, the residence and what is sent agree on the place', async ({ page, platform, signIn }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('/requests', { email: 'jeanne.caron@example.com', town: 'KESTRIN' });
  await expect(page.getByText('You have not made any requests yet.')).toBeVisible();
  await page.getByRole('button', { name: 'Add a request' }).click();
  await fill(page, 'Dark.');
  const marker = form(page).locator('.leaflet-marker-icon');
  const drag = async () => {
    await marker.scrollIntoViewIfNeeded();
    const box = await marker.boundingBox();
    if (!box) throw new Error('The map has no marker');
    await page.mouse.move(box.x + 12, box.y + 20);
    await page.mouse.down();
    await page.mouse.move(box.x + 60, box.y + 45, { steps: 5 });
    await page.mouse.up();
    return box;
  };

  const home = form(page).getByText('My residence');
  await home.click();
  await expect(form(page)).toContainText('12 rue King Nord, Kestrin');
  await expect(form(page).getByRole('button', { name: 'Update your address' })).toBeDisabled();

  await platform.control.fail({ path: '/address/geopos', status: 500 });
  const before = await drag();
  await expect(page.getByText('The marker is back where it was.')).toBeVisible();
  expect(await marker.boundingBox()).toEqual(before);
  await expect(form(page)).toContainText('12 rue King Nord, Kestrin');

  await platform.control.delay({ path: '/address/geopos', ms: 800 });
  await drag();
  await expect(submit(page)).toBeDisabled();
  await expect(form(page)).not.toContainText('12 rue King Nord');
  await expect(form(page).getByRole('checkbox', { name: 'My residence' })).not.toBeChecked();
  await submit(page).click();
  await expect(cards(page)).toHaveCount(1);
  const [sent] = await sentRequests(platform);
  expect(sent?.body).toMatchObject({ address: { city: 'Kestrin', fromGeoposition: true } });
});

test('a picture that is too much or does not arrive is never left out unseen', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/', { town: 'KESTRIN' });
  await page.getByRole('menuitem', { name: 'Requests' }).click();
  await page.getByRole('button', { name: 'Add a request' }).click();
  await fill(page, 'Dark.');
  const chooser = form(page).locator('input[type=file]');
  await chooser.setInputFiles(Array.from({ length: 4 }, (_, index) => photo(`${index}.png`)));
  await expect(form(page).getByText('You can only upload up to 3 documents.')).toHaveClass(/error/);
  expect(await platform.control.log('/requests/fileupload/temp')).toEqual([]);

  await platform.control.delay({ path: '/requests/fileupload/temp', ms: 800 });
  await platform.control.fail({ path: '/requests/fileupload/temp', status: 500 });
  await chooser.setInputFiles([photo('lamp.png')]);
  await submit(page).click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  await expect(submit(page)).toBeEnabled();
  expect(await sentRequests(platform)).toEqual([]);

  // What was submitted is filed, also when the citizen leaves before the pictures have arrived.
  await platform.control.delay({ path: '/requests/fileupload/temp', ms: 1000 });
  await chooser.setInputFiles([photo('lamp.png')]);
  await submit(page).click();
  await page.goBack();
  await expect(page.getByText('Success!')).toBeVisible();
  const [sent] = await sentRequests(platform);
  expect(sent?.body).toMatchObject({ linkedPieces: [expect.stringMatching(/lamp\.png$/)] });
});

test('an incomplete profile leads to the profile and back', async ({ page, signIn }) => {
  await signIn('/requests', { email: 'noah.nouveau@example.com', town: 'KESTRIN' });
  await page.getByRole('button', { name: 'Add a request' }).click();
  const dialog = page.getByRole('dialog', { name: 'Incomplete profile!' });
  await expect(dialog.getByRole('listitem')).toHaveText([
    '** Missing birthdate',
    '** Missing sex',
    '** Missing address',
  ]);
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'My Profile' }).click();
  await expect(page).toHaveURL(/\/profile$/);
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Add a request' })).toBeVisible();
});

test('each page of a town’s portal learns who the citizen is, in the citizen’s language', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/requests', { town: 'OSTRAVEL' });
  const portal = page.frameLocator('iframe');
  const received = portal.locator('#received');
  await expect(received).toContainText('"Email": "camille.gagnon@example.com"');
  await expect(received).toContainText('"FullAdress": "avenue des Érables"');
  await expect(received).toContainText(`"OriginFullURL": "${platform.web}/requests"`);
  await portal.getByRole('link', { name: 'Next page' }).click();
  await expect(portal.getByText('page 2')).toBeVisible();
  await expect(received).toContainText('"NoCivic": "42"');

  await page
    .getByRole('button', { name: /français|FR/i })
    .first()
    .click();
  await expect(portal.getByRole('link', { name: 'Page suivante' })).toBeVisible();
  await expect(received).toContainText('"City": "Lorimont"');
});
