/*
 * Walks through the profile, its saved cards and the deletion of the account, and compares what
 * the page shows with what the platform has stored. Many tests first slow down or break a certain
 * request through platform.control, and then act while it is under way. Such a setting must come
 * before the press that sends the request. Reloads separate what was really saved from what the
 * page merely remembers.
 */
import type { Locator } from '@playwright/test';
import { cardNumbers, fillCard } from './support/cards';
import { leavePage, mainMenu } from './support/shell';
import { expect, expectAccessible, logIn, test } from './support/test';

test('saves the profile, and keeps what was typed since', async ({ page, platform, signIn }) => {
  await signIn('/profile', { email: 'hugo.morel@example.com' });
  await expect(page.getByRole('heading', { name: 'My profile', level: 1 })).toBeVisible();
  await expectAccessible(page);
  const before = await platform.control.profileOf('Hugo');
  // Makes sure that there are addresses to lose, since the comparison at the end checks that the
  // save left them alone.
  expect(before?.addresses).toHaveLength(2);

  const phone = page.getByLabel('Main phone number');
  await phone.fill('418 555');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Enter a valid phone number')).toBeVisible();
  // The failed check has to lead the citizen to the field at fault.
  await expect(phone).toBeFocused();
  await expectAccessible(page);

  await phone.fill('4185550199');
  // Keeps the save under way for 800 ms, so that the first name is typed before its answer comes.
  await platform.control.delay({ path: '/profile', method: 'PATCH', ms: 800 });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByLabel('First name').fill('Hugo-Paul');
  await expect(page.getByText('Success!')).toBeVisible();
  // The answer still carries the old name; taking it over whole would undo the typing.
  await expect(page.getByLabel('First name')).toHaveValue('Hugo-Paul');
  await expect(page.getByText("Don't forget to save your changes.")).toBeVisible();

  // The platform has the new number in its own format, 4185550199 as (418) 555-0199, and
  // everything else as before, including the old first name.
  expect(await platform.control.profileOf('Hugo')).toMatchObject({ ...before, phone: '(418) 555-0199' });
});

test('a save hears its own answer, whatever else is saved meanwhile', async ({ page, platform, signIn }) => {
  await signIn('/profile');
  // Found in both languages, because the language changes while the form is in use.
  const email = page.getByLabel(/^(Email|Courriel)$/);
  await email.fill('marc.tremblay@example.com');
  await page.getByLabel('Confirm Email').fill('marc.tremblay@example.com');
  await platform.control.delay({ path: '/profile', method: 'PATCH', ms: 800 });
  // The change of language is a save of its own, made at about the same time as that of the form.
  // Its success must not be reported as the success of the address, which is refused.
  await page.getByRole('button', { name: 'fr', exact: true }).click();
  // Found by its type, since its label may be in either language by now.
  await page.locator('form button[type=submit]').click();
  await expect(page.locator('.toast-error')).toBeVisible();
  await expect(page.getByText(/^(Success!|Succès !)$/)).toHaveCount(0);
  await expect(email).toHaveValue('marc.tremblay@example.com');
});

test('a language chosen while the profile loads stays, as does what another tab changed', async ({
  page,
  platform,
  signIn,
}) => {
  // Reads the stored profile anew at each call, so it can be polled.
  const stored = async () => (await platform.control.peek()).people[0].profile;
  await signIn('/profile');
  await expect(page.getByLabel('First name')).toHaveValue('Camille');
  // Leaves 1500 ms in which the language is chosen before the profile, with its old language,
  // arrives.
  await platform.control.delay({ path: '/profile', method: 'GET', ms: 1500 });
  await page.reload();
  await page.getByRole('button', { name: 'fr', exact: true }).click();
  // The filled field shows that the profile has loaded; only then does the language prove to have
  // survived it.
  await expect(page.getByLabel('Prénom')).toHaveValue('Camille');
  await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
  const { _id, preferences } = await stored();
  expect(preferences.language).toBe('fr');

  const remaining = preferences.organisations.filter(({ tag }) => tag !== 'KESTRIN');
  // A request made outside the page does not get the page's token by itself, so it is read from
  // storage and sent along.
  const accessToken = await page.evaluate(
    () => JSON.parse(localStorage.getItem('nuvik-auth') ?? '{}').accessToken,
  );
  // Stands for the other tab: the organisation goes without this page hearing of it.
  const removal = await page.request.delete(
    `${platform.gateway}/profile/${_id}/preferences/organisation/KESTRIN`,
    { headers: { Authorization: `Bearer ${accessToken}`, 'X-Application': 'user', 'Accept-Language': 'en' } },
  );
  expect(removal.ok()).toBe(true);
  await page.getByRole('button', { name: 'en', exact: true }).click();
  await expect.poll(async () => (await stored()).preferences.language).toBe('en');
  // If the page saved its whole copy of the preferences with the language, the removed
  // organisation would be back and the list one longer.
  expect((await stored()).preferences.organisations).toHaveLength(remaining.length);
});

