/*
 * Checks that what a citizen has begun ends under her name and in the town where she began it,
 * even if she signs out, changes towns or uses a second device meanwhile. An `Unfinished` joins
 * such an action to the request to hold back and the check of its outcome. Where a request is
 * held, `hold` comes first, then the action, the wait until it is under way, the change of session
 * or town, and last the release.
 */
import type { Page, Request, Route } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { checkout, give, payNow } from './support/market';
import { choose, fill, form, next, photo, submit, wizard } from './support/requests';
import { changeTown, citySelector, leavePage, mainMenu } from './support/shell';
import { expect, logIn, openOtherDevice, type Platform, test } from './support/test';

/** Something that takes longer than its citizen stays. */
interface Unfinished {
  name: string;
  /** The request that is still on its way when the citizen signs out. */
  slow(request: Request): boolean;
  /** Does all up to the press that sends it, from whatever page the citizen is on. */
  begin(page: Page): Promise<void>;
  /** What the next citizen can do at once. */
  meanwhile?(page: Page): Promise<void>;
  /** How it ends, with somebody else signed in. */
  expectDone(platform: Platform): Promise<void>;
}

/**
 * The request held back is a read, not the save: the move sets off a GET of the profile. The new
 * order must still reach Camille, though Marc has signed in by then.
 */
const orderOfTowns: Unfinished = {
  name: 'an order of towns',
  slow: (request) => request.method() === 'GET' && request.url().endsWith('/profile'),
  begin: async (page) => {
    await citySelector(page).click();
    await page.getByRole('button', { name: 'Move Lorimont down' }).press('Enter');
    await page.keyboard.press('Escape');
  },
  expectDone: async ({ control }) => {
    const townsOf = async (name: string) =>
      (await control.profileOf(name))?.preferences.organisations.map(({ tag }) => tag);
    // Lorimont has gone down one place, so Kestrin leads. The order is saved some time after the
    // release, hence the poll.
    await expect.poll(async () => (await townsOf('Camille'))?.slice(0, 2)).toEqual(['KESTRIN', 'LORIMONT']);
    expect(await townsOf('Camille')).toHaveLength(7);
    // Marc is signed in when the save goes through; Lorimont still in front shows that his list
    // did not take the move.
    expect((await townsOf('Marc'))?.[0]).toBe('LORIMONT');
  },
};

const fileInWizard = async (page: Page) => {
  await page.getByRole('menuitem', { name: 'Requests' }).click();
  await page.getByRole('button', { name: 'Create a new request' }).click();
  await choose(page, 'Roads and sidewalks');
  await choose(page, 'Pothole');
  await wizard(page).getByText('No address').click();
  await next(page).click();
  await wizard(page).getByLabel('Describe the situation').fill('Dark and deep.');
  await wizard(page)
    .locator('input[type=file]')
    .setInputFiles([photo('slow.png')]);
  await next(page).click();
  await wizard(page).getByRole('button', { name: 'Create' }).click();
};

const isUpload = (request: Request) =>
  request.method() === 'POST' && request.url().endsWith('/requests/fileupload/temp');

const requestWithPicture: Unfinished = {
  name: 'a request with a picture',
  slow: isUpload,
  begin: async (page) => {
    await fileInWizard(page);
    await leavePage(page);
  },
  expectDone: async ({ control }) => {
    const camille = (await control.profileOf())?._id;
    // `user` and `town` must be those of the moment of submitting, whoever is signed in and
    // whichever town is open when the upload goes through. `files` must have exactly one entry, as
    // `toMatchObject` compares the length of arrays too.
    await expect
      .poll(async () => (await control.peek()).citizenRequests[0])
      .toMatchObject({
        description: 'Dark and deep.',
        user: camille,
        town: 'LORIMONT',
        files: [expect.stringMatching(/slow\.png$/)],
      });
  },
};

/**
 * Ends with the press that sends the purchase and does not await its outcome, so it serves for a
 * payment that is held back as well as for one that goes through.
 */
const donate = async (page: Page, amount: string) => {
  await page.getByRole('menuitem', { name: 'Donations' }).click();
  await page.getByRole('button', { name: 'Make a donation' }).click();
  await give(page, 'Books for all', amount);
  await page.getByRole('button', { name: `Subtotal: ${amount}$` }).click();
  await payNow(page);
  await fillCard(page, cardNumbers.visa);
  await checkout(page, 'Donation Total').getByRole('button', { name: 'Pay now' }).click();
};

