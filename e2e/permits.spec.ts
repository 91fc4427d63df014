/*
 * Drives the permit pages through buying, renewing and waiting for a place, and checks that an
 * order is charged and placed once even when something breaks halfway. A purchase by card has two
 * steps that can fail separately: the payment at the gateway and the confirmation to the vendor.
 * The tests break one or the other with lose, platform.control or their own routes, then follow
 * the notices that lead the citizen out. A new permit passes through the catalogue, the basket and
 * the payment dialogs, while a renewal starts from an existing card. Reloads and second tabs show
 * that an open order outlives the page that began it.
 */
import type { Page } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { expect, expectAccessible, test } from './support/test';

/**
 * Account and town for the tests on paying from the salary and at the counter.
 */
const marc = { email: 'marc.tremblay@example.com', town: 'QORA' };
/**
 * Looks inside the main area only. Several tests take the last card for the newest permit, so they
 * rely on new ones being added at the end.
 */
const cards = (page: Page) => page.getByRole('main').getByRole('article');
/**
 * The exact flag applies to plain strings; Playwright ignores it for a regular expression, which
 * is how "Remove" is found by its beginning.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * The content is no more than the opening characters of a PDF, enough for an upload that is
 * accepted by its type.
 */
const document = { name: 'papier.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-') };

/**
 * The wait also proves that the basket is empty, which tests use to show that a finished order has
 * left it.
 */
const openCatalogue = async (page: Page) => {
  await button(page, 'Apply for new permit').click();
  await expect(page.getByText('No options selected')).toBeVisible();
};

/** Puts a permit without documents into the basket. */
const select = async (page: Page, name: string, option = 'Vignette autocollante') => {
  // The button carries the state in its name: "Select : X" turns into "1 Selected : X" once the
  // permit is in the basket, and the last line waits for that.
  await button(page, `Select : ${name}`).click();
  await page.getByText(option, { exact: true }).click();
  await button(page, 'Confirm').click();
  await expect(button(page, `1 Selected : ${name}`)).toBeVisible();
};

/** What becomes of the vendor's next calls of that kind: they get lost on the way there, or their answer does. */
const lose = (page: Page, action: string, what: 'request' | 'answer', times = 1) =>
  page.route(/api\/\w+ermit$/, async (route) => {
    // Calls with another action, and those after the count has run out, go on untouched. The
    // quotes make sure that the whole action name is matched. The path pattern fits both vendor
    // addresses used here, nuvikpermit and qoraPermit.
    if (!times || !route.request().postData()?.includes(`"${action}"`)) return route.fallback();
    times -= 1;
    // For a lost answer the call is really made first, so the vendor has done the work when the
    // page sees a failure. Without this line the vendor never hears of it.
    if (what === 'answer') await route.fetch();
    await route.abort();
  });

/**
 * Types in no card number, so it needs an account whose payment dialog already offers a card.
 */
const payByCard = async (page: Page) => {
  await button(page, 'Order permits').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('dialog', { name: 'Pay Permit' }).getByRole('button', { name: 'Pay now' }).click();
};

