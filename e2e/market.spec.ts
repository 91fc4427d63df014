/*
 * Drives the shop for donations and tickets from the choice of an item to the payment, then
 * compares what the page says with the charges the platform has recorded. Failures, delays and a
 * late history are set through platform.control before the step that is to meet them, so the order
 * of those calls is part of each scenario. The purchases table runs the same payment scenarios for
 * a ticket and for a donation, and two later tests take its entries by position. Charges are
 * compared as whole lists, so a second charge fails a test just as a missing one does.
 */
import type { Page } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { checkout, give, payNow } from './support/market';
import { expect, expectAccessible, openOtherDevice, type Platform, test } from './support/test';

/**
 * Reads the charges once, without retrying, so a caller first waits for a sign on the page that
 * the payment is settled, or polls. Comparing the full list checks number and amounts together:
 * [10] matches neither [] nor [10, 10].
 */
const charges = async (platform: Platform) =>
  (await platform.control.charges()).map(({ totalAmount }) => totalAmount);

/**
 * Needs payNow to have been called before, since it fills in the card and presses the button
 * inside the checkout. It returns after the click and does not wait for the outcome.
 */
const payByCard = async (page: Page, title: string) => {
  await fillCard(page, cardNumbers.visa);
  await checkout(page, title).getByRole('button', { name: 'Pay now' }).click();
};

/** By the calendar of the shop's page. */
const pickDay = async (page: Page, day: Date) => {
  // Matched by its start alone, because the same button also shows the chosen day.
  await page.getByRole('button', { name: /^Date/ }).click();
  // One press is enough for the days used here, which lie at most 7 days ahead. In a month of 31
  // days, the 30th plus 3 days is the 2nd of the next month, so the months differ and the calendar
  // moves on once.
  if (day.getMonth() !== new Date().getMonth())
    await page.getByRole('button', { name: 'Next month' }).click();
  // The pattern is anchored at both ends, so that day 3 does not also match 13, 30 or 31; click
  // fails when more than one cell matches. Spaces around the number are allowed.
  await page
    .locator('.mat-calendar-body-cell')
    .filter({ hasText: new RegExp(`^\\s*${day.getDate()}\\s*$`) })
    .click();
};

const inDays = (days: number) => {
  const day = new Date();
  // setDate carries over the end of a month or year, so no range check is needed: day 33 of a
  // month with 31 days becomes the 2nd of the next.
  day.setDate(day.getDate() + days);
  return day;
};