/** Comes last: its dialog stays open until the answer. */
const payment: Unfinished = {
  name: 'a payment',
  slow: (request) => request.url().endsWith('/market/cart/purchase'),
  begin: (page) => donate(page, '20'),
  // Marc pays while Camille's purchase is still held back. His own passes, since `hold` keeps no
  // more than one.
  meanwhile: async (page) => {
    await donate(page, '5');
    await expect(page).toHaveURL('/donations');
  },
  expectDone: async ({ control }) => {
    const [camille, marc] = [await control.profileOf(), await control.profileOf('Marc')];
    // His 5 was charged before her 20 was released, so it comes first. There must be exactly two
    // entries: a purchase sent twice, or booked on whoever is signed in, fails here.
    await expect.poll(control.charges).toMatchObject([
      { person: marc?._id, totalAmount: 5 },
      { person: camille?._id, totalAmount: 20 },
    ]);
  },
};

/** Holds the first such request back until it is released. */
const hold = async (page: Page, { gateway }: Platform, slow: (request: Request) => boolean) => {
  const held: Route[] = [];
  // A route that is stored and not answered keeps the page waiting. Other requests fall back to
  // handlers registered earlier, so holds can be stacked: the newest is asked first, and one that
  // has its request lets later ones through.
  await page.route(
    (url) => url.origin === gateway,
    (route) => (held.length || !slow(route.request()) ? route.fallback() : void held.push(route)),
  );
  // Await `isUnderWay` before calling `release`: as long as no route is stored, `held[0]` is
  // undefined and releasing throws.
  return {
    isUnderWay: () => expect.poll(() => held.length).toBe(1),
    release: () => held[0].continue(),
  };
};

test('what is under way when a citizen signs out is done in her name, not in that of the next one', async ({
  page,
  platform,
  signIn,
}) => {
  const underWay = [requestWithPicture, orderOfTowns, payment];
  await signIn();
  await expect(mainMenu(page)).toContainText('Local news');
  // The start-up must be over before anything is held: a late GET of the profile would otherwise
  // be taken for the one that the move of a town sets off.
  await page.waitForLoadState('networkidle');

  const held: Awaited<ReturnType<typeof hold>>[] = [];
  for (const { name, slow, begin } of underWay) {
    await test.step(name, async () => {
      const request = await hold(page, platform, slow);
      held.push(request);
      await begin(page);
      await request.isUnderWay();
    });
  }

  // From another tab: a dialog that is still open would be in the way.
  const other = await page.context().newPage();
  await other.goto('/logout');
  await expect(other).toHaveURL(/login/);
  await other.close();
  await logIn(page, 'marc.tremblay@example.com');
  await expect(mainMenu(page)).toContainText('Local news');
  // Runs before any release; afterwards Marc's payment could no longer overtake Camille's.
  for (const { meanwhile } of underWay) await meanwhile?.(page);
  for (const request of held) await request.release();
  for (const { expectDone } of underWay) await expectDone(platform);
});

test('a request stays in the town where it was submitted, however slow its picture', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  const inLorimont = await hold(page, platform, isUpload);
  await fileInWizard(page);
  await inLorimont.isUnderWay();
  await leavePage(page);
  await changeTown(page, 'Kestrin');
  // The release must wait for this: if the upload went through while Lorimont was still open, the
  // town would be right by chance.
  await expect(citySelector(page)).toContainText('Kestrin');
  await inLorimont.release();
  await expect(page.getByText('Your request has been sent')).toBeVisible();
  await requestWithPicture.expectDone(platform);

  // The same the other way round. The first hold is still registered but already has its request,
  // so the new one takes this upload.
  const inKestrin = await hold(page, platform, isUpload);
  await page.getByRole('menuitem', { name: 'Requests' }).click();
  await page.getByRole('button', { name: 'Add a request' }).click();
  await fill(page, 'Dark.');
  await form(page)
    .locator('input[type=file]')
    .setInputFiles([photo('lamp.png')]);
  await submit(page).click();
  await inKestrin.isUnderWay();
  await leavePage(page);
  await changeTown(page, 'Lorimont');
  await expect(citySelector(page)).toContainText('Lorimont');
  await inKestrin.release();
  await expect(page.getByText('Success!')).toBeVisible();
  // No poll is needed, as the message of success has already appeared by now.
  expect((await platform.control.peek()).requests[0]).toMatchObject({
    description: 'Dark.',
    town: 'KESTRIN',
    linkedPieces: [expect.stringMatching(/lamp\.png$/)],
  });
});

test('a change of towns in another tab waits for what was submitted here', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn();
  const upload = await hold(page, platform, isUpload);
  await fileInWizard(page);
  await upload.isUnderWay();
  const other = await page.context().newPage();
  await other.goto('/');
  await changeTown(other, 'Kestrin');
  await expect(citySelector(other)).toContainText('Kestrin');

  // Longer than the page takes to follow otherwise.
  await page.waitForTimeout(500);
  // Waiting first gives this check its worth: straight after the change the wizard would be
  // visible in any case.
  await expect(wizard(page)).toBeVisible();
  await upload.release();
  await requestWithPicture.expectDone(platform);
  await expect(citySelector(page)).toContainText('Kestrin');
});

