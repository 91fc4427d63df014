/*
 * Exercises the family list and the dialogs that add or link a relative, from the first click to
 * the record the platform keeps. The helpers cover the steps that recur: picking an option, using
 * a person's action menu and opening one of the two forms. Failures and delays are set just before
 * the request they should hit, and the same form is then sent again to show that nothing typed was
 * lost. Results are read from the page and, where it matters, from the platform's log, profiles or
 * list of people.
 */
import type { Locator, Page } from '@playwright/test';
import { expectToastBeside } from './support/in-sight';
import { expect, expectAccessible, test } from './support/test';

/**
 * Built in memory, so no file is needed on disk. The content is just the opening mark of a PDF,
 * and the tests look for the name.
 */
const proof = { name: 'birth certificate.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };

/**
 * The option is sought on the whole page and not in the form, so it is found even if the open list
 * is drawn outside the dialog.
 */
const choose = async (form: Locator, select: string, option: string) => {
  await form.getByRole('combobox', { name: select }).click();
  await form.page().getByRole('option', { name: option }).click();
};
const act = async (page: Page, name: string, action: string) => {
  await page.getByRole('button', { name: `Actions for ${name}` }).click();
  await page.getByRole('menuitem', { name: action }).click();
};
/**
 * The pattern covers the titles of both dialogs, so one helper serves either choice.
 */
const openForm = async (page: Page, choice: string) => {
  await page.getByRole('button', { name: 'New or existing user' }).click();
  await page.getByRole('button', { name: choice }).click();
  return page.getByRole('dialog', { name: /Add new family member|Link an existing user/ });
};

test('answers an invitation and removes a relative', async ({ page, platform, signIn }) => {
  await signIn('/family');
  const card = (name: string) => page.locator('app-family-member').filter({ hasText: name });
  await expect(card('Rose Gagnon')).toContainText('Child, pending administrator approval');
  await expect(card('Rose Gagnon').getByRole('button')).toHaveCount(0);
  await expect(card('Denise Roy').getByRole('button')).toHaveCount(0);
  await expectAccessible(page);

  // The empty body carries no message, so the page has to fall back on its general error text.
  await platform.control.fail({ path: '/profile/family/confirm', status: 500, body: {} });
  // Waiting starts before the click, as the request could otherwise be gone before anyone listens.
  const answer = page.waitForRequest('**/profile/family/confirm');
  await act(page, 'Marc Tremblay', 'Decline the member');
  expect((await answer).postDataJSON()).toMatchObject({ confirmed: false });
  await expect(page.locator('.toast-error')).toContainText('An error occurred');
  // The failed refusal must leave the invitation open, or there would be nothing left to accept.
  await act(page, 'Marc Tremblay', 'Accept the member');
  await expect(card('Marc Tremblay')).toContainText('Other, pending administrator approval');

  await act(page, 'Hugo Morel', 'Remove the member');
  await expect(page.getByRole('dialog')).toContainText("You're about to remove Hugo Morel from your family.");
  await expectAccessible(page);
  // Half a second keeps the first removal pending while the second click of the double click
  // lands.
  await platform.control.delay({ path: '/profile/family', method: 'DELETE', ms: 500 });
  await page.getByRole('button', { name: 'Confirm' }).dblclick();
  await expect(card('Hugo Morel')).toHaveCount(0);
  // Other methods may use the same path, so only the DELETE requests are counted; one is allowed.
  const removals = (await platform.control.log('/profile/family')).filter(
    ({ method }) => method === 'DELETE',
  );
  expect(removals).toHaveLength(1);
});

test('a family that cannot be read is asked for again', async ({ page, platform, signIn }) => {
  await platform.control.fail({ path: '/profile/family', status: 500 });
  await signIn('/family');
  // The user's own name still shows although the relatives could not be read, so the failure stays
  // within its part of the page.
  await expect(page.getByText('Camille Gagnon')).toBeVisible();
  await expect(page.getByText('This could not be loaded.')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Léo Gagnon')).toBeVisible();
});

test('shows the profile of an adult and changes those of others', async ({ page, platform, signIn }) => {
  await signIn('/family');
  await act(page, 'Hugo Morel', 'View profile');
  // Another adult's profile can be looked at but not changed here, unlike the two edited below.
  await expect(page.getByLabel('First name')).toBeDisabled();
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
  await page.getByRole('button', { name: 'My family' }).click();

  // Taken before the edit, so that the comparison after saving also catches any field changed by
  // mistake.
  const before = await platform.control.profileOf('Odette');
  await act(page, 'Odette Gagnon', 'View profile');
  await expectAccessible(page);
  await page.getByLabel('Cellphone number').fill('4185550177');
  await page.getByLabel('First name').fill('Odile');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Success!')).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'You are here' })).toContainText('Odile Gagnon');
  // Looked up under the new first name. The later entries override those of the earlier copy, so
  // just the name and the cellphone may differ; 4185550177 is stored as (418) 555-0177.
  expect(await platform.control.profileOf('Odile')).toMatchObject({
    ...before,
    firstName: 'Odile',
    cellPhone: '(418) 555-0177',
  });
  await page.getByRole('button', { name: 'My family' }).click();

  await act(page, 'Léo Gagnon', 'Edit profile');
  await page.getByLabel('Main phone number').clear();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Enter a valid phone number')).toBeVisible();
  // A refused save takes the focus to the field at fault.
  await expect(page.getByLabel('Main phone number')).toBeFocused();
  await page.getByLabel('Main phone number').fill('4185550134');
  // Without exact, "Email" would match "Confirm Email" as well, and the locator would fail on two
  // fields.
  await page.getByRole('textbox', { name: 'Email', exact: true }).fill('marc.tremblay@example.com');
  await page.getByLabel('Confirm Email').fill('marc.tremblay@example.com');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('.toast-error')).toContainText('An account with this email already exists.');
  // The refused email goes back to the stored one, while the phone number typed with it stays.
  // That is why the next Save succeeds without further typing.
  await expect(page.getByRole('textbox', { name: 'Email', exact: true })).toHaveValue(
    'leo.gagnon@example.com',
  );
  await expect(page.getByLabel('Main phone number')).toHaveValue('(418) 555-0134');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Success!')).toBeVisible();
});

test.describe('west of Greenwich', () => {
  // Toronto is behind UTC: midnight UTC on March 1, 2019 is still 7 p.m. on February 28 there. A
  // birth date that slips between local time and UTC would therefore show or be stored as the
  // wrong day.
  test.use({ timezoneId: 'America/Toronto' });

  test('adds a child with photo and proof after a look at the review', async ({ page, platform, signIn }) => {
    await signIn('/family-dialogs');
    const form = await openForm(page, 'Add a new user');
    const next = form.getByRole('button', { name: 'Next' });
    // Next on an empty form must stay on this step, list what is missing and put the focus on the
    // first control to fill.
    await next.click();
    await expect(form.getByText('Enter a Profile picture')).toBeVisible();
    await expect(form.getByText('Please enter between 1 and 5 documents.')).toBeVisible();
    await expect(form.getByRole('button', { name: 'Upload photo' })).toBeFocused();
    await expectAccessible(page);

    await form.getByRole('button', { name: 'Upload photo' }).click();
    await page
      .getByRole('dialog', { name: 'Upload your image' })
      .locator('input[type=file]')
      .setInputFiles('src/assets/images/nuvik-logo.png');
    await page.getByRole('button', { name: 'Confirm' }).click();
    await expect(form.getByRole('button', { name: 'Change photo' })).toBeVisible();
    await form.getByLabel('First name').fill('Zoé');
    await form.getByLabel('Last name').fill('Gagnon');
    await choose(form, 'Gender', 'Female');
    await form.getByLabel('Date of birth').fill('2019/03/01');
    await choose(form, 'Link', 'Child');

    await form.getByRole('button', { name: 'Update your address' }).click();
    const search = page.getByRole('dialog', { name: 'Specify the address' });
    await search.getByLabel('Search for an address').fill('Érables');
    await search.getByRole('button', { name: 'Search' }).click();
    await search.getByText('45 avenue des Érables').click();
    await expectAccessible(page);
    await search.getByRole('button', { name: 'Save' }).click();

    // The slow upload leaves time to press Next before the proof has arrived.
    await platform.control.delay({ path: '/requests/fileupload', ms: 700 });
    await form.locator('app-proof-of-identity input[type=file]').setInputFiles(proof);
    // With force the click is sent without waiting for the button to become enabled. The form must
    // hold its step until the upload is done; the file name is awaited before the click that is
    // meant to go on.
    await next.click({ force: true });
    await expect(form.getByText('birth certificate.pdf')).toBeVisible();
    await next.click();
    // Typed as 2019/03/01, the date must still be the first of March in the review, despite the
    // time zone.
    await expect(form.getByText('March 1, 2019')).toBeVisible();
    await expect(form.getByRole('definition').filter({ hasText: '45 avenue des Érables' })).toBeVisible();
    await expectAccessible(page);

    // Going back from the review keeps the uploaded proof. The name is then changed with a
    // trailing space, which must be gone from the stored record.
    await form.getByRole('button', { name: 'Back' }).click();
    await expect(form.getByText('birth certificate.pdf')).toBeVisible();
    await form.getByLabel('First name').fill('Zoée ');
    await next.click();
    // Unlike an empty body, this one brings its own message, which the page must show word for
    // word.
    await platform.control.fail({
      path: '/profile/family',
      method: 'POST',
      status: 400,
      body: { messages: ['This proof cannot be read.'] },
    });
    await form.getByRole('button', { name: 'Confirm' }).click();
    await expect(page.getByText('This proof cannot be read.')).toBeVisible();
    // While the message is open the form is out of reach, but it is not lost: once the message is
    // closed, Confirm sends it again.
    await expect(form).toBeHidden();
    // The form may have a Close button of its own, so the last one on the page is taken, that of
    // the message.
    await page.getByRole('button', { name: 'Close' }).last().click();
    await form.getByRole('button', { name: 'Confirm' }).click();
    await expect(page.getByText('Success!')).toBeVisible();
    await expect(form).toHaveCount(0);

    const { people } = await platform.control.peek();
    // The new child is expected at the end of the list. The picture must be a reference to an
    // upload, and the birth date midnight UTC of the day typed.
    expect(people.at(-1)?.profile).toMatchObject({
      firstName: 'Zoée',
      sex: 'female',
      birthDate: '2019-03-01T00:00:00.000Z',
      picture: expect.stringContaining('/uploads/'),
      addresses: [{ number: '45' }],
    });
  });

  test('links a person who was not found at first', async ({ page, signIn }) => {
    await signIn('/family-dialogs');
    const form = await openForm(page, 'Link an existing user');
    const confirm = form.getByRole('button', { name: 'Confirm' });
    const number = form.getByLabel('Citizen card number');
    // The user's own card number is turned down in the form itself, with the focus back on the
    // field.
    await number.fill('LOR-204518');
    await confirm.click();
    await expect(form.getByText('Please select a card number that is not yours.')).toBeVisible();
    await expect(number).toBeFocused();
    await expectAccessible(page);

    // The tags must appear in the message as typed. Were they treated as markup, they would vanish
    // from the text and the expectation below would fail.
    await number.fill('<b>LOR-1');
    await form.getByLabel('Date of birth').fill('2001/06/14');
    await choose(form, 'Link', 'Other');
    await form.locator('input[type=file]').setInputFiles(proof);
    await expect(form.getByText('birth certificate.pdf')).toBeVisible();
    await confirm.click();
    await expect(page.getByText("User with card number <b>LOR-1 doesn't exist.")).toBeVisible();
    await expectAccessible(page);
    await page.getByRole('button', { name: 'Close' }).last().click();
    // Closing the message returns the focus to the button that led to it.
    await expect(confirm).toBeFocused();

    await page.keyboard.press('Escape');
    // Only the number is typed anew; date, link and proof are still there from the failed attempt.
    await number.fill('LOR-310077');
    await confirm.click();
    await expect(page.getByText('Success!')).toBeVisible();
    await page.goto('/family');
    await expect(page.getByText('Jeanne Caron')).toBeVisible();
  });
});

test('one town finds people by card number alone, and not by one of the own', async ({ page, signIn }) => {
  await signIn('/family-dialogs', { town: 'KESTRIN' });
  const form = await openForm(page, 'Link an existing user');
  await form.getByRole('combobox', { name: 'Search by' }).click();
  // The list must hold this single entry, so no other way of searching is offered in this town.
  // Enter then picks it and closes the list.
  await expect(page.getByRole('option')).toHaveText(['Citizen card number']);
  await page.keyboard.press('Enter');
  await form.getByLabel('Citizen card number').fill('KST1042');
  await form.getByRole('button', { name: 'Confirm' }).click();
  await expect(form.getByText('Please select a card number that is not yours.')).toBeVisible();
});

test('asks before it gives up what was typed, and adds a relative in one step', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/family-dialogs');
  const form = await openForm(page, 'Add a new user');
  await form.getByLabel('First name').fill('Zoé');
  // A click outside counts as an attempt to close. As something was typed, a question comes first,
  // and its Cancel returns to the form with the name intact.
  await page.mouse.click(5, 5);
  await page.getByRole('dialog', { name: 'Close form' }).getByRole('button', { name: 'Cancel' }).click();
  await expect(form.getByLabel('First name')).toHaveValue('Zoé');
  await form.getByRole('button', { name: 'Cancel' }).click();
  // More than one button in this dialog can answer to "Close", so the last is taken. After that
  // the form is gone and the focus is back on the button that opened it.
  await page
    .getByRole('dialog', { name: 'Close form' })
    .getByRole('button', { name: 'Close' })
    .last()
    .click();
  await expect(form).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'New or existing user' })).toBeFocused();

  await page.getByRole('button', { name: 'In one step' }).click();
  const short = page.getByRole('dialog', { name: 'Add a family member' });
  await short.getByLabel('First name').fill('Zoé');
  await short.getByLabel('Last name').fill('Gagnon');
  await short.getByLabel('Date of birth').fill('2019/03/01');
  await choose(short, 'Type', 'Child');
  await short.locator('input[type=file]').setInputFiles(proof);
  await expectAccessible(page);
  const submit = short.getByRole('button', { name: 'Submit' });
  // The first attempt fails, and the second click sends the same form without anything being
  // filled in again.
  await platform.control.fail({ path: '/profile/family', method: 'POST', status: 500 });
  await submit.click();
  // The toast is checked against the two buttons needed next: Submit to try again and Close to
  // leave.
  await expectToastBeside(page, [submit, short.getByRole('button', { name: 'Close' })]);
  await submit.click();
  await expect(page.getByText('Success!')).toBeVisible();
});
