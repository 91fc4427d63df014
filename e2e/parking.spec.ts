/*
 * Drives the parking pages in a browser and holds what the citizen sees against what the platform
 * has recorded as charged. The usual path is to sign in, choose a zone or a space, confirm, choose
 * a time, accept the terms and pay by card or from the balance. Small helpers at the top work the
 * lists, buttons and terms, while longer sequences are closures inside the test that needs them.
 * Faults and delays are armed through platform.control shortly before the step they should hit, so
 * the order of those lines matters. The checks on charges() then show whether money moved once,
 * twice or not at all.
 */
import type { Locator, Page } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { leavePage } from './support/shell';
import { expect, expectAccessible, logIn, test } from './support/test';

/**
 * Names the two fields of a charged item that the first test compares; the cast there gives the
 * items this shape.
 */
interface Period {
  start: string;
  end: string;
}

/**
 * The option is matched exactly because a plain name matches any part of a label: "2 hours" would
 * also fit "12 hours", and a click on two matches fails.
 */
const choose = async (page: Page, list: string, option: string): Promise<void> => {
  await page.getByRole('combobox', { name: list }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
};

/**
 * Exact matching keeps "Parking" apart from "Pay parking". A locator can stand in for the page to
 * search one dialog alone, which is needed where the page behind it has a button of the same name,
 * as with "Free up".
 */
const press = (page: Page | Locator, name: string) => page.getByRole('button', { name, exact: true }).click();

const acceptTerms = (page: Page) => page.getByText('I understand and agree').click();

// Follows one purchase from the empty form to an extension, with a missing consent, a declined
// card and an expired sign-in on the way.
test('parks by card, a second one after a refusal, and extends', async ({ page, platform, signIn }) => {
  // The clock has to be replaced before the page loads, so that its timers run on the one that
  // fastForward moves later.
  await page.clock.install();
  await signIn('/parking');
  await expect(page.getByLabel('Plate number')).toHaveValue('H42KLM');
  await press(page, 'Confirm');
  await expect(page.getByText('Select parking zone').last()).toBeVisible();
  await expectAccessible(page);
  // Changes the car from the preselected H42KLM; the charge checked further down must carry the
  // other plate, FGT981.
  await page.getByLabel('Plate number').click();
  await page.getByRole('option', { name: 'toyota RAV4' }).click();
  await choose(page, 'Parking zone', 'Centre-ville');
  await press(page, 'Confirm');

  await choose(page, 'Parking time', '2 hours');
  await expect(page.getByText('The rate is 3.00 $ per hour')).toBeVisible();
  // Two hours at 3.00 $ make 6.00 $, and the page asks 0.52 $ more; the total must appear in both
  // places that show it.
  await expect(page.getByText('6.52 $')).toHaveCount(2);
  // Pressed on purpose before the terms are accepted: instead of a payment, the checkbox gets an
  // error as its description and takes the focus.
  await press(page, 'Pay with Credit card');
  const terms = page.getByRole('checkbox', { name: /terms and conditions/ });
  await expect(terms).toHaveAccessibleDescription('Please accept the terms and conditions');
  await expect(terms).toBeFocused();
  await acceptTerms(page);
  // The paid time begins at the payment.
  await page.clock.fastForward('10:00');
  await expectAccessible(page);
  await press(page, 'Pay with Credit card');

  // A locator is looked up anew at each use, so this one serves the declined try, the second try
  // and the extension.
  const dialog = page.getByRole('dialog', { name: 'Pay parking' });
  await fillCard(page, cardNumbers.declined);
  await press(dialog, 'Pay now');
  await expect(page.getByText('The card was declined.')).toBeVisible();
  // The refusal closes the dialog, so the second try starts from the form again. The terms are not
  // clicked a second time, as that click would take the consent back.
  await expect(dialog).toBeHidden();
  await press(page, 'Pay with Credit card');
  await fillCard(page, cardNumbers.visa);
  await press(dialog, 'Pay now');

  await expect(page.getByRole('heading', { name: 'Active Parking(s)' })).toBeVisible();
  // Accepts the full two hours or up to a minute less. Had the time run from the choice instead of
  // the payment, the ten minutes skipped above would leave about 01:50.
  await expect(page.getByRole('timer')).toHaveText(/01:59:\d\d|02:00:00/);
  await expectAccessible(page);
  const charges = await platform.control.charges();
  // Matching against a list also compares its length, so this proves that the declined card left
  // no charge behind.
  expect(charges).toMatchObject([{ totalAmount: 6.52, items: [{ licensePlate: 'FGT981' }] }]);

  await press(page, 'Extend');
  await choose(page, 'Parking time', '1 hour');
  await expect(page.getByText('3.25 $')).toHaveCount(2);
  await acceptTerms(page);
  // The sign-in has expired while the page stood open.
  await platform.control.expireTokens({ accessOnly: true });
  // No login step follows, so the payment has to go through although the access token has just
  // expired.
  await press(page, 'Pay with Credit card');
  await fillCard(page, cardNumbers.master);
  await press(dialog, 'Pay now');
  // The extension is listed as a parking of its own beside the first one, hence two timers.
  await expect(page.getByRole('timer')).toHaveCount(2);
  // Its next hour would be paid twice.
  await expect(page.getByRole('button', { name: 'Extend', disabled: true })).toHaveCount(2);
  // Takes the first item of each charge, in the order in which charges() returns them: the first
  // purchase, then its extension.
  const items = (await platform.control.charges()).map(({ items }) => (items as Period[])[0]);
  // The added hour must start exactly where the paid time ends, with neither a gap nor an overlap.
  expect(items[1]?.start).toBe(items[0]?.end);

  await page.goto('/payments');
  await expect(page.getByText('Street parking').first()).toBeVisible();
});

// Fails the same endpoint at two moments: before the card dialog opens, when nothing can have been
// charged, and after "Pay now", when the outcome is unknown. The two cases need different
// messages.
test('charges no card without the vendor’s checkout, and never invites to pay twice', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/parking');
  // The optional step runs after all choices and right before the press, so that a fault good for
  // one request is not used up by an earlier one.
  const openCheckout = async (prepare?: () => Promise<unknown>) => {
    await choose(page, 'Parking zone', 'Centre-ville');
    await press(page, 'Confirm');
    await choose(page, 'Parking time', '1 hour');
    await acceptTerms(page);
    await prepare?.();
    await press(page, 'Pay with Credit card');
  };
  await openCheckout(() =>
    platform.control.fail({ path: '/api/vesk', method: 'POST', status: 500, times: 1 }),
  );
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  // After a plain failure the citizen stays on the payment step and may try again.
  await expect(page.getByRole('heading', { name: 'Parking payment' })).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await platform.control.charges()).toEqual([]);

  // An answer that got lost may have been a yes: nobody is invited to pay twice.
  await openCheckout();
  // The card is filled in before the fault is armed, because the dialog has to open undisturbed
  // and only the payment itself should fail.
  await fillCard(page, cardNumbers.visa);
  await platform.control.fail({ path: '/api/vesk', method: 'POST', status: 503, times: 1 });
  await press(page.getByRole('dialog'), 'Pay now');
  await expect(page.getByText('We could not confirm the payment.')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
});