test('a resident buys a permit with documents, by card', async ({ page, platform, signIn }) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await expect(cards(page)).toHaveCount(5);
  await expectAccessible(page);
  await openCatalogue(page);
  await expectAccessible(page);

  await button(page, 'Select : Vignette de résident, secteur A').click();
  await page.getByText('Vignette autocollante').click();
  await expectAccessible(page);
  await button(page, 'Confirm').click();
  const papers = page.getByRole('dialog', { name: 'Required documents' });
  // A text file is offered first, to see that the wrong type is refused by name while the dialog
  // stays open.
  await papers
    .getByLabel('Permis de conduire')
    .setInputFiles({ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Bonjour') });
  await expect(page.getByText('"notes.txt" type is not allowed')).toBeVisible();
  await papers.getByLabel('Permis de conduire').setInputFiles(document);
  // Confirmed with one of two papers: the reminder has to appear, and the licence already added is
  // kept, as it is not uploaded again below.
  await papers.getByRole('button', { name: 'Confirm' }).click();
  const reminder = page.getByText('Vous devez ajouter les formulaires');
  await expect(reminder).toBeVisible();
  await button(page, 'OK').click();
  await expect(reminder).toBeHidden();
  await papers.getByLabel('Immatriculation').setInputFiles(document);
  await papers.getByRole('button', { name: 'Confirm' }).click();

  const basket = page.getByRole('region', { name: 'Your request' });
  await expect(basket).toContainText('Z07PLR | Mazda | CX-30 | 2021');
  await expect(basket).toContainText(/14:\d\d/);
  // The price and the two smaller amounts add up to the total: 65.23 + 3.26 + 6.51 = 75.00. The
  // last two make the 9.77 of tax that is checked in the charge.
  for (const amount of ['65.23', '3.26', '6.51', '75.00']) await expect(basket).toContainText(`${amount} $`);
  await payByCard(page);

  await expect(cards(page)).toHaveCount(6);
  await expect(cards(page).last()).toContainText('Vignette de résident, secteur A');
  await expect(cards(page).last()).toContainText('Actif');
  expect(await platform.control.charges()).toMatchObject([
    { transactionType: 'PARKING_PERMIT', totalAmount: 75, totalTaxAmount: 9.77, serviceFees: 0 },
  ]);
});

// The money is taken but the vendor is not told. What remains is to send the confirmation again,
// never the payment.
test('a confirmation that fails after the charge is repeated alone', async ({ page, platform, signIn }) => {
  await page.clock.install();
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  await button(page, 'Order permits').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  const checkout = page.getByRole('dialog', { name: 'Pay Permit' });
  await expect(checkout).toContainText('1,240.50');
  // Armed when the checkout is already open; it affects the one call that follows the payment, so
  // the later "Confirm the order" gets through.
  await lose(page, 'paymentAccepted', 'request');
  await checkout.getByRole('button', { name: 'Pay now' }).click();

  const notice = page.getByRole('main').getByText('Your card was charged');
  await expect(notice).toBeVisible();
  await expectAccessible(page);
  // Neither the end of the reservation nor leaving the page loses the order.
  await page.clock.fastForward('15:00');
  await expect(page.getByRole('timer')).toContainText('00:00');
  await expect(notice).toBeVisible();
  await page.getByRole('menuitem', { name: 'My vehicles' }).click();
  await page.getByRole('menuitem', { name: 'Parking permits' }).click();
  await expect(notice).toBeVisible();
  // After the change of page comes a full reload, which wipes the page's memory: the paid order
  // must be stored somewhere that survives it.
  await page.reload();
  await expect(notice).toBeVisible();
  await expect(page.getByRole('region', { name: 'Your request' })).toContainText('Vignette de commerçant');
  await button(page, 'Confirm the order').click();
  await expect(cards(page).last()).toContainText('Vignette de commerçant');
  // Still a single charge, so confirming did not pay again.
  expect(await platform.control.charges()).toHaveLength(1);
});

/**
 * The two kinds of purchase that go through the same tests below. They differ in how they are
 * started, found again after a new load, and recognised as done.
 */
const purchases = [
  {
    what: 'a new permit',
    choose: async (page: Page) => {
      await openCatalogue(page);
      await select(page, 'Vignette de commerçant');
    },
    // The basket shows up by itself after a new load, whereas a renewal has to be opened again
    // from its card.
    find: (page: Page) =>
      expect(page.getByRole('region', { name: 'Your request' })).toContainText('commerçant'),
    begin: 'Order permits',
    total: 1240.5,
    // One such permit is there from the start, so the bought one makes two.
    isDone: (page: Page) => expect(cards(page).filter({ hasText: 'commerçant' })).toHaveCount(2),
  },
  {
    what: 'a renewal',
    choose: (page: Page) => button(page, 'Renewal').click(),
    find: (page: Page) => button(page, 'Renewal').click(),
    begin: 'Payer',
    total: 95,
    // A renewed permit no longer offers its renewal.
    isDone: (page: Page) => expect(button(page, 'Renewal')).toBeHidden(),
  },
];
for (const { what, choose, find, begin, total, isDone } of purchases) {
  const unknown = (page: Page) =>
    page.getByRole('alert').filter({ hasText: 'We do not know yet whether your payment went through' });
  // The double click is deliberate: the second press must not send a second payment.
  const pay = async (page: Page) => {
    await button(page, begin).click();
    await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
    await page
      .getByRole('dialog', { name: 'Pay Permit' })
      .getByRole('button', { name: 'Pay now' })
      .dblclick();
  };

  test(`${what} is charged once when the answer gets lost`, async ({ page, platform, signIn }) => {
    await signIn('/parking-permit', { town: 'TESSALOUP' });
    await choose(page);
    // The payment stays out of the list for five seconds, so the first check cannot find it and
    // the page has to admit that it does not know.
    await platform.control.courtesies({ historyLag: 5000 });
    await platform.control.fail({ path: '/payments', method: 'POST', status: 0, late: true });
    await pay(page);
    await expect(unknown(page).first()).toBeVisible();
    await expectAccessible(page);
    await button(page, 'Check again').click();
    // While the outcome is open, the button that would start another payment must be gone.
    await expect(button(page, begin)).toBeHidden();
    // Presses again until the payment is listed. The click gives up after half a second, so a
    // round does not hang on a button that is missing for the moment.
    await expect(async () => {
      await button(page, 'Check again').click({ timeout: 500 });
      await isDone(page);
    }).toPass();
    expect(await platform.control.charges()).toMatchObject([{ totalAmount: total }]);
  });

  // The first tab gets its own name because the story continues in a second one, which takes over
  // the name page.
  test(`${what} is charged once when its tab is closed meanwhile`, async ({
    page: first,
    platform,
    signIn,
  }) => {
    await signIn('/parking-permit', { town: 'TESSALOUP' });
    await choose(first);
    await platform.control.delay({ path: '/payments', method: 'POST', ms: 4000 });
    await pay(first);
    // Waits until the payment has reached the gateway. Closing the tab sooner could cancel it, and
    // nothing would be left to find.
    await expect
      .poll(async () => (await platform.control.log('/payments')).some(({ method }) => method === 'POST'))
      .toBe(true);
    // A tab of the same browser context shares the stored data and the sign-in with the first, and
    // it is opened before that one closes.
    const page = await first.context().newPage();
    await first.close();
    await page.goto('/parking-permit');
    await find(page);
    await expect(unknown(page)).toBeVisible();
    // The gateway holds the payment for four seconds, so this early check must leave the order in
    // doubt and the pay button hidden.
    await button(page, 'Check again').click();
    await expect(button(page, begin)).toBeHidden();
    // Only when the charge exists can the next check find it and complete the order.
    await expect.poll(() => platform.control.charges()).toHaveLength(1);
    await button(page, 'Check again').click();
    await isDone(page);
    expect(await platform.control.charges()).toMatchObject([{ totalAmount: total }]);
  });
}

// The opposite case: the payment really never got through. The page may say so only after some
// time, because a slow payment looks just the same at first.
test('a payment that never arrived is made again, after the gateway had its time', async ({
  page,
  platform,
  signIn,
}) => {
  await page.clock.install();
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  // Cuts off the first call to the gateway and none after it, so the second attempt can succeed.
  await page.route(`${platform.gateway}/payments`, (route) => route.abort(), { times: 1 });
  await payByCard(page);
  await button(page, 'Check again').click();
  // A basket with a payment in doubt must not be changed.
  await expect(button(page, /^Remove/)).toBeDisabled();
  // Ninety seconds, well inside the fifteen minutes of the reservation, so the basket is still
  // there to be paid again.
  await page.clock.fastForward('01:30');
  await button(page, 'Check again').click();
  await expect(page.getByText('We found no payment for this order')).toBeVisible();
  await payByCard(page);
  await expect(cards(page).last()).toContainText('Vignette de commerçant');
  expect(await platform.control.charges()).toHaveLength(1);
});

test('a citizen whose paid order is never confirmed can turn to the town, and order anew', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  // Two losses: the first hits the confirmation after the payment, the second the citizen's own
  // try with "Confirm the order".
  await lose(page, 'paymentAccepted', 'request', 2);
  await payByCard(page);
  await button(page, 'Confirm the order').click();
  await expect(page.getByRole('main').getByText('your receipt is under Payments')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Start a new request').click();
  // The paid order is not among the permits, so the number is still the five from the start.
  await expect(cards(page)).toHaveCount(5);
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  // A permit is selected anew but not ordered, so the one charge is that of the order given up.
  expect(await platform.control.charges()).toHaveLength(1);
});

// A place on the waiting list needs no payment, so no charge can prove that the order arrived. The
// page has to look among the permits instead.
test('an order without a card is placed once', async ({ page, platform, signIn }) => {
  const place = 'Vignette de résident, secteur B';
  const notice = page.getByRole('main').getByText('We do not know whether your order arrived');
  const apply = button(page, 'Apply for new permit');
  await signIn('/parking-permit', { town: 'LORIMONT' });
  // The vendor places the order but its answer is dropped. The page must find the new card without
  // help and show no doubt.
  await lose(page, 'paymentAccepted', 'answer');
  await openCatalogue(page);
  await select(page, place, 'Liste d’attente');
  await button(page, 'Order permits').dblclick();
  await expect(cards(page).filter({ hasText: place })).toHaveCount(1);
  await expect(notice).toBeHidden();

  // The vendor is still at work on the next one when the page is loaded again.
  const isSent = page.waitForRequest((request) => !!request.postData()?.includes('paymentAccepted'));
  await openCatalogue(page);
  await select(page, place, 'Liste d’attente');
  await platform.control.delay({ path: '/api/nuvikpermit', method: 'POST', ms: 3000, times: 3 });
  await button(page, 'Order permits').dblclick();
  // The reload must come while the vendor is still working: after the request has left, but within
  // its three-second delay.
  await isSent;
  await page.reload();
  await expect(notice).toBeVisible();
  await expect(apply).toBeHidden();
  await expectAccessible(page);
  const again = button(page, 'Check again');
  // Presses the button when it is there, then gives the page a second. It may also settle the
  // matter alone, so a missing button is no failure.
  await expect(async () => {
    if (await again.isVisible()) await again.click({ timeout: 500 });
    await expect(apply).toBeVisible({ timeout: 1000 });
  }).toPass();
  // One card from each of the two orders; a third would mean that the double click or the reload
  // had ordered again.
  await expect(cards(page).filter({ hasText: place })).toHaveCount(2);
  await openCatalogue(page);
});

// Both tabs belong to one browser context and see the same basket. First an order by card is in
// doubt in both, then one without a card.
test('what one tab has ordered, another tab does not offer again', async ({ page, platform, signIn }) => {
  const place = 'Vignette de résident, secteur B';
  const other = await page.context().newPage();
  const news = other.getByText('Your order was placed in another tab');
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  await platform.control.courtesies({ historyLag: 5000 });
  await platform.control.fail({ path: '/payments', method: 'POST', status: 0, late: true });
  await payByCard(page);
  await expect(button(page, 'Check again')).toBeVisible();
  await other.goto('/parking-permit');
  await expect(other.getByRole('region', { name: 'Your request' })).toContainText('Vignette de commerçant');
  // The payment is not listed yet, so the second tab has to stay in doubt just like the first.
  await button(other, 'Check again').click();
  await expect(other.getByText('We do not know yet whether').first()).toBeVisible();
  await expect(async () => {
    if (await button(page, 'Check again').isVisible())
      await button(page, 'Check again').click({ timeout: 500 });
    await expect(cards(page)).toHaveCount(6, { timeout: 1000 });
  }).toPass();
  // Nothing was pressed in the second tab since: the news has to reach it from the first.
  await expect(news).toBeVisible();
  await expect(cards(other).filter({ hasText: 'commerçant' })).toHaveCount(2);
  await openCatalogue(other);
  expect(await platform.control.charges()).toHaveLength(1);

  // Nor does it stay in doubt about an order without a card.
  const doubt = other.getByText('We do not know whether your order arrived');
  // Holds the order back until the second tab has loaded and shown its doubt, then lets it
  // through. This fixes the order of events without relying on a delay.
  await page.route(/api\/nuvikpermit$/, async (route) => {
    if (route.request().postData()?.includes('"paymentAccepted"')) {
      await other.goto('/parking-permit');
      await expect(doubt).toBeVisible();
    }
    await route.fallback();
  });
  await openCatalogue(page);
  await select(page, place, 'Liste d’attente');
  await button(page, 'Order permits').click();
  await expect(cards(page).filter({ hasText: place })).toHaveCount(1);
  await expect(news).toBeVisible();
  // Once the first tab has its answer, the doubt must give way to the news here too.
  await expect(doubt).toBeHidden();
  await expect(cards(other).filter({ hasText: place })).toHaveCount(1);
});

test('a declined card leaves the basket for another', async ({ page, platform, signIn }) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  await button(page, 'Order permits').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  const checkout = page.getByRole('dialog', { name: 'Pay Permit' });
  // The account's own card is put aside for one that is declined; the second attempt below goes
  // back to the card offered by itself.
  await checkout.getByRole('button', { name: 'Use other card' }).click();
  await fillCard(page, cardNumbers.declined);
  await checkout.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('please contact your banking institution')).toBeVisible();
  await expect(checkout).toBeHidden();
  // Begins again at "Order permits", because the refusal has closed the checkout and left the
  // basket as it was.
  await payByCard(page);
  await expect(cards(page).last()).toContainText('Vignette de commerçant');
  expect(await platform.control.charges()).toHaveLength(1);
});

