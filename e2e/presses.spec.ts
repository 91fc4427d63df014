/*
 * Checks that a tap meant for one button does not also press the one that appears under the
 * finger. Each entry of the table leads to a first press, names the button that then does the real
 * harm, and tells how to ask the platform whether it was done. One loop turns the entries into
 * tests: it taps the same spot twice at several pauses and expects nothing done, then presses both
 * buttons deliberately and expects exactly one result. The remaining tests cover repeated taps,
 * scrolling and the mouse.
 */
import type { Locator, Page, ViewportSize } from '@playwright/test';
import { prepareParking } from './support/parking';
import { choose, next, wizard } from './support/requests';
import { expect, type Platform, test } from './support/test';

/**
 * The name must match exactly, so that "Delete" does not find "Delete account" as well.
 */
const button = (page: Page | Locator, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Returns a function because the table is built before there is a page; the button is looked up in
 * the dialog when a test asks for it.
 */
const dialogButton = (name: string) => (page: Page) => button(page.getByRole('dialog'), name);

/**
 * The log is asked by path and then narrowed to one method, so that merely reading the same path
 * does not count as the deed.
 */
const sent = (method: string, path: string) => async (platform: Platform) =>
  (await platform.control.log(path)).filter((entry) => entry.method === method);

/**
 * One dangerous action, described by functions that receive the page or the platform of the
 * running test. The entries hold no state and can be used again in each round.
 */
interface Danger {
  what: string;
  /** Widths and heights at which the next button lies under the finger. */
  sizes: ViewportSize[];
  path: string;
  town?: string;
  /** Leads from there to the first press. */
  open?: (page: Page) => Promise<void>;
  /** Has to be opened each time. */
  menu?: string;
  /**
   * The first press, which by itself only opens the dialog or its next step.
   */
  pressed: (page: Page) => Locator;
  /** What only a press of its own may press. */
  meant: (page: Page) => Locator;
  /** Away from there again. */
  back: string;
  /** What the platform was told to do. */
  done: (platform: Platform) => Promise<unknown[]>;
}

/**
 * Three sizes for three pauses, so each phone is tried with one of them.
 */
const phones = [
  { width: 375, height: 740 },
  { width: 393, height: 760 },
  { width: 412, height: 780 },
];

const dangers: Danger[] = [
  {
    what: 'deletes the account',
    sizes: phones,
    path: '/profile',
    pressed: (page) => button(page, 'Delete account'),
    meant: dialogButton('Delete'),
    back: 'Cancel',
    done: sent('DELETE', '/profile/delete-account'),
  },
  {
    what: 'deletes a payment card',
    sizes: phones,
    path: '/profile/payment-management',
    pressed: (page) => page.getByRole('button', { name: 'Delete card' }).first(),
    meant: dialogButton('Confirm'),
    back: 'Cancel',
    done: sent('DELETE', '/payments/credit-card'),
  },
  {
    what: 'removes a relative',
    sizes: phones,
    path: '/family',
    menu: 'Actions for Hugo Morel',
    pressed: (page) => page.getByRole('menuitem', { name: 'Remove the member' }),
    meant: dialogButton('Confirm'),
    back: 'Cancel',
    done: sent('DELETE', '/profile/family'),
  },
  {
    what: 'pays a cart',
    sizes: [{ width: 375, height: 548 }],
    path: '/subscriptions/category',
    town: 'TESSALOUP',
    open: async (page) => {
      await page.getByRole('link', { name: 'Add Swimming pool' }).click();
      await button(page, 'Individual').click();
      // The check is forced, so Playwright does not wait for the box itself to be free to receive
      // the click.
      await page.getByRole('checkbox', { name: /Camille/ }).check({ force: true });
      await button(page, 'Next').click();
      await page.getByRole('button', { name: 'Go to cart' }).click();
      // Where the dialog will have its button.
      await button(page, 'Pay now').hover();
      // The wheel turns where the mouse is, which is why the button is hovered first. The 45
      // pixels move the page's button to where the dialog's will be.
      await page.mouse.wheel(0, 45);
    },
    // Limited to the main part, because the dialog has a button of the same name.
    pressed: (page) => button(page.getByRole('main'), 'Pay now'),
    meant: dialogButton('Pay now'),
    back: 'Close',
    // Counts charges rather than requests: what matters is whether money was taken.
    done: (platform) => platform.control.charges(),
  },
  {
    what: 'pays a parking',
    sizes: [{ width: 390, height: 664 }],
    path: '/parking',
    town: 'TESSALOUP',
    open: prepareParking,
    pressed: (page) => button(page, 'Pay with Credit card'),
    meant: dialogButton('Pay now'),
    back: 'Close',
    done: (platform) => platform.control.charges(),
  },
  {
    what: 'sends a card request',
    sizes: [
      { width: 820, height: 1180 },
      { width: 1280, height: 800 },
    ],
    path: '/card',
    open: async (page) => {
      await page.getByRole('button', { name: /Léo Gagnon/ }).click();
      await button(page, 'Subscribe').click();
      await button(page, 'Next').click();
      const proof = { name: 'lease.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
      await page.getByRole('dialog').locator('input[type=file]').setInputFiles(proof);
      // The step can be left only once the proof has been accepted, so the first tap would
      // otherwise be lost.
      await expect(button(page, 'Next')).toBeEnabled();
    },
    pressed: dialogButton('Next'),
    meant: dialogButton('Submit'),
    back: 'Back',
    done: sent('POST', '/cards/family'),
  },
  {
    what: 'files a request',
    sizes: [
      { width: 375, height: 740 },
      { width: 1280, height: 800 },
    ],
    path: '/requests-v2',
    open: async (page) => {
      await page.getByRole('button', { name: 'Create a new request' }).click();
      await choose(page, 'Roads and sidewalks');
      await choose(page, 'Pothole');
      await wizard(page).getByText('No address').click();
      await next(page).click();
      await wizard(page).getByLabel('Describe the situation').fill('Deep and wide.');
    },
    pressed: next,
    meant: dialogButton('Create'),
    back: 'Go back',
    done: sent('POST', '/request-v2/request'),
  },
];

test.describe('the second tap of a double tap', () => {
  // Playwright refuses taps unless the context has touch.
  test.use({ hasTouch: true, readsFirst: false });

  for (const { what, sizes, path, town, open, menu, pressed, meant, back, done } of dangers) {
    test(`never ${what}`, async ({ page, platform, signIn }) => {
      // Longer than the longest pause below, 800 ms, so that the next tap counts as a press of its
      // own.
      const read = () => page.waitForTimeout(1200);
      // Brings the first button under the finger again in each round, opening its menu if it has
      // one. The wait at the end keeps the first tap from being taken for a repetition.
      const findPressed = async () => {
        if (menu) await button(page, menu).tap();
        await pressed(page).scrollIntoViewIfNeeded();
        await read();
      };
      await page.setViewportSize(sizes[0]);
      await signIn(path, { town });
      await open?.(page);

      for (const [index, pause] of [200, 500, 800].entries()) {
        // Sizes are taken in turn: with two of them, the pauses 200, 500 and 800 get the first,
        // the second and the first again.
        await page.setViewportSize(sizes[index % sizes.length]);
        await findPressed();
        // Measured before the first tap, so that the second lands on the same spot whatever lies
        // there by then. A tap at coordinates does not wait for a button to be ready, as a
        // locator's tap does.
        const { x, y, width, height } = (await pressed(page).boundingBox()) as DOMRect;
        const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
        await tap();
        await page.waitForTimeout(pause);
        await tap();
        // A wrongly sent request needs time to reach the platform before an empty list means
        // anything.
        await page.waitForTimeout(500);
        expect(await done(platform)).toEqual([]);
        // Elsewhere, the second tap may have met "Cancel".
        if (await meant(page).isVisible()) await button(page.getByRole('dialog'), back).tap();
        await expect(meant(page)).toBeHidden();
      }

      // The counterpart: taken slowly, the same two presses must work. Without it, the empty lists
      // above could also come from a button that does nothing.
      await findPressed();
      await pressed(page).tap();
      await expect(meant(page)).toBeVisible();
      await read();
      await meant(page).tap();
      await expect.poll(() => done(platform)).toHaveLength(1);
    });
  }
});

test.describe('a press', () => {
  test.use({ hasTouch: true, readsFirst: false });

  test('never deletes the account, however often it is repeated', async ({ page, platform, signIn }) => {
    await page.setViewportSize(phones[0]);
    await signIn('/profile');
    const deletion = button(page, 'Delete account');
    await deletion.scrollIntoViewIfNeeded();
    await deletion.tap();
    const { x, y, width, height } = (await dialogButton('Delete')(page).boundingBox()) as DOMRect;
    // Ten taps at 250 ms last about 2.5 seconds, more than the 1200 ms after which a single tap is
    // accepted. So time since the dialog opened is not enough; each tap has to put off the next.
    for (let count = 0; count < 10; count++) {
      await page.touchscreen.tap(x + width / 2, y + height / 2);
      await page.waitForTimeout(250);
    }
    expect(await sent('DELETE', '/profile/delete-account')(platform)).toEqual([]);
  });

  test('pays at once what was scrolled into view', async ({ page, signIn }) => {
    await page.setViewportSize({ width: 390, height: 664 });
    await signIn('/parking', { town: 'TESSALOUP' });
    await prepareParking(page);
    const payment = button(page, 'Pay with Credit card');
    await page.getByRole('navigation').filter({ hasText: 'Payment' }).scrollIntoViewIfNeeded();
    // Makes sure that the tap below has to scroll first. That scrolling must not start a new wait,
    // since the button itself has long been there.
    await expect(payment).not.toBeInViewport();
    await page.waitForTimeout(1200);
    await payment.tap();
    await expect(page.getByRole('dialog', { name: 'Pay parking' })).toBeVisible();
  });
});

test('a double click opens a dialog, and does not close it again', async ({ page, signIn }) => {
  await signIn('/profile');
  // The delay is the time that the button is held down in each click.
  await button(page, 'Delete account').dblclick({ delay: 60 });
  await page.waitForTimeout(500);
  await expect(page.getByRole('dialog')).toBeVisible();
  // A single click in the corner, beside the dialog, still closes it.
  await page.mouse.click(5, 5);
  await expect(page.getByRole('dialog')).toBeHidden();
});
