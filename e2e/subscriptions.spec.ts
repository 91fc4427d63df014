/*
 * Follows subscriptions from the list through the cart to the payment, with the weight on charging
 * once and no more. The usual path is a sign-in on /subscriptions, renewTennis to fill the cart
 * and payWith to send a card; then the page is compared with platform.control.charges(), which
 * tells what was charged whatever the page says. Payments in doubt are staged by losing or
 * delaying POST /payments, together with a historyLag that makes the town show purchases late.
 * That lag is set before the payment, and goes back to 0 when the app is meant to find out the
 * truth.
 */
import type { Page, Route } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { checkout, give, payNow } from './support/market';
import { leavePage } from './support/shell';
import { camille, expect, expectAccessible, logIn, type Platform, test } from './support/test';

/**
 * Names match by substring unless exact is set, so a short one such as "Link" or "Next" could
 * otherwise hit several buttons.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Covers the cards of the list and those of the cart, so one helper serves both pages. Several
 * cards can hold the same title, and callers then take the first.
 */
const card = (page: Page, title: string) =>
  page.locator('app-subscription-card, app-subscription-cart-card').filter({ hasText: title });
/**
 * Two buttons are called "Pay now": the one on the page opens the dialog, the one inside it sends
 * the card. The dialog is returned without waiting for the outcome, which is for the caller to
 * judge. Any earlier dialog must be closed first.
 */
const payWith = async (page: Page, number: string) => {
  await button(page, 'Pay now').click();
  const dialog = page.getByRole('dialog', { name: 'Purchase subscription(s)' });
  await fillCard(page, number);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  return dialog;
};

/** Opens the cart with the renewal of Camille's tennis plan. */
const renewTennis = async (page: Page) => {
  await card(page, 'Tennis').first().getByRole('button', { name: 'Renew' }).click();
  await expect(page).toHaveURL(/cart$/);
};

test('pool passes for Camille and a child, after a look at the family plan', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/subscriptions');
  await expect(card(page, 'Leisure centre | Family')).toContainText('Active');
  await expectAccessible(page);
  await button(page, 'Add subscriptions').click();
  await page.getByRole('link', { name: 'Add Swimming pool' }).click();
  await button(page, 'Individual').click();
  await page.getByRole('checkbox', { name: /Camille/ }).check({ force: true });
  await button(page, 'Next').click();

  const cartBar = page.getByRole('button', { name: 'Go to cart' });
  await expect(cartBar).toContainText('60$');
  const modify = page.getByRole('link', { name: 'Modify Swimming pool' });
  await modify.click();
  await expect(page.getByText('Rose Gagnon')).toBeVisible();
  await expectAccessible(page);
  // Going on without a choice takes the family plan, so the cart rises from 60$ to 120$ instead of
  // adding the two up.
  await button(page, 'Next').click();
  await expect(cartBar).toContainText('120$');

  // One by one again, the family plan goes.
  await modify.click();
  await button(page, 'Individual').click();
  // The way back to single passes starts with nobody ticked, so the earlier choice has to be made
  // again.
  await expect(page.getByRole('checkbox', { name: /Camille/ })).not.toBeChecked();
  await page.getByRole('checkbox', { name: /Camille/ }).check({ force: true });
  await page.getByRole('checkbox', { name: /Léo/ }).check({ force: true });
  await expectAccessible(page);
  await button(page, 'Next').click();
  // The adult pass costs 60$, which leaves 35$ for the child's.
  await expect(cartBar).toContainText('95$');
  await expectAccessible(page);
  await cartBar.click();
  await expect(page.getByRole('heading', { name: 'Pool, child | Individual' })).toBeVisible();

  // The cart has to survive a reload, with the same sums.
  await page.reload();
  const sums = page.locator('dl');
  // The two taxes come on top here: 95.00 + 4.75 + 9.48 = 109.23, and 4.75 + 9.48 gives the 14.23
  // of tax in the charge below.
  for (const amount of ['$95.00', '$4.75', '$9.48', '$109.23']) await expect(sums).toContainText(amount);
  await expectAccessible(page);
  const dialog = await payWith(page, cardNumbers.visa);
  await expect(dialog).toBeHidden();
  await expect(page).toHaveURL(/\/subscriptions$/);
  await expect(card(page, 'Pool, adult')).toContainText('Camille Gagnon');
  await expect(card(page, 'Pool, child')).toContainText('Léo Gagnon');
  expect(await platform.control.charges()).toMatchObject([{ totalAmount: 109.23, totalTaxAmount: 14.23 }]);
});