test('a citizen gives to two causes, thinks again about one, pays and gives again', async ({
  page,
  platform,
  signIn,
}) => {
  // Gifts can be paid in a town that sells no tickets.
  await page.route('**/market/items/ticket/**', (route) => route.fulfill({ status: 403 }));
  await signIn('/donations');
  await expect(page.locator('app-donation-card')).toHaveCount(2);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Make a donation' }).click();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Add Books for all' }).click();
  // Adds 10 to the cart; the custom amount below brings the subtotal to 17.25.
  await page.getByRole('button', { name: '10$' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await page.getByRole('button', { name: 'Add Lorimont food bank' }).click();
  // JavaScript would read 1e3 as the number 1000, but the form must not accept it as an amount.
  // The decimal comma in 7,25 must be accepted, and count as 7.25.
  await page.getByLabel('Custom amount').fill('1e3');
  await expect(page.getByRole('button', { name: 'Add to cart' })).toBeDisabled();
  await page.getByLabel('Custom amount').fill('7,25');
  await page.getByRole('button', { name: 'Add to cart' }).click();
  // The name of the button contains the sum, so this click also checks that 10 and 7.25 were added
  // up.
  await page.getByRole('button', { name: 'Subtotal: 17.25$ Go to cart' }).click();

  await expect(page.getByText('17.25$')).toHaveCount(2);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Remove Lorimont food bank' }).click();
  // Waits until the removal has reached the page. Without it, payNow could start from the cart
  // that still holds both gifts.
  await expect(page.getByText('17.25$')).toHaveCount(0);
  await payNow(page);
  // A locator is looked up anew at each use, so this one also serves for the checkout that is
  // opened again after the refusal.
  const dialog = checkout(page, 'Donation Total');
  await expect(dialog).toContainText('$ 10.00');
  await fillCard(page, cardNumbers.declined);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('The card was declined.')).toBeVisible();
  // The message is awaited first, because an empty list read before the refusal would prove
  // nothing.
  expect(await charges(platform)).toEqual([]);

  await payNow(page);
  await fillCard(page, cardNumbers.visa);
  await dialog.getByRole('button', { name: 'Pay now' }).click();
  await expect(page).toHaveURL('/donations');
  expect(await charges(platform)).toEqual([10]);

  await page.getByRole('button', { name: 'Books for all' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Donate again' }).click();
  // Names match as substrings by default; exact keeps a longer amount that ends in 5$ from
  // matching too.
  await page.getByRole('button', { name: '5$', exact: true }).click();
  await page.getByRole('button', { name: 'Add to cart' }).click();
  // 5$ and not 15$: the gift of 10 that was paid is no longer in the cart.
  await expect(page.getByRole('button', { name: 'Subtotal: 5$' })).toBeEnabled();
});

// The day is the next Wednesday, 1 to 7 days ahead and never today. On a Tuesday (9 - 2) % 7 is 0,
// which gives 1 day; on a Wednesday (9 - 3) % 7 is 6, which gives 7 days.
test('tickets of two types for a later day are chosen, changed and paid', async ({
  page,
  platform,
  signIn,
}) => {
  // A Wednesday: the museum is closed on Mondays.
  const day = inDays(1 + ((9 - new Date().getDay()) % 7));
  // The counterpart of the refusal in the test above: tickets must be sold even where the requests
  // for donations are refused.
  await page.route('**/market/items/donation/**', (route) => route.fulfill({ status: 403 }));
  await signIn('/tickets');
  await expect(page.getByText('Valid today')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Buy tickets' }).click();
  await page.getByRole('button', { name: 'Add Musée de la Drave' }).click();

  await pickDay(page, day);
  await page.getByRole('button', { name: 'One more: Adult' }).click();
  await page.getByRole('button', { name: 'One more: Children' }).click();
  // One adult at 12.50 and one child at 6.00.
  await expect(page.getByText('Subtotal: 18.50$')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByText('(1 * 12.50$)')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Adult', exact: true })).toBeVisible();

  // Back at the same day, with the same tickets.
  await page.getByRole('button', { name: 'Back to ticket amount' }).click();
  // The space before the number keeps day 3 from matching inside 13.
  await expect(page.getByRole('button', { name: /^Date/ })).toContainText(` ${day.getDate()}`);
  await page.getByRole('button', { name: 'One more: Adult' }).click();
  // Two adults and the child: 2 * 12.50 + 6.00. Had the amounts started from zero after going
  // back, this would be 12.50.
  await expect(page.getByText('Subtotal: 31.00$')).toBeVisible();
  await page.getByRole('button', { name: 'One less: Children' }).click();
  await expect(page.getByText('Subtotal: 25.00$')).toBeVisible();
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  // The amount to pay is higher than the subtotal of 25.00. The checkout and the charge must both
  // show 28.74, while the bought ticket is listed with 25$.
  await expect(page.getByText('28.74$')).toBeVisible();
  await expectAccessible(page);

  await payNow(page);
  await expect(checkout(page, 'Ticket payment')).toContainText('$ 28.74');
  await payByCard(page, 'Ticket payment');
  await expect(page).toHaveURL('/tickets');
  await page.getByRole('button', { name: 'Musée de la Drave' }).first().click();
  await expect(page.getByRole('dialog')).toContainText('25$');
  // The Swedish locale writes a local date as year-month-day with two digits for month and day, so
  // 5 March gives 03 and 05. toISOString would give the day in UTC, which can be another one near
  // midnight.
  const [year, month, date] = day.toLocaleDateString('sv').split('-');
  await expect(page.getByRole('dialog')).toContainText(`Date: ${month}-${date}-${year}`);
  await expectAccessible(page);
  expect(await charges(platform)).toEqual([28.74]);
});

// Both devices see the same cart, but the day of a ticket is known only where it was chosen. The
// second device has to choose again, which replaces the ticket, and then the first device finds
// that its own day no longer holds.
test('tickets whose day this device does not know are never sold: the citizen chooses it again', async ({
  browser,
  page,
  platform,
  signIn,
}) => {
  const openCruises = (on: Page) => on.getByRole('button', { name: 'Add Croisières des Brumes' }).click();
  const chooseCruise = async (on: Page) => {
    await on.getByRole('button', { name: 'One more: River cruise' }).click();
    await expect(on.getByText('Subtotal: 34.99$')).toBeVisible();
  };
  // Two different days, so that the checks can tell which device's choice is shown.
  const [first, second] = [inDays(2), inDays(3)];
  // Matches a text such as " 2nd 2031". The leading space keeps the 2nd from matching inside the
  // 22nd.
  const dayOf = (date: Date) => new RegExp(` ${date.getDate()}(st|nd|rd|th) ${date.getFullYear()}`);
  await signIn('/tickets/category');
  await openCruises(page);
  await pickDay(page, first);
  await chooseCruise(page);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByText(dayOf(first))).toBeVisible();
  // The day must outlive a reload on the device where it was chosen, so it cannot be held in the
  // memory of the page alone.
  await page.reload();
  await expect(page.getByText(dayOf(first))).toBeVisible();

  const other = await openOtherDevice(browser, page);
  await other.goto('/tickets/cart');
  await expect(other.getByText('(1 * 34.99$)')).toBeVisible();
  // The other device shows ticket and price correctly, yet this press must ask for the day and not
  // lead to a payment.
  await payNow(other);
  await expect(other.getByText('Choose the day of your tickets again')).toBeVisible();
  await openCruises(other);
  const chip = other.getByRole('button', { name: /^Date/ });
  await expect(chip).toContainText('Day to be chosen again');
  await expectAccessible(other);

  // Choosing a day here first deletes the old cart, and that deletion is made to fail. The second
  // pickDay below relies on the failure happening just once.
  await platform.control.fail({ path: '/market/cart', method: 'DELETE', status: 500 });
  await pickDay(other, second);
  await expect(other.getByRole('alert').last()).toBeVisible();
  // As long as the old cart could not be deleted, the new day must not count as chosen.
  await expect(chip).toContainText('Day to be chosen again');
  await pickDay(other, second);
  await expect(chip).toContainText(` ${second.getDate()}`);
  await chooseCruise(other);
  await other.context().close();

  // The same ticket at the same price, but no longer the day that was chosen here.
  await payNow(page);
  await expect(page.getByText('Your cart has changed.')).toBeVisible();
  await expect(page.getByText('Day to be chosen again')).toBeVisible();
  // Opens no checkout, as the day is missing. The next step picks a day without calling
  // openCruises, so this press has to lead to the page with the Date button.
  await payNow(page);
  await pickDay(page, first);
  await chooseCruise(page);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await payNow(page);
  await payByCard(page, 'Ticket payment');
  await expect(page).toHaveURL('/tickets');
  // A single charge for one cruise: neither the ticket first put in the cart nor the one from the
  // other device is paid as well.
  expect(await charges(platform)).toEqual([40.23]);
});

/**
 * Each entry holds what the scenarios need: the address of the cart, the name of the checkout, the
 * amount charged, and the text by which the purchase is found in the history. Keep the ticket
 * first and the donation second, as later tests pick them by position. The total is what is
 * charged, so the ticket has 40.23 although the cart lists it at 34.99.
 */
const purchases = [
  {
    kind: 'a ticket',
    cart: '/tickets/cart',
    dialog: 'Ticket payment',
    total: 40.23,
    listed: 'Tickets (3)',
    // Ends on the cart page, ready for payNow. The way to open the first page is passed in, so
    // that a second purchase in the same session can hand over a plain page.goto.
    fill: async (page: Page, signIn: (path: string) => Promise<void>) => {
      await signIn('/tickets/category');
      await page.getByRole('button', { name: 'Add Croisières des Brumes' }).click();
      await page.getByRole('button', { name: 'One more: River cruise' }).click();
      await page.getByRole('button', { name: 'Next', exact: true }).click();
    },
  },
  {
    kind: 'a donation',
    cart: '/donations/cart',
    dialog: 'Donation Total',
    total: 20,
    listed: 'Books for all',
    fill: async (page: Page, signIn: (path: string) => Promise<void>) => {
      await signIn('/donations/category');
      await give(page, 'Books for all', '20');
      await page.getByRole('button', { name: 'Subtotal: 20$' }).click();
    },
  },
];

// The helpers stand inside the loop because they use the cart and total of the entry. The kind in
// each title keeps the titles distinct.
for (const { kind, cart, dialog, total, listed, fill } of purchases) {
  /** The notice covers the page until it is read. */
  const closeNotice = async (page: Page) => {
    const notice = page.getByRole('dialog', { name: 'Payment not confirmed' });
    // More than one button in the notice can match the name, and click accepts a single match
    // only.
    await notice.getByRole('button', { name: 'Close' }).last().click();
    await expect(notice).toBeHidden();
  };
  // Loads the cart afresh, so the page can know of the earlier payment only from what outlives a
  // page load or from the platform.
  const pressAgain = async (page: Page) => {
    await page.goto(cart);
    await payNow(page);
  };
  // Holds only once the history shows the purchase; callers make sure of that before they press
  // again.
  const expectPaidOnce = async (page: Page, platform: Platform) => {
    await expect(page.getByText('Your earlier payment did go through.')).toBeVisible();
    await expect(page).not.toHaveURL(cart);
    expect(await charges(platform)).toEqual([total]);
  };

  test(`${kind} whose charge gets no answer is found in the history`, async ({ page, platform, signIn }) => {
    await fill(page, signIn);
    // With late, the platform carries out the charge although the page gets no answer, as the list
    // of charges below confirms. The history is not delayed here, so the page can find the
    // purchase at once.
    await platform.control.fail({ path: '/market/cart/purchase', status: 0, late: true });
    await payNow(page);
    await payByCard(page, dialog);
    await expect(page.getByText('Success!')).toBeVisible();
    expect(await charges(platform)).toEqual([total]);
    // Nothing is left to be paid again.
    await page.goto(cart);
    await expect(page).not.toHaveURL(cart);
  });

  test(`${kind} that the history shows late is there at a later visit`, async ({
    page,
    platform,
    signIn,
  }) => {
    await fill(page, signIn);
    await platform.control.courtesies({ historyLag: 60_000 });
    await payNow(page);
    await payByCard(page, dialog);
    // Covers both kinds of card, so one test serves both entries. Two cards are the purchases that
    // were there before; the new one is still held back.
    const cards = page.locator('app-ticket-card, app-donation-card');
    await expect(cards).toHaveCount(2);
    await platform.control.courtesies({ historyLag: 0 });
    const tab = (name: string) => page.getByRole('main').getByRole('link', { name, exact: true });
    // Going to another tab and back makes the list load again without reloading the page.
    await tab('Subscriptions').click();
    await tab(cart.startsWith('/tickets') ? 'Tickets' : 'Donations').click();
    await expect(cards.filter({ hasText: listed })).toBeVisible();
  });

  test(`${kind} that the history shows late is not charged at the second press`, async ({
    page,
    platform,
    signIn,
  }) => {
    await fill(page, signIn);
    await platform.control.courtesies({ historyLag: 60_000 });
    // The charge is made, the answer reports a failure, and the history does not show it yet, so
    // the page cannot tell what happened. The second press must then end in the same notice, not
    // in a checkout.
    await platform.control.fail({ path: '/market/cart/purchase', status: 502, late: true });
    await payNow(page);
    await payByCard(page, dialog);
    await closeNotice(page);
    await pressAgain(page);
    await closeNotice(page);

    await platform.control.courtesies({ historyLag: 0 });
    await pressAgain(page);
    await expectPaidOnce(page, platform);
  });

  test(`${kind} is charged once when the tab is closed meanwhile`, async ({ page, platform, signIn }) => {
    await fill(page, signIn);
    await platform.control.delay({ path: '/market/cart/purchase', ms: 6000 });
    // Set up before the payment, or the request could pass unnoticed. The tab is closed only once
    // this request has been sent.
    const charge = page.waitForRequest('**/market/cart/purchase');
    await payNow(page);
    await payByCard(page, dialog);
    await charge;
    // A tab of the same context shares its storage, so it can learn of the payment that the closed
    // tab had begun.
    const next = await page.context().newPage();
    await page.close();
    await pressAgain(next);
    await closeNotice(next);

    // The charge arrives about 6 seconds after the request, so a single read could come too early.
    // The limit of 10 seconds leaves room for that delay.
    await expect.poll(() => charges(platform), { timeout: 10_000 }).toEqual([total]);
    await pressAgain(next);
    await expectPaidOnce(next, platform);
  });
}

// The same item is bought twice: the first purchase is charged but hidden, the second is refused.
// When the first one appears in the history just then, it must not be mistaken for a success of
// the second.
for (const { kind, cart, dialog, total, fill } of purchases)
  test(`${kind} that was not sold is not taken for the one before, which the history shows late`, async ({
    page,
    platform,
    signIn,
  }) => {
    await platform.control.courtesies({ historyLag: 600_000 });
    await fill(page, signIn);
    await payNow(page);
    await payByCard(page, dialog);
    await expect(page).not.toHaveURL(cart);

    // The session is already open, so page.goto stands in for signIn; void drops its response to
    // fit the expected type.
    await fill(page, async (path) => void (await page.goto(path)));
    await payNow(page);
    await fillCard(page, cardNumbers.addressMismatch);
    // By the time of the refusal, the first one shows.
    await platform.control.courtesies({ historyLag: 0 });
    await checkout(page, dialog).getByRole('button', { name: 'Pay now' }).click();
    await expect(page.getByText('The address does not match the card.')).toBeVisible();
    expect(await charges(platform)).toEqual([total]);
  });

test('a donation chosen after a payment in doubt is still there to be paid', async ({
  page,
  platform,
  signIn,
}) => {
  const [ticket] = purchases;
  await ticket.fill(page, signIn);
  await platform.control.courtesies({ historyLag: 60_000 });
  await platform.control.fail({ path: '/market/cart/purchase', status: 0, late: true });
  await payNow(page);
  await payByCard(page, ticket.dialog);
  // Waits until the payment has ended in doubt. If the history were released earlier, the purchase
  // could be found at once and the case would not arise.
  await expect(page.getByRole('dialog', { name: 'Payment not confirmed' })).toBeVisible();

  await platform.control.courtesies({ historyLag: 0 });
  await page.goto('/donations/category');
  await give(page, 'Books for all', '20');
  // The ticket in doubt still counts: 34.99 + 20.
  await page.getByRole('button', { name: 'Subtotal: 54.99$' }).click();
  await payNow(page);
  await expect(page.getByText('Your earlier payment did go through.')).toBeVisible();
  await expect(page.getByText('20$')).toHaveCount(3);
  await payNow(page);
  await payByCard(page, 'Donation Total');
  await expect(page).toHaveURL('/donations');
  // The donation is charged by itself, after the ticket and without charging it again.
  expect(await charges(platform)).toEqual([40.23, 20]);
});

test('a cart that cannot be checked is not charged, and nobody says that it may have been', async ({
  page,
  platform,
  signIn,
}) => {
  const [, donation] = purchases;
  await donation.fill(page, signIn);
  await payNow(page);
  await fillCard(page, cardNumbers.visa);
  // Set only after the checkout is open, so that it hits the check of the cart made when the card
  // is submitted. The high count makes repeated reads fail as well.
  await platform.control.fail({ path: '/market/cart', method: 'GET', status: 500, times: 9 });
  await checkout(page, donation.dialog).getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  // Neither the checkout nor the notice about an unconfirmed payment is open: no charge was sent,
  // so none can be in doubt.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await charges(platform)).toEqual([]);
});

test('who leaves before the checkout opens sees nothing open', async ({ page, platform, signIn }) => {
  await signIn('/donations/category');
  await give(page, 'Books for all', '20');
  await page.getByRole('button', { name: 'Subtotal: 20$' }).click();
  // Lets the cart finish loading, so that the delay set next falls on the read that payNow causes.
  await expect(page.getByText('20$')).toHaveCount(3);
  await platform.control.delay({ path: '/market/cart', ms: 1500 });
  await payNow(page);
  const read = page.waitForResponse('**/market/cart');
  await page.getByRole('link', { name: 'Donation list' }).click();
  await read;
  // Gives the page time to act on the late answer. A count of zero is met at once, so checking
  // earlier would pass even if a dialog opened afterwards.
  await page.waitForLoadState('networkidle');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a cart that another device changed is shown anew before it is paid', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/donations/category');
  await give(page, 'Books for all', '20');
  await page.getByRole('button', { name: 'Subtotal: 20$' }).click();
  await expect(page.getByRole('main').getByRole('button', { name: 'Pay now' })).toBeVisible();

  // A second tab with the same session plays the other device. The wait for 25$ makes sure that
  // its change is in the cart before the first tab pays.
  const other = await page.context().newPage();
  await other.goto('/donations/category');
  await give(other, 'Friends of the river', '5');
  await expect(other.getByRole('button', { name: 'Subtotal: 25$' })).toBeVisible();

  await payNow(page);
  await expect(page.getByText('Your cart has changed.')).toBeVisible();
  await expect(page.getByText('25$')).toHaveCount(2);
  await payNow(page);
  await expect(checkout(page, 'Donation Total')).toContainText('$ 25.00');

  // Also while the card is typed.
  await give(other, 'Friends of the river', '5');
  await expect(other.getByRole('button', { name: 'Subtotal: 30$' })).toBeVisible();
  await fillCard(page, cardNumbers.visa);
  // The cart is compared again at this press: the checkout was opened for 25, the cart now holds
  // 30, so the card must not be charged.
  await checkout(page, 'Donation Total').getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('30$')).toHaveCount(2);
  expect(await charges(platform)).toEqual([]);
});

test('histories that cannot be loaded say so, and try again', async ({ page, platform, signIn }) => {
  // Each failure hits one request, so the first load shows the error and Try again succeeds.
  await platform.control.fail({ path: '/market/items/donation/history', status: 500 });
  await platform.control.fail({ path: '/market/items/ticket/history', status: 500 });
  await signIn('/donations');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-donation-card')).toHaveCount(2);
  await page.getByRole('link', { name: 'Tickets' }).last().click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-ticket-card')).toHaveCount(2);
});