test('the basket ends after fifteen minutes, and waiting for a place costs nothing', async ({
  page,
  platform,
  signIn,
}) => {
  await page.clock.install();
  await signIn('/parking-permit', { town: 'LORIMONT' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  await page.clock.fastForward('10:00');
  await select(page, 'Vignette de résident, secteur B', 'Liste d’attente');
  // Ten of the fifteen minutes are gone, so about five remain. Adding a second permit must not
  // start the time anew.
  await expect(page.getByRole('timer')).toContainText(/0[45]:\d\d/);
  await page.clock.fastForward('05:00');
  await expect(page.getByText('The time has expired')).toBeVisible();
  await expect(page.getByText('No options selected')).toBeVisible();

  // A new basket with its own fifteen minutes, holding nothing but a place on the waiting list.
  await select(page, 'Vignette de résident, secteur B', 'Liste d’attente');
  await expect(page.getByRole('region', { name: 'Your request' })).toContainText("En file d'attente");
  // An order that is on its way at the end is still carried out.
  await platform.control.delay({ path: '/api/nuvikpermit', method: 'POST', ms: 3000, times: 2 });
  // Ordered at 14:30; the next jump leads to 15:10, past the end, while the delayed calls are
  // still under way.
  await page.clock.fastForward('14:30');
  await button(page, 'Order permits').click();
  await page.clock.fastForward('00:40');
  await expect(cards(page).last()).toContainText("Liste d'attente");
  expect(await platform.control.charges()).toEqual([]);
});

test('an employee pays an annual permit from the pay', async ({ page, platform, signIn }) => {
  await signIn('/parking-permit', marc);
  await button(page, 'Apply for new permit').click();
  // The offer to edit the linked account comes up first and is declined, which must not block the
  // application.
  await page
    .getByRole('dialog', { name: 'Edit linked account' })
    .getByRole('button', { name: 'Cancel' })
    .click();
  await button(page, 'Select : Zone VERTE').click();
  await page.getByText('FJK 220 | Ford').click();
  await page.getByText('I understand and agree').click();
  await button(page, 'Confirm').click();

  await expect(page.getByRole('region', { name: 'Your request' })).toContainText('FJK 220');
  await button(page, 'Order permits').click();
  const options = page.getByRole('dialog', { name: 'Confirmation' });
  await options.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Prélèvement sur le salaire' }).click();
  await expectAccessible(page);
  await options.getByRole('button', { name: 'Confirm' }).click();
  const payroll = page.getByRole('dialog', { name: 'Prélèvement sur le salaire' });
  // Ten instalments of 40.00 $, or 400.00 $ in all.
  await payroll.getByText('10 versements').click();
  await expect(payroll).toContainText('40.00$ à chaque');
  await payroll.getByRole('button', { name: 'Confirm' }).click();

  await expect(cards(page)).toHaveCount(4);
  await expect(cards(page).last()).toContainText('Demandé');
  expect(await platform.control.charges()).toEqual([]);
  const calls = await platform.control.log('/api/qoraPermit', 'outside');
  // Looks for one call with these values among all that were logged; entries without a body become
  // undefined and do not match. The number of instalments is sent as text.
  expect(calls.map(({ body }) => (body as { params?: object } | undefined)?.params)).toContainEqual(
    expect.objectContaining({
      action: 'paymentAccepted',
      paymentOption: 'Prélèvement sur le salaire',
      prelevement: '10',
      periode: 'Annuel',
    }),
  );
});

// Pays one permit by card, with the confirmation lost, and renews another at the counter. The
// second must add nothing to the charges.
test('a requested permit is paid by card, a renewal at the counter', async ({ page, platform, signIn }) => {
  await signIn('/parking-permit', marc);
  const [toPay, toRenew] = [
    cards(page).filter({ hasText: 'JAUNE' }),
    cards(page).filter({ hasText: 'VERTE' }),
  ];
  await toPay.getByRole('button', { name: 'Details' }).click();
  await expectAccessible(page);
  await button(page, 'Payer').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  // A permit requested earlier is confirmed with a different action than a new order, so this is
  // the one to lose.
  await lose(page, 'checkOutWaitingList', 'request');
  await fillCard(page, cardNumbers.visa);
  await button(page, 'Pay now').click();
  await expect(page.getByRole('dialog').getByText('Your card was charged')).toBeVisible();
  await button(page, 'Close').last().click();
  // The vendor has not been told yet, so the card still says that payment is awaited, although the
  // money is taken.
  await expect(toPay).toContainText('En attente de paiement');
  await toPay.getByRole('button', { name: 'Details' }).click();
  // Paying must no longer be possible here; only the confirmation is offered.
  await expect(button(page, 'Payer')).toBeHidden();
  await button(page, 'Confirm the order').click();
  await expect(toPay).toContainText('Actif');
  expect(await platform.control.charges()).toMatchObject([{ totalAmount: 520, totalTaxAmount: 77.87 }]);

  await toRenew.getByRole('button', { name: 'Renewal' }).click();
  await expect(page.getByRole('dialog')).toContainText('400.00 $');
  await button(page, 'Payer').click();
  const options = page.getByRole('dialog', { name: 'Confirmation' });
  await options.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Payer au comptoir' }).click();
  await options.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog', { name: 'En personne' })).toBeVisible();
  // Leaving the last dialog with Escape must order nothing and return the focus to the button it
  // came from. The Enter below depends on that focus.
  await page.keyboard.press('Escape');
  await expect(button(page, 'Payer')).toBeFocused();
  await page.keyboard.press('Enter');
  await options.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Payer au comptoir' }).click();
  await options.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('dialog', { name: 'En personne' }).getByRole('button', { name: 'Confirm' }).click();
  await expect(toRenew.getByRole('button', { name: 'Renewal' })).toBeHidden();
  expect(await platform.control.charges()).toHaveLength(1);
});

test('a renewal paid by card is charged once, even when the page is reloaded', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  const renewal = button(page, 'Renewal');
  // Waits until the permits are loaded, so that the failure armed next hits the question about the
  // price and not the loading.
  await expect(renewal).toBeVisible();
  await platform.control.fail({ path: '/api/nuvikpermit', method: 'POST', status: 503 });
  await renewal.click();
  // Nobody pays before the new price is known.
  await expect(button(page, 'Payer')).toHaveAttribute('aria-disabled', 'true');
  await button(page, 'Try again').click();
  await expect(page.getByRole('dialog')).toContainText('95.00 $');
  await button(page, 'Payer').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  const checkout = page.getByRole('dialog', { name: 'Pay Permit' });
  await expect(checkout).toContainText('95.00');
  // A renewal has its own confirming action; losing it leaves a paid renewal that the vendor knows
  // nothing about.
  await lose(page, 'addRenewPermit', 'request');
  await checkout.getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByRole('dialog').getByText('Your card was charged')).toBeVisible();

  await page.reload();
  // After the reload the renewal is opened from its card again and must remember the payment
  // instead of offering a new one.
  await renewal.click();
  await expect(page.getByRole('dialog')).toContainText('Your card was charged');
  await expect(button(page, 'Payer')).toBeHidden();
  await button(page, 'Confirm the order').click();
  await expect(renewal).toBeHidden();
  expect(await platform.control.charges()).toMatchObject([{ totalAmount: 95, totalTaxAmount: 14.23 }]);
});