test('a calendar on a phone has room for all weeks of a month', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 720 });
  await signIn('/profile');
  await page.locator('app-form-datepicker').getByRole('button').click();
  // Without a box the result is NaN, which is not less than or equal to anything, so the
  // comparison fails instead of passing by accident.
  const bottomOf = async (place: Locator) => {
    const box = await place.boundingBox();
    return box ? box.y + box.height : NaN;
  };
  const calendar = page.getByRole('dialog');
  const lastDay = calendar.getByRole('button', { name: /31/ });
  // A ratio of 1 asks for the whole button on the screen, not just an edge of it.
  await expect(lastDay).toBeInViewport({ ratio: 1 });
  expect(await bottomOf(lastDay)).toBeLessThanOrEqual(await bottomOf(calendar));
});

test('asks twice for a new e-mail address', async ({ page, signIn }) => {
  await signIn('/profile');
  const email = page.getByLabel('Email', { exact: true });
  // Both fields get the same incomplete address, so only the rule about its form can object. Later
  // the address is right but the repetition lacks an "l", and only the comparison can.
  await email.fill('camille@example');
  await page.getByLabel('Confirm Email').fill('camille@example');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Enter a valid email')).toBeVisible();
  await email.fill('camille@example.com');
  await page.getByLabel('Confirm Email').fill('camile@example.com');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('The emails are not the same')).toBeVisible();
  await page.getByLabel('Confirm Email').fill('camille@example.com');
  // Enter has to send the form just as the button does.
  await page.getByLabel('Confirm Email').press('Enter');
  await expect(page.getByText('Success!')).toBeVisible();
  // The second field is there only while the address differs from the saved one.
  await expect(page.getByLabel('Confirm Email')).toHaveCount(0);
  await page.reload();
  await expect(email).toHaveValue('camille@example.com');
});