// The form is completed first and then left standing for 70 minutes, longer than the hour being
// bought. The check therefore has to happen at the press, not when the time was chosen.
test('sells no time that has passed', async ({ page, signIn }) => {
  await page.clock.install();
  await signIn('/parking', { email: 'marc.tremblay@example.com' });
  await page.getByRole('button', { name: 'Extend' }).first().click();
  await choose(page, 'Parking time', '1 hour');
  await acceptTerms(page);
  await page.clock.fastForward('01:10:00');
  await press(page, 'Pay with Credit card');
  await expect(page.getByText('has already passed')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Active Parking(s)' })).toBeVisible();
  // No card dialog may open for a period that is already over.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

// Two slow payments are left behind while they run: one meets a second purchase by the same
// citizen, the other a change of citizen.
test('makes one payment at a time, each in the name of who pays', async ({ page, platform, signIn }) => {
  const openCheckout = async (number: string) => {
    await page.getByRole('menuitem', { name: 'Street parking' }).click();
    const another = page.getByRole('button', { name: 'Pay parking' });
    const space = page.getByLabel('Parking space');
    // The page opens either on the list of running parkings or directly on the form. isVisible
    // does not wait, so one of the two has to be there before it is asked.
    await another.or(space).first().waitFor();
    if (await another.isVisible()) await another.click();
    await space.fill(number);
    await space.press('Enter');
    await press(page, 'Confirm');
    await choose(page, 'Parking time', '2 hours');
    await acceptTerms(page);
  };
  const payNow = () => press(page.getByRole('dialog', { name: 'Pay parking' }), 'Pay now');
  const charges = () => platform.control.charges();

  await signIn('/vehicles', { town: 'TESSALOUP' });
  await openCheckout('112');
  await press(page, 'Pay with Credit card');
  await platform.control.delay({ path: '/api/vesk', method: 'POST', ms: 8000 });
  await payNow();
  // Leaving must not cancel the payment: its charge is still expected to arrive below.
  await leavePage(page);
  await openCheckout('113');
  await press(page, 'Pay with Credit card');
  await expect(page.getByText('Another payment is still under way')).toBeVisible();
  // Still empty at this point: the delayed payment for space 112 has not been booked, and the
  // refused press for 113 has not started one.
  expect(await charges()).toEqual([]);
  // The delay alone takes 8 seconds, which is longer than the usual 5 seconds an expectation
  // waits, so the limit is raised to 15.
  await expect.poll(charges, { timeout: 15_000 }).toHaveLength(1);

  // The vendor agrees only when the next citizen is there.
  await platform.control.delay({ path: '/api/vesk', method: 'POST', ms: 8000 });
  await press(page, 'Pay with Credit card');
  await payNow();
  await leavePage(page);
  await page.getByRole('menuitem', { name: 'Log out' }).first().click();
  await logIn(page, 'marc.tremblay@example.com');
  // The second citizen must be fully signed in before the charges are counted; otherwise the next
  // line would not show that the payment was still open at that moment.
  await expect(page.getByRole('menuitem', { name: 'My vehicles' })).toBeVisible();
  expect(await charges()).toHaveLength(1);
  await expect.poll(charges, { timeout: 15_000 }).toHaveLength(2);
});

// Goes through two refused space numbers, a purchase from the balance and an early release whose
// first try fails.
test('parks by space number from the balance, and frees the rest', async ({ page, platform, signIn }) => {
  await signIn('/parking', { town: 'TESSALOUP' });
  const space = page.getByLabel('Parking space');
  await space.fill('A12');
  await space.press('Enter');
  await press(page.getByRole('dialog', { name: 'Erreur' }), 'OK');
  // Waits until the message is gone, since an open dialog would stand in the way of the next
  // input.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await space.fill('999');
  await space.press('Enter');
  await press(page.getByRole('dialog', { name: 'Erreur' }), 'OK');
  await expect(page.getByText('Parking is not available')).toBeVisible();

  await space.fill('112');
  await space.press('Enter');
  await press(page, 'See description');
  await expect(page.getByText('Maximum time 4h')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Confirm');
  await choose(page, 'Parking time', '2 hours');
  // By card the two hours cost 6.22 $; from the balance the charge further down is a plain 6.
  await expect(page.getByText('6.22 $')).toHaveCount(2);
  await page.getByText('Use prepaid parking.').click();
  await expect(page.getByText('Prepaid parking available 18.50 $')).toBeVisible();
  await acceptTerms(page);

  await press(page, 'Reserve my parking');
  await press(page.getByRole('dialog', { name: 'Use prepaid parking?' }), 'Confirm');
  await expect(page.getByRole('timer')).toBeVisible();
  const charges = await platform.control.charges();
  expect(charges).toMatchObject([{ paymentMethodType: 'PREPAID', totalAmount: 6 }]);
  // The parking is tied to the space, so no plate may be recorded with it.
  expect(charges[0]).not.toHaveProperty('items.0.licensePlate');

  await platform.control.fail({ path: '/api/vesk', method: 'DELETE', status: 500, times: 1 });
  await press(page, 'Free up');
  const question = page.getByRole('dialog', { name: 'Free up parking?' });
  await press(question, 'Free up');
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  // The question stays open after the failure, so the same button can simply be pressed again.
  await press(question, 'Free up');
  await expect(space).toBeVisible();
  // The 18.50 $ shown before the purchase plus the 6.00 $ charged make 24.50 $, so the whole
  // amount has come back.
  await expect(page.getByText('24.50 $')).toBeVisible();
  // Two presses lead to two DELETE calls, of which the first failed, but to a single release on
  // the payment side. A second release would give the money back twice.
  expect(await platform.control.log('/payments/parking/release')).toHaveLength(1);
  const releases = await platform.control.log('/api/vesk', 'outside');
  expect(releases.filter(({ method }) => method === 'DELETE')).toHaveLength(2);
});

/** Two ways to pay in the same town, and the request that moves the money. */
const ways = [
  {
    name: 'by card',
    request: 'payment',
    // Paying by card needs no preparation; the shared test awaits the result either way, and
    // awaiting undefined is harmless.
    prepare: () => undefined,
    ask: (page: Page) => press(page, 'Pay with Credit card'),
    // Not reached while an earlier payment is in doubt.
    confirm: (page: Page) => press(page.getByRole('dialog', { name: 'Pay parking' }), 'Pay now'),
  },
  {
    name: 'from the balance',
    request: 'parking/zone/112/permit',
    prepare: (page: Page) => page.getByText('Use prepaid parking.').click(),
    ask: async (page: Page) => {
      await press(page, 'Reserve my parking');
      await press(page.getByRole('dialog', { name: 'Use prepaid parking?' }), 'Confirm');
    },
    // The question about the balance is already answered in ask, so nothing is left to confirm
    // here.
    confirm: () => undefined,
  },
];

// Runs the same story for both ways. Three rounds of choosing lead to two charges: the first loses
// its answer, the second is cut off by a reload, and the third must find the second instead of
// buying again.
for (const { name, request, prepare, ask, confirm } of ways) {
  test(`parks once ${name}, whatever becomes of the answer`, async ({ page, platform, signIn }) => {
    // Triples the time limit, as the 12-second delay and the repeated presses would eat up most of
    // a normal one.
    test.slow();
    const choose2Hours = async () => {
      const another = page.getByRole('button', { name: 'Pay parking' });
      const space = page.getByLabel('Parking space');
      await another.or(space).first().waitFor();
      if (await another.isVisible()) await another.click();
      await space.fill('112');
      await space.press('Enter');
      await press(page, 'Confirm');
      await choose(page, 'Parking time', '2 hours');
      await acceptTerms(page);
      await prepare(page);
    };
    const charges = () => platform.control.charges();
    const citizen = (await platform.control.profileOf())?._id;
    // The full path is spelled out so that the faults hit the paying request alone and no other
    // call to the vendor.
    const path = `/api/vesk/user/${citizen}/organisation/Tessaloup/${request}`;
    const sent = () => platform.control.log(path, 'outside');
    const parkings = page.getByRole('timer');
    const doubt = page.getByText('We could not confirm the payment.');

    await signIn('/parking', { town: 'TESSALOUP' });
    await choose2Hours();
    // The page finds out by itself.
    await platform.control.fail({ path, status: 0, late: true });
    await ask(page);
    await confirm(page);
    // Nobody presses anything here: the page has to look up the lost payment and show the parking
    // by itself.
    await expect(parkings).toHaveCount(1);
    await expect(doubt).toBeHidden();
    expect(await charges()).toHaveLength(1);

    await choose2Hours();
    await platform.control.delay({ path, ms: 12_000 });
    await ask(page);
    await confirm(page);
    // The log already holds the request of the first round, so two entries mean that the delayed
    // one has left. Reloading earlier could stop it before it was sent.
    await expect.poll(sent).toHaveLength(2);
    await page.reload();
    await choose2Hours();
    // Only ask is called, because with a payment in doubt no card dialog appears that could be
    // confirmed.
    await ask(page);
    await expect(doubt).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);

    // The choices are still there, and each press looks again.
    const found = page.getByText('Your earlier payment for the zone 112 went through.');
    // Repeats press and look until the delayed payment turns up. The short inner limit matters:
    // with a long one, a single press would wait for news that only a new press can bring.
    await expect(async () => {
      await ask(page);
      await expect(found).toBeVisible({ timeout: 2000 });
    }).toPass();
    await expect(parkings).toHaveCount(2);
    expect(await charges()).toHaveLength(2);
  });
}

// The vendor's list lags ten minutes behind, so a finished purchase is missing from it. The page
// has to remember its own payments, yet must not hold up another car.
test('sells nothing twice that the vendor lists late, and all else meanwhile', async ({
  page,
  platform,
  signIn,
}) => {
  // Goes only as far as asking for the card dialog; payByCard finishes the purchase. They are
  // separate because some presses below must not lead to a dialog.
  const payNow = async (minutes = '1 hour') => {
    await choose(page, 'Parking time', minutes);
    await acceptTerms(page);
    await press(page, 'Pay with Credit card');
  };
  const payByCard = async () => {
    await fillCard(page, cardNumbers.visa);
    await press(page.getByRole('dialog', { name: 'Pay parking' }), 'Pay now');
  };
  const chooseZone = async () => {
    await choose(page, 'Parking zone', 'Centre-ville');
    await press(page, 'Confirm');
  };
  const parkings = page.getByRole('timer');
  const paidEarlier = page.getByText('Your earlier payment for the zone Centre-ville went through.');
  const charges = async () => (await platform.control.charges()).length;

  await platform.control.courtesies({ historyLag: 600_000 });
  await signIn('/parking');
  await chooseZone();
  await payNow();
  await payByCard();
  await expect(parkings).toHaveCount(1);
  await press(page, 'Pay parking');
  await chooseZone();
  // Same car, same zone and same hour as just paid: the page answers with the earlier payment and
  // charges nothing.
  await payNow();
  await expect(paidEarlier).toBeVisible();
  expect(await charges()).toBe(1);

  // More time, whose answer gets lost.
  await press(page, 'Extend');
  await payNow('2 hours');
  await platform.control.fail({ path: '/api/vesk', method: 'POST', status: 0, late: true });
  await payByCard();
  await expect(page.getByText('Please wait two minutes, then press the button again')).toBeVisible();
  await press(page, 'Pay with Credit card');
  // The chosen time survives the unsuccessful press, and the count stays at two: the first hour
  // and the extension whose answer was lost.
  await expect(page.getByRole('combobox', { name: 'Parking time' })).toHaveText('2 hours');
  expect(await charges()).toBe(2);

  // Another car does not wait for that.
  await press(page, 'Parking');
  await press(page, 'Pay parking');
  await page.getByLabel('Plate number').click();
  await page.getByRole('option', { name: 'toyota RAV4' }).click();
  await chooseZone();
  await payNow();
  await payByCard();
  // The first car's hour and the second car's; the extension in doubt is not shown yet.
  await expect(parkings).toHaveCount(2);

  // With the lag gone, a reload is enough to find the extension: three timers for three charges.
  await platform.control.courtesies({ historyLag: 0 });
  await page.reload();
  await expect(paidEarlier).toBeVisible();
  await expect(parkings).toHaveCount(3);
  expect(await charges()).toBe(3);
});

// This town's pages are in French. The first zone shows its rules on demand; the second ends in a
// message instead of a payment.
test('shows the rules of a zone, and says when parking is free', async ({ page, signIn }) => {
  await signIn('/parking', { town: 'ORLAC' });
  await expect(page.getByText('Véhicule: H42KLM')).toBeVisible();
  await press(page, 'Payer un stationnement');
  await choose(page, 'Zone de stationnement', 'Rue des Forges');
  await press(page, 'Voir la description');
  await expect(page.getByText('Samedi, 9 h à 17 h')).toBeVisible();
  await expect(page.getByText('Ancienne zone 4')).toBeHidden();
  await expectAccessible(page);

  await choose(page, 'Zone de stationnement', 'Parc des Forges');
  await press(page, 'Réserver');
  await press(page.getByRole('dialog', { name: 'Stationnement gratuit!' }), 'Merci');
  await expect(page.getByText('Le stationnement est gratuit en ce moment')).toBeVisible();
});

test('sells the university’s day with a promotion, and gives it away with another', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/parking', { town: 'QORA' });
  await press(page, 'Confirm');
  await choose(page, 'Parking time', '24 heures');
  await expect(page.getByText('10.26 $')).toHaveCount(2);
  await acceptTerms(page);
  await page.getByLabel('Discount').fill('rentree20');
  await page.getByLabel('Discount').press('Enter');
  // A fifth off 10.26 $ leaves 8.208 $, rounded to 8.21 $.
  await expect(page.getByText('8.21 $')).toHaveCount(2);
  // Enter in the discount field applies the code and must not start the purchase as well.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByLabel('Discount').fill('GRATUIT');
  // The second code is applied by leaving the field, the other way besides Enter.
  await page.getByLabel('Discount').blur();
  await press(page, 'Réserver mon stationnement');
  // A full day may read 00:00:00 before the first second has passed; after that it starts with
  // 23:59.
  await expect(page.getByRole('timer')).toHaveText(/23:59:\d\d|00:00:00/);
  expect(await platform.control.charges()).toMatchObject([{ paymentMethodType: 'FREE', totalAmount: 0 }]);
});

test('gives residents their first hour, and a free day once', async ({ page, platform, signIn }) => {
  await signIn('/parking');
  await choose(page, 'Parking zone', 'Place du Marché');
  await press(page, 'Confirm');
  await choose(page, 'Parking time', '2 hours');
  // Two hours at 3.00 $ make 6.00 $, from which the first hour is taken off.
  await expect(page.getByText('6.00 - 3.00 $')).toBeVisible();
  await press(page, 'Parking');

  const openZone = async () => {
    await choose(page, 'Parking zone', 'Hauteurs-du-Moulin');
    await press(page, 'Confirm');
  };
  await openZone();
  // The free day is already selected when the form opens; nobody has chosen it.
  await expect(page.getByRole('combobox', { name: 'Parking time' })).toHaveText('Journee Gratuite');
  await acceptTerms(page);
  await press(page, 'Reserve my parking');
  await press(page.getByRole('dialog'), 'Confirm');
  await expect(page.getByText('Expires at 21:00')).toBeVisible();
  expect(await platform.control.charges()).toMatchObject([{ paymentMethodType: 'FREE' }]);

  await press(page, 'Pay parking');
  await openZone();
  await choose(page, 'Parking time', '2 hours');
  // On the second visit the same zone has its price again, 4.25 $ for two hours.
  await expect(page.getByText('4.25 $')).toHaveCount(2);
});