test('what became of an action is told to the citizen who began it, and to nobody else', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/family-dialogs');
  await page.getByRole('button', { name: 'New or existing user' }).click();
  await page.getByRole('button', { name: 'Link an existing user' }).click();
  const dialog = page.getByRole('dialog', { name: 'Link an existing user' });
  await dialog.getByLabel('Citizen card number').fill('LOR-310077');
  await dialog.getByLabel('Date of birth').fill('2001/06/14');
  await dialog.getByRole('combobox', { name: 'Link' }).click();
  await page.getByRole('option', { name: 'Other' }).click();
  await dialog
    .locator('input[type=file]')
    .setInputFiles([{ name: 'proof.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }]);
  await expect(dialog.getByText('proof.pdf')).toBeVisible();
  const isLink = (request: Request) => request.method() === 'POST' && request.url().includes('/family');
  const link = await hold(page, platform, isLink);
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await link.isUnderWay();

  const other = await page.context().newPage();
  await other.goto('/logout');
  await expect(other).toHaveURL(/login/);
  await other.close();
  await logIn(page, 'marc.tremblay@example.com');
  await expect(mainMenu(page)).toContainText('Local news');
  // Listening starts before the release; an answer that came in between would be missed.
  const answer = page.waitForResponse((response) => isLink(response.request()));
  await link.release();
  // The link has to succeed, otherwise the absence of a success message would mean nothing.
  expect((await answer).ok()).toBe(true);
  // `toHaveCount(0)` passes at once while nothing is shown, so a message gets 300 ms to appear
  // first.
  await page.waitForTimeout(300);
  await expect(page.locator('.toast-success, .toast-error')).toHaveCount(0);
});

test('event categories chosen on two devices add up', async ({ browser, page, signIn }) => {
  await signIn('/events');
  // Both devices open the page before either one chooses, so the second starts without knowing of
  // Culture.
  const other = await openOtherDevice(browser, page);
  await other.goto('/events');
  for (const [device, category] of [
    [page, 'Culture'],
    [other, 'Sports'],
  ] as const) {
    await device.getByRole('button', { name: 'Filter by event type' }).press('Enter');
    await device.getByRole('checkbox', { name: category }).press('Space');
    await expect(device.getByRole('checkbox', { name: category })).toBeChecked();
    await device.keyboard.press('Escape');
    await expect(device.getByRole('button', { name: `Remove ${category}` })).toBeVisible();
    // Lets the save of one device finish before the other begins: the choices follow each other,
    // they do not race.
    await device.waitForLoadState('networkidle');
  }
  // The later choice brings the earlier one along.
  await expect(other.getByRole('button', { name: 'Remove Culture' })).toBeVisible();
  await other.context().close();
  await page.reload();
  for (const category of ['Culture', 'Sports'])
    await expect(page.getByRole('button', { name: `Remove ${category}` })).toBeVisible();
});

test('an order of towns leaves alone what another device has added and removed', async ({
  browser,
  page,
  platform,
  signIn,
}) => {
  await signIn();
  await citySelector(page).click();
  // The list must be loaded here before the other device changes it, so that the move below starts
  // from outdated towns.
  await expect(page.getByRole('button', { name: 'Move Kestrin down' })).toBeVisible();

  const other = await openOtherDevice(browser, page);
  await other.goto('/');
  await citySelector(other).click();
  const panel = other.getByRole('dialog', { name: 'My cities' });
  await panel.getByRole('button', { name: 'Edit' }).click();
  await panel.getByRole('checkbox', { name: 'Kestrin' }).check({ force: true });
  await panel.getByRole('button', { name: 'Delete' }).click();
  await other.getByRole('button', { name: 'Confirm' }).click();
  await expect(panel.getByRole('checkbox', { name: 'Kestrin' })).toHaveCount(0);
  await expect(panel.getByRole('button', { name: 'Edit' })).toBeVisible();
  await other.getByRole('combobox', { name: 'Search for a city' }).fill('Harrow');
  await other.getByRole('option', { name: /Harrow/ }).click();
  await expect(citySelector(other)).toContainText('Harrow');
  await other.context().close();

  // This page has loaded a list with Kestrin and without Harrow. The move must not write that old
  // list back.
  await page.getByRole('button', { name: 'Move Lorimont down' }).press('Enter');
  await expect(page.getByRole('button', { name: 'Move Kestrin down' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: /Move .*Harrow down/ })).toBeVisible();
  const towns = (await platform.control.profileOf())?.preferences.organisations.map(({ tag }) => tag);
  expect(towns).toContain('PORTHARROW');
  expect(towns).not.toContain('KESTRIN');
  // Seven towns, less Kestrin, plus the added one: 7 - 1 + 1 = 7.
  expect(towns).toHaveLength(7);
});
