import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { expect, expectAccessible, test } from './support/test';

const photo = readFileSync('gateway/outside/portraits/camille.jpg');
const lease = { name: 'lease.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };

const card = (page: Page) => page.getByRole('article');
const choose = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** Reads the code off a picture of the page, as a scanner would. */
const scan = async (page: Page, picture: Buffer): Promise<string | undefined> => {
  await page.evaluate(readFileSync('node_modules/jsqr/dist/jsQR.js', 'utf8'));
  return page.evaluate(async (base64) => {
    const image = new Image();
    image.src = `data:image/png;base64,${base64}`;
    await image.decode();
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: image.width, height: image.height });
    const context = canvas.getContext('2d') as CanvasRenderingContext2D;
    context.drawImage(image, 0, 0);
    const { data, width, height } = context.getImageData(0, 0, image.width, image.height);
    const { jsQR } = window as unknown as { jsQR: typeof import('jsqr').default };
    return jsQR(data, width, height)?.data;
  }, picture.toString('base64'));
};

test.describe('in sharp pictures', () => {
  test.use({ deviceScaleFactor: 2 });

  test('a citizen shows the card at a desk, turns it and prints it', async ({ page, signIn }) => {
    const scanner = await page.context().newPage();
    // Browsers that guard against fingerprints hand out nothing useful of a drawing.
    await page.addInitScript(() => {
      const { toDataURL } = HTMLCanvasElement.prototype;
      HTMLCanvasElement.prototype.toDataURL = () => toDataURL.call(document.createElement('canvas'));
      CanvasRenderingContext2D.prototype.getImageData = (
        _x: number,
        _y: number,
        width: number,
        height: number,
      ) => new ImageData(new Uint8ClampedArray(4 * width * height).fill(128), width);
    });
    await signIn('/card');
    await expect(card(page)).toContainText('LOR-204518');
    await expect(card(page).getByRole('img', { name: 'QR code' })).toBeVisible();
    expect(await scan(scanner, await card(page).screenshot())).toBe('ZKMLOR-204518');
    await expectAccessible(page);

    const popup = page.waitForEvent('popup');
    await choose(page, 'Print');
    const pdf = await popup;
    await pdf.waitForURL(/^blob:/);
    // Where the viewer shows the first page; it takes a moment to draw it.
    const clip = { x: 560, y: 56, width: 460, height: 240 };
    await expect.poll(async () => scan(scanner, await pdf.screenshot({ clip }))).toBe('ZKMLOR-204518');
    const text = await page.evaluate(async (url) => (await fetch(url)).text(), pdf.url());
    expect(text.match(/\/Type \/Page\b/g)).toHaveLength(2);
    expect(text, 'the photo as it was uploaded').toContain('/DCTDecode');

    await choose(page, 'View subscriptions');
    await expect(card(page)).toContainText(/Leisure centre\s+\|\s+Family/);
    await expectAccessible(page);
  });
});

test('a code that is not drawn loads the page anew, once', async ({ page, signIn }) => {
  await page.clock.install();
  let loads = 0;
  page.on('load', () => loads++);
  const loseCode = () =>
    card(page)
      .getByRole('img', { name: 'QR code' })
      .evaluate((drawing) => drawing.replaceChildren());
  await signIn('/card');
  await loseCode();
  await page.clock.fastForward('00:11');
  await expect.poll(() => loads).toBe(2);

  await loseCode();
  await page.clock.fastForward('00:11');
  await page.waitForLoadState('networkidle');
  expect(loads).toBe(2);
});

test('a card that has run out stays chosen: it has no code to wait for', async ({
  page,
  platform,
  signIn,
}) => {
  await page.route(`${platform.gateway}/cards`, async (route) => {
    if (route.request().method() === 'OPTIONS') return route.continue();
    const response = await route.fetch();
    const { cards } = (await response.json()) as { cards: { cardType: string }[] };
    const changed = cards.map((held) =>
      held.cardType === 'LIBRARY' ? { ...held, status: 'EXPIRED' } : held,
    );
    await route.fulfill({ response, json: { cards: changed } });
  });
  await page.clock.install();
  let loads = 0;
  page.on('load', () => loads++);
  await signIn('/card');
  await expect(card(page)).toContainText('LOR-204518');
  await choose(page, 'Library card');
  await page.clock.fastForward('00:11');
  await page.waitForLoadState('networkidle');
  await expect(card(page).getByRole('heading', { name: 'Library card' })).toBeVisible();
  expect(loads).toBe(1);
});