test('a cart ends with the sign-in, whoever signs in to the tab next', async ({ page, signIn }) => {
  await signIn('/subscriptions');
  await renewTennis(page);
  const address = page.url();
  await expect(card(page, 'Tennis')).toBeVisible();
  // First another account and then the owner of the cart, because it must be gone for both.
  for (const email of ['hugo.morel@example.com', camille]) {
    await page.goto('/logout');
    await logIn(page, email);
    await expect(page).toHaveURL('/');
    // The cart's address is opened afresh and then reloaded, so a cart that came back from the
    // tab's storage on the second load would be noticed too.
    for (const open of [() => page.goto(address), () => page.reload()]) {
      await open();
      // Waits for content, since an empty page would also show no card.
      await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
      await expect(card(page, 'Tennis')).toHaveCount(0);
    }
  }
});

test('a renewal survives a wrong address and a declined card', async ({ page, platform, signIn }) => {
  await signIn('/subscriptions');
  await renewTennis(page);
  // The price holds the taxes.
  await expect(page.locator('dl')).toContainText('$39.14');
  // Of the 45.00 that is paid, 39.14 is the price before tax and 5.86 the taxes.
  await expect(page.locator('dl')).toContainText('$45.00');

  await payWith(page, cardNumbers.addressMismatch);
  const mismatch = page.getByRole('dialog', { name: "Address doesn't match" });
  await expect(mismatch.getByRole('link', { name: 'info@lorimont.example' })).toBeVisible();
  await mismatch.getByText('Close', { exact: true }).click();

  // The refused address has left the cart as it was, and so must the declined card, or the third
  // try would have nothing to pay for.
  await payWith(page, cardNumbers.declined);
  await expect(page.getByText('The card was declined.')).toBeVisible();
  await expect(card(page, 'Tennis')).toBeVisible();

  await payWith(page, cardNumbers.master);
  await expect(page).toHaveURL(/\/subscriptions$/);
  await expect(card(page, 'Tennis').first()).toContainText('Active');
  // Three cards were sent and one was accepted.
  expect(await platform.control.charges()).toHaveLength(1);

  // The browser forgets the purchase, though the page that paid is gone.
  const kept = () => page.evaluate(() => Object.keys(localStorage).join());
  // The fake clock is installed before the next load, so that the timers of the new document obey
  // it.
  await page.clock.install({ time: Date.now() });
  await page.goto('/logout');
  await expect(page).toHaveURL(/\/login$/);
  // The entry must still be there at this point, as its absence later would otherwise prove
  // nothing.
  expect(await kept()).toContain('PAID_PURCHASES');
  await page.clock.fastForward(90_000);
  await expect.poll(kept).not.toContain('PAID_PURCHASES');
});

// Each entry pairs the words for the test's title with the way its payment gets lost. The
// satisfies clause also gives the callbacks the types of their parameters.
for (const [event, lose] of [
  [
    'its answer gets lost',
    async (page, { control }) => {
      await control.fail({ path: '/payments', method: 'POST', status: 0, late: true });
      await payWith(page, cardNumbers.visa);
    },
  ],
  [
    'the page is reloaded meanwhile',
    async (page, { control }) => {
      await control.delay({ path: '/payments', method: 'POST', ms: 1500 });
      const sent = page.waitForRequest(/\/payments$/);
      await payWith(page, cardNumbers.visa);
      // The reload may come no sooner than the request has left, or there would be no charge to be
      // in doubt about.
      await sent;
      await page.reload();
      await button(page, 'Pay now').click();
    },
  ],
] satisfies [string, (page: Page, platform: Platform) => Promise<void>][]) {
  test(`one charge when ${event}, and the truth as soon as it can be known`, async ({
    page,
    platform,
    signIn,
  }) => {
    // The long lag keeps the purchase out of the town's history until the test sets it to 0, so
    // the app cannot settle the doubt by looking there.
    await platform.control.courtesies({ historyLag: 600_000 });
    await signIn('/subscriptions');
    await renewTennis(page);
    await lose(page, platform);
    const unknown = page.getByRole('dialog', { name: 'Payment not confirmed' });
    // Pressing "Pay now" again while the doubt lasts must bring the same warning and no second
    // charge. The first round ends with that press, the second just closes the dialog.
    for (const press of ['first', 'second']) {
      await expect(unknown, press).toContainText('may have been charged');
      await unknown.getByText('Close', { exact: true }).click();
      await expect(unknown).toBeHidden();
      if (press === 'first') await button(page, 'Pay now').click();
    }
    // Polled, because a delayed payment may reach the platform's books after the dialogs are done.
    await expect.poll(() => platform.control.charges()).toHaveLength(1);

    await platform.control.courtesies({ historyLag: 0 });
    // Now the history shows the purchase, so this press finds the earlier payment and leaves the
    // cart without charging.
    await button(page, 'Pay now').click();
    await expect(page.getByText('Your earlier payment did go through: Tennis.')).toBeVisible();
    await expect(page).toHaveURL(/\/subscriptions$/);
    expect(await platform.control.charges()).toHaveLength(1);
  });
}