test('a renewal that costs nothing needs no card', async ({ page, platform, signIn }) => {
  // Answers the price question and the renewal itself; other calls go on to the platform. A
  // request without a body counts as one without an action.
  await page.route(/api\/nuvikpermit$/, async (route) => {
    const { params } = (route.request().postDataJSON() ?? {}) as { params?: { action: string } };
    if (params?.action === 'getPermitRenewalInfo')
      return route.fulfill({ json: { validFrom: '2027-01-01', validTo: '2027-12-31', price: '0.00' } });
    if (params?.action === 'addRenewPermit') return route.fulfill({ json: {} });
    return route.fallback();
  });
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await button(page, 'Renewal').click();
  await expect(page.getByRole('dialog')).toContainText('0.00 $');
  await button(page, 'Payer').click();
  await page.getByRole('dialog', { name: 'Confirmation' }).getByRole('button', { name: 'Confirm' }).click();
  await expect(button(page, 'Renewal')).toBeHidden();
  // The end date comes from the made-up price answer. The renewal never reaches the platform, and
  // its own answer is empty, so the page has to carry the date over to the card.
  await expect(cards(page).filter({ hasText: '2027-12-31' })).toContainText('Actif');
  expect(await platform.control.charges()).toEqual([]);
});

// Leaves for the profile in the middle of ordering and comes back through the menu; the basket
// must still hold the permit.
test('the address is corrected without losing the basket', async ({ page, signIn }) => {
  await signIn('/parking-permit', { town: 'TESSALOUP' });
  await openCatalogue(page);
  await select(page, 'Vignette de commerçant');
  await button(page, 'Order permits').click();
  await expect(page.getByText('42 #3 avenue des Érables, Lorimont, Québec, G1R 2K8')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Edit Address').click();
  await expect(page).toHaveURL(/profile/);
  await page.getByRole('menuitem', { name: 'Parking permits' }).click();
  await expect(page.getByRole('region', { name: 'Your request' })).toContainText('Vignette de commerçant');
});

test('an outside portal is told who the citizen is, at each load once', async ({ page, signIn }) => {
  await signIn('/pgpermit', { town: 'ORLAC' });
  // The portal is a page of its own inside a frame, so its content has to be read through the
  // frame. The checks look there for what has been handed over.
  const portal = page.frameLocator('iframe');
  await expect(portal.locator('#received')).toContainText('"Email": "camille.gagnon@example.com"');
  await expect(portal.locator('#received')).toContainText('"IsFromTamsel": true');
});