test('a parent asks for a card for a child, with a proof', async ({ page, platform, signIn }) => {
  await signIn('/card');
  await page.getByRole('button', { name: /Léo Gagnon/ }).click();
  await expect(card(page)).toContainText("This user doesn't have a card.");
  await choose(page, 'Subscribe');
  const dialog = page.getByRole('dialog', { name: 'Subscribe to your card' });
  await expect(dialog).toContainText('Date of birth: March 2, 2014');
  await expectAccessible(page);
  await choose(page, 'Next');

  const next = dialog.getByRole('button', { name: 'Next' });
  const files = dialog.locator('input[type=file]');
  await platform.control.fail({ path: '/cards/fileupload', status: 500, times: 1, body: {} });
  await files.setInputFiles(lease);
  await expect(page.getByText('"lease.pdf" could not be uploaded')).toBeVisible();
  await expect(next).toBeDisabled();

  // The upload goes on while the citizen looks back.
  await platform.control.delay({ path: '/cards/fileupload', ms: 1000, times: 1 });
  await files.setInputFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer: photo });
  await choose(page, 'Back');
  await choose(page, 'Next');
  await expect(dialog.getByRole('img', { name: 'photo.jpg' })).toBeVisible();
  await expectAccessible(page);
  await next.click();

  await expect(dialog).toContainText('42 avenue des Érables');
  await expect(dialog.getByRole('img', { name: 'photo.jpg' })).toBeVisible();
  const request = page.waitForRequest(
    (sent) => sent.method() === 'POST' && /\/cards\/family\//.test(sent.url()),
  );
  await choose(page, 'Submit');
  expect((await request).postDataJSON()).toMatchObject({
    cardType: 'CITIZEN',
    firstName: 'Léo',
    birthDate: '2014-03-02T00:00:00.000Z',
    proofOfIdentity: [expect.stringContaining('photo.jpg')],
  });
  await expect(dialog).toBeHidden();
  await expect(card(page)).toContainText('Awaiting Activation');
  await expect(card(page)).toContainText('Léo Gagnon');

  const own = page.getByRole('main').getByRole('button', { name: /Camille Gagnon/ });
  // The card stays Léo's, whatever becomes of the rest of the family.
  await page.route('**/profile/family', (route) => route.abort());
  await choose(page, 'fr');
  await expect(card(page)).toContainText("En attente d'activation");
  await expect(own).toHaveAttribute('aria-pressed', 'false');
  await page.unroute('**/profile/family');
  await choose(page, 'en');

  await own.click();
  await expect(card(page)).toContainText('LOR-204518');
  await choose(page, 'Add');
  await expect(page.getByRole('dialog', { name: 'Add family member' })).toBeVisible();
});

test('a wide table in a town’s text leaves the buttons below it on the phone', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 667 });
  await page.route('**/configurations/platform', async (route) => {
    const response = await route.fetch();
    const table = `<table><tr>${'<td>High season</td>'.repeat(9)}</tr></table>`;
    const body = (await response.text()).replaceAll('<p>The card gives', `${table}<p>The card gives`);
    await route.fulfill({ response, body });
  });
  await signIn('/card');
  await page.getByRole('button', { name: /Léo Gagnon/ }).click();
  await expect(card(page).getByRole('cell')).toHaveCount(9);
  const subscribe = card(page).getByRole('button', { name: 'Subscribe' });
  await subscribe.scrollIntoViewIfNeeded();
  const { x = 0, width = 0 } = (await subscribe.boundingBox()) ?? {};
  expect(x + width / 2).toBeCloseTo(375 / 2, 0);
});