test('adds, renames, prefers and deletes saved cards', async ({ page, platform, signIn }) => {
  await signIn('/profile/payment-management');
  const cards = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Expiration' });
  const addButton = page.getByRole('button', { name: 'Add new card' });
  await expect(cards).toHaveCount(2);
  await expectAccessible(page);

  await addButton.click();
  // Markup in a name has to appear as plain text, which the check on the new card confirms.
  await page.getByRole('textbox', { name: 'Card name' }).fill('<i>Voyages</i>');
  await fillCard(page, cardNumbers.visa);
  await expectAccessible(page);
  const toVault = page.waitForRequest('**/vault/payment-methods');
  await page.getByRole('button', { name: 'Save card' }).click();
  expect((await toVault).postDataJSON()).toMatchObject({
    month: '12',
    year: '2049',
    address1: '42 avenue des Érables',
    city: 'Lorimont',
    state: 'QC',
    zip: 'G1R 2K8',
  });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.reload();
  await expect(cards).toHaveCount(3);
  // Looked up again at each use, so it stays right after reloads, provided that the new card
  // remains last, even once preferred.
  const newCard = cards.last();
  await expect(newCard).toContainText('<i>Voyages</i>');

  // Two cards and the new one make three, the limit, so the same button now only explains.
  await addButton.click();
  await expect(page.getByRole('dialog')).toContainText('You have reached the maximum amount (3)');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).last().click();

  await newCard.getByRole('button', { name: 'Edit the name' }).click();
  await page.getByRole('textbox', { name: 'Card name' }).fill('Vacances');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(newCard).toContainText('Vacances');

  await newCard.getByRole('button', { name: 'Vacances, ending in' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(newCard).toContainText('Preferred');
  // Exactly one card may be preferred: the mark has to leave the card that had it.
  await expect(page.getByText('Preferred', { exact: true })).toHaveCount(1);
  await page.reload();
  await expect(newCard).toContainText('Vacances');
  await expect(newCard).toContainText('Preferred');

  // Earlier messages must be gone first, or the same check after the failed deletion would find
  // one of them.
  await expect(page.getByText('Success!')).toHaveCount(0);
  // Fails twice, because a deletion without a good answer is tried a second time; a single failure
  // would be made up for.
  await platform.control.fail({ path: '/payments/credit-card', method: 'DELETE', status: 500, times: 2 });
  await newCard.getByRole('button', { name: 'Delete card' }).click();
  await expect(page.getByRole('dialog')).toContainText('delete Vacances from');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.locator('.toast-error')).toBeVisible();
  await expect(page.getByText('Success!')).toHaveCount(0);
  await expect(cards).toHaveCount(3);
  // It is gone, though the first answer gets lost and the second finds no card.
  await platform.control.fail({ path: '/payments/credit-card', method: 'DELETE', status: 0, late: true });
  await newCard.getByRole('button', { name: 'Delete card' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(cards).toHaveCount(2);
  // The pressed button has vanished with its card, so the focus needs a new place for those who
  // use the keyboard.
  await expect(page.getByRole('heading', { name: 'Your saved credit cards' })).toBeFocused();
  await page.reload();
  await expect(cards).toHaveCount(2);
});

test('a card deletion that fails after the citizen has left says so', async ({ page, platform, signIn }) => {
  await signIn('/profile');
  await page.getByRole('link', { name: 'Payment management' }).click();
  // Leaves a second to get away from the page before the failure arrives.
  await platform.control.delay({ path: '/payments/credit-card', ms: 1000 });
  await platform.control.fail({ path: '/payments/credit-card', method: 'DELETE', status: 500, times: 2 });
  await page.getByRole('button', { name: 'Delete card' }).first().click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await leavePage(page);
  await expect(page).toHaveURL(/profile$/);
  await expect(page.getByText('The platform failed on request')).toBeVisible();
});

test('an earlier save leaves the card alone that is being typed', async ({ page, platform, signIn }) => {
  await signIn('/profile/payment-management', { email: 'noah.nouveau@example.com' });
  const addButton = page.getByRole('button', { name: 'Add new card' });
  await addButton.click();
  await fillCard(page, cardNumbers.visa);
  await platform.control.delay({ path: '/payments/credit-card', ms: 1500 });
  const sent = page.waitForRequest('**/payments/credit-card');
  await page.getByRole('button', { name: 'Save card' }).click();
  // Closing before the request has gone out would not test a save under way.
  await sent;
  await page.getByRole('button', { name: 'Close' }).click();
  await addButton.click();
  await page.getByRole('textbox', { name: 'Card name' }).fill('Vacances');
  // The suggested name counts the saved cards, so the 2 shows that the first save has been
  // answered while the new form is open.
  await expect(page.getByPlaceholder('Credit card 2')).toBeVisible();
  await page.getByRole('button', { name: 'Save card' }).click();
  // The empty form is judged by itself: the earlier success neither closes it nor clears the name
  // typed in it.
  await expect(page.getByText('Required')).toHaveCount(2);
  await expect(page.getByRole('textbox', { name: 'Card name' })).toHaveValue('Vacances');
});

test('deletes the account', async ({ page, platform, signIn }) => {
  await signIn();
  await mainMenu(page).getByRole('menuitem', { name: 'My profile' }).click();
  const open = page.getByRole('button', { name: 'Delete account' });
  const dialog = page.getByRole('dialog');
  await open.click();
  await expect(dialog).toBeVisible();
  // While nothing is being deleted, going back closes the dialog. Going forward then returns to
  // where it can be opened again.
  await page.goBack();
  await expect(dialog).toBeHidden();
  await page.goForward();
  await open.click();
  await expectAccessible(page);

  // Fails once only; the dialog stays open, so the second press below can succeed.
  await platform.control.fail({ path: '/profile/delete-account', status: 500 });
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('An error occurred while deleting your account.')).toBeVisible();

  await platform.control.delay({ path: '/profile/delete-account', ms: 800 });
  await dialog.getByRole('button', { name: 'Delete' }).click();
  // During the 800 ms of the deletion, neither Escape nor going back may close the dialog, as the
  // citizen would miss the outcome.
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(dialog).toBeVisible();
  await expect(page).toHaveURL(/login/);
  await expect(page.getByRole('dialog')).toContainText('successfully deleted');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).last().click();

  // The same login that worked before is now refused, which shows that the account is gone and not
  // just signed out.
  await logIn(page);
  await expect(page.getByText('Wrong email or password')).toBeVisible();
});