test('a payment that was once in doubt does not pass for that of the next period', async ({
  page,
  platform,
  signIn,
}) => {
  await platform.control.courtesies({ historyLag: 600_000 });
  await signIn('/subscriptions');
  await renewTennis(page);
  await platform.control.fail({ path: '/payments', method: 'POST', status: 0, late: true });
  await payWith(page, cardNumbers.visa);
  await expect(page.getByRole('dialog', { name: 'Payment not confirmed' })).toBeVisible();

  await platform.control.courtesies({ historyLag: 0 });
  await page.evaluate(() => {
    const cart = sessionStorage.getItem('SUBSCRIPTION_CART') ?? '';
    // Moves the cart to the next period by raising the leading digits of the date: a value that
    // starts with 2030 starts with 2031 afterwards, and the rest stays. The unnamed first
    // parameter is the whole match.
    const nextYear = (_: string, year: string) => `"purposeEndDate":"${Number(year) + 1}`;
    sessionStorage.setItem('SUBSCRIPTION_CART', cart.replace(/"purposeEndDate":"(\d+)/g, nextYear));
  });
  // Makes the app read the changed cart from session storage.
  await page.reload();
  // The first press settles the doubt about the old period and leaves the cart in place. The
  // payment after it is for the new period, hence two charges in the end.
  await button(page, 'Pay now').click();
  await expect(page.getByText('Your earlier payment did go through: Tennis.')).toBeVisible();
  await payWith(page, cardNumbers.visa);
  await expect(page).toHaveURL(/\/subscriptions$/);
  expect(await platform.control.charges()).toHaveLength(2);
});

test('what was paid is not charged again, though the town shows it late: not here, nor from another tab', async ({
  page,
  platform,
  signIn,
}) => {
  await platform.control.courtesies({ historyLag: 600_000 });
  await signIn('/subscriptions');
  await renewTennis(page);
  const opened = page.waitForEvent('popup');
  // A window opened by script starts with a copy of the opener's session storage, so the cart is
  // in both tabs. The void keeps evaluate from handing back the window object.
  await page.evaluate(() => void window.open(location.href));
  const copy = await opened;
  await expect(card(copy, 'Tennis')).toBeVisible();
  await payWith(page, cardNumbers.visa);
  await expect(page).toHaveURL(/\/subscriptions$/);
  await expect(card(page, 'Tennis').first()).toContainText('Active');
  // The town does not list the purchase yet, so the card has to be active, and past renewal,
  // without its help.
  await expect(card(page, 'Tennis').first().getByRole('button', { name: 'Renew' })).toHaveCount(0);

  // This tab still has the renewal in its own cart and sends a card for it; the app must notice
  // the purchase made in the other tab.
  await payWith(copy, cardNumbers.visa);
  await expect(copy.getByText('You already have: Tennis. Nothing was charged')).toBeVisible();
  await expect(copy).toHaveURL(/\/subscriptions$/);
  await expect(card(copy, 'Tennis').first()).toContainText('Active');
  expect(await platform.control.charges()).toHaveLength(1);
});

test('a payment goes on when its page is left', async ({ page, platform, signIn }) => {
  await signIn('/subscriptions');
  await renewTennis(page);
  await platform.control.delay({ path: '/payments', ms: 2000 });
  const sent = page.waitForRequest(/\/payments$/);
  await payWith(page, cardNumbers.visa);
  // Leaving sooner could stop the payment before it was sent.
  await sent;
  await leavePage(page);
  await expect(page.getByText('Success!')).toBeVisible();
  await expect(card(page, 'Tennis').first()).toContainText('Active');
  await button(page, 'Add subscriptions').click();
  // The paid renewal has left the cart, so there is nothing to go to.
  await expect(page.getByRole('button', { name: 'Go to cart' })).toBeDisabled();
  expect(await platform.control.charges()).toHaveLength(1);
});

test('a payment that ends late leaves the donations chosen since in their cart', async ({ page, signIn }) => {
  await signIn('/subscriptions');
  await renewTennis(page);
  // The handler hands the route to the test and does not answer it, so the payment hangs until
  // charge.continue() is called.
  const sent = new Promise<Route>((resolve) => void page.route(/\/payments$/, resolve));
  await payWith(page, cardNumbers.visa);
  const charge = await sent;
  await leavePage(page);
  await page.getByRole('link', { name: 'Donations' }).last().click();
  await button(page, 'Make a donation').click();
  await give(page, 'Books for all', '20');
  await page.getByRole('button', { name: 'Subtotal: 20$' }).click();
  await expect(page.getByRole('heading', { name: 'Books for all' })).toBeVisible();
  // Let go only now, with the donation in its cart, so that the clearing up after the payment
  // could hit the wrong cart if it did not tell them apart.
  await charge.continue();
  await expect(page.getByText('Success!')).toBeVisible();
  await payNow(page);
  await expect(checkout(page, 'Donation Total')).toContainText('$ 20.00');
});

test('a payment that ends after a way back and forth leads to what was bought', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/subscriptions');
  await renewTennis(page);
  await platform.control.delay({ path: '/payments', ms: 2000 });
  const sent = page.waitForRequest(/\/payments$/);
  await payWith(page, cardNumbers.visa);
  await sent;
  await leavePage(page);
  // Returns to the cart with the payment still on its way, so its end must find the page that is
  // open now and not the one that sent it.
  await page.goForward();
  await expect(page).toHaveURL(/cart$/);
  await expect(page.getByText('Success!')).toBeVisible();
  await expect(page).toHaveURL(/\/subscriptions$/);
});

test('plans that are listed late, and those that a new card opens, are there at the next visit', async ({
  page,
  platform,
  signIn,
}) => {
  const menu = (name: string) => page.getByRole('menuitem', { name, exact: true }).click();
  await signIn('/subscriptions/category');
  await page.getByRole('link', { name: 'Add Gym' }).click();
  await expect(page.getByText('A valid citizen card is required')).toBeVisible();
  await button(page, 'Cancel').click();
  await page.getByRole('link', { name: 'Add Library' }).click();
  await page.getByRole('checkbox', { name: /Camille/ }).check({ force: true });
  await button(page, 'Next').click();
  await page.getByRole('button', { name: 'Go to cart' }).click();
  // Set just before the purchase, so the plan is bought but not yet listed when the list opens.
  await platform.control.courtesies({ historyLag: 60_000 });
  await button(page, 'Pay now').click();
  await expect(card(page, 'Leisure centre')).toBeVisible();

  await menu('My card');
  await button(page, 'Sports card').click();
  await button(page, 'Link').click();
  await page.getByLabel('Card number').fill('SP100002');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Link in progress')).toBeVisible();
  await platform.control.courtesies({ historyLag: 0 });

  // The way leads through the menu and not through a reload, so the app itself has to ask again
  // for plans and categories it has shown before.
  await menu('Subscriptions');
  await expect(card(page, 'Digital library')).toContainText('Active');
  await button(page, 'Add subscriptions').click();
  await page.getByRole('link', { name: 'Add Gym' }).click();
  await expect(page.getByRole('checkbox', { name: /Camille/ })).toBeVisible();
});

test('what is free needs no card; what cannot be bought or loaded says why', async ({
  page,
  platform,
  signIn,
}) => {
  await platform.control.fail({ path: '/organisations/LORIMONT/subscriptions', status: 500 });
  await signIn('/subscriptions/category');
  await expect(page.getByRole('alert')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Try again').click();

  // Both categories open but offer nothing to choose, each for a different reason, and Cancel
  // leads back for the next one.
  for (const [category, reason] of [
    ['Gym', 'A valid citizen card is required as a prerequisite'],
    ['Leisure', 'All subscriptions in this category are already owned'],
  ]) {
    await page.getByRole('link', { name: `Add ${category}` }).click();
    await expect(page.getByText(reason)).toBeVisible();
    await button(page, 'Cancel').click();
  }

  await page.getByRole('link', { name: 'Add Library' }).click();
  await page.getByRole('checkbox', { name: /Camille/ }).check({ force: true });
  await button(page, 'Next').click();
  await page.getByRole('button', { name: 'Go to cart' }).click();
  // Pressed directly instead of through payWith, because a free plan must go through without the
  // card dialog.
  await button(page, 'Pay now').click();
  await expect(card(page, 'Digital library')).toContainText('Active');
  // The free purchase is still recorded, with a total of 0, no payment reference and no card to
  // keep.
  expect(await platform.control.charges()).toMatchObject([
    { reference: null, totalAmount: 0, retainCard: false },
  ]);
});