test('a citizen renews one card and links another', async ({ page, signIn }) => {
  await signIn('/card');
  await choose(page, 'Library card');
  await expect(card(page)).toContainText('Your card will expire in less than 30 days.');
  await choose(page, 'Renew');
  const review = page.getByRole('dialog', { name: 'Renew your card' });
  await expect(review).toContainText('Camille Gagnon');
  await choose(page, 'Next');
  await choose(page, 'Submit');
  await expect(page.getByText('Success!')).toBeVisible();
  await expect(card(page)).not.toContainText('will expire');
  await expect(card(page).getByRole('heading', { name: 'Library card' })).toBeFocused();

  await choose(page, 'Sports card');
  await choose(page, 'Link');
  const dialog = page.getByRole('dialog', { name: 'Link an existing card' });
  const number = dialog.getByLabel('Card number');
  await number.fill('SP12');
  await expect(dialog).toContainText(/Example of expected number : SP\d{6}/);
  await expectAccessible(page);
  await page.route(
    '**/cards/link',
    (route) =>
      route.request().method() === 'OPTIONS'
        ? route.fallback()
        : route.fulfill({
            status: 400,
            headers: { 'Access-Control-Allow-Origin': '*' },
            json: { statusCode: 400, message: 'card.errors.cardAlreadyLinked' },
          }),
    { times: 2 },
  );
  await number.fill('SP100001');
  await page.keyboard.press('Enter');
  const notice = page.getByRole('dialog', { name: 'Card already linked' });
  await expect(notice).toContainText('SP100001');
  await page.unroute('**/cards/link');
  await notice.getByRole('button', { name: 'Close' }).last().click();
  await number.fill('SP100002');
  await page.keyboard.press('Enter');
  await expect(dialog).toBeHidden();
  await expect(card(page)).toContainText('Link in progress');
});

test('cards in every state say what can be done', async ({ page, signIn }) => {
  await signIn('/card', { town: 'TESSALOUP' });
  await expect(card(page)).toContainText('Your card has expired.');
  await expect(card(page).getByRole('button', { name: 'Renew' })).toBeVisible();
  await choose(page, 'Sports card');
  await expect(card(page)).toContainText('The last request was refused.');
  await expect(card(page).getByRole('button', { name: 'Subscribe' })).toBeVisible();

  await signIn('/card', { email: 'marc.tremblay@example.com' });
  await expect(card(page)).toContainText("You don't have a card.");
  await expect(card(page).getByRole('button', { name: 'Subscribe' })).toBeVisible();
});

test('without a connection the card page says so, and comes back with it', async ({
  context,
  page,
  signIn,
}) => {
  await signIn('/card');
  await expect(card(page)).toContainText('LOR-204518');
  await page.getByRole('menuitem', { name: 'Home' }).click();
  await expect(page).toHaveURL(/\/$/);
  await context.setOffline(true);
  await page.getByRole('menuitem', { name: 'My card' }).click();
  await expect(page.getByRole('alert').first()).toContainText('This could not be loaded.');
  await expect(page.getByText("You don't have a card.")).toBeHidden();
  await expectAccessible(page);
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Try again' }).first().click();
  await expect(card(page)).toContainText('LOR-204518');
});

test('the phone app puts the card into the phone’s wallet', async ({ page, platform, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await runAsPhoneApp(page, { Browser: { open: null } }, 'ios');
  await signIn('/card');
  await platform.control.fail({ path: '/cards/wallet', status: 500, times: 1, body: {} });
  const add = card(page).getByRole('button', { name: 'Add to wallet' });
  await add.click();
  await expect(page.getByText('The card could not be added to your wallet.')).toBeVisible();
  await add.click();
  await expect.poll(() => phoneCalls(page, 'Browser.open')).toHaveLength(1);
  expect(await phoneCalls(page, 'Browser.open')).toEqual([
    { url: expect.stringMatching(`^${platform.outside}/store/pass/ios/`) },
  ]);
  await expect(add).toBeHidden();
});
