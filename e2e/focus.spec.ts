/*
 * Checks that the keyboard's focus stays visible and stays where it was put. The first two tests
 * bring a page or wizard step to its full content and then hand it to a shared focus check, at
 * phone size and in a low desktop window. The wizard test ends with a failed save, whose message
 * has to leave the buttons in reach. The last test presses one button repeatedly by keyboard and
 * watches the focus between presses.
 */
import { expectFocusInSight, expectToastBeside } from './support/in-sight';
import { choose, next, photo, wizard } from './support/requests';
import { expect, test } from './support/test';

test('the bars of a phone’s pages hide nothing that the keyboard reaches', async ({ page, signIn }) => {
  test.slow();
  await page.setViewportSize({ width: 375, height: 667 });
  await signIn('/subscriptions');
  // The second item of a pair is an element that exists once the page has its data. Waiting for it
  // keeps the focus check from running on a half-filled page.
  for (const [path, last] of [
    ['/subscriptions', page.getByRole('button', { name: 'Tennis' }).last()],
    ['/subscriptions/category', page.getByRole('link', { name: 'Add' }).last()],
    ['/collections', page.getByRole('button', { name: 'Bulky items' }).first()],
    ['/requests-v2', page.locator('app-request-card').last()],
  ] as const) {
    await page.goto(path);
    await expect(last).toBeAttached();
    await expectFocusInSight(page);
  }
});

test('in the wizard for requests, neither bars nor messages hide what is needed', async ({
  page,
  platform,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 600 });
  await signIn('/requests-v2');
  await page.getByRole('button', { name: 'Create a new request' }).click();
  await expect(wizard(page).getByRole('option')).toHaveCount(6);
  await expectFocusInSight(page);
  await choose(page, 'Water and sewers');
  await wizard(page).getByText('No address').click();
  await next(page).click();
  await wizard(page).getByLabel('Describe the situation').fill('It leaks.\n'.repeat(9));
  await wizard(page)
    .locator('input[type=file]')
    .setInputFiles([photo('hydrant.png')]);
  await next(page).click();
  // Shrinking the window in the middle of the wizard checks the step already filled in at phone
  // size, without starting again.
  await page.setViewportSize({ width: 375, height: 667 });
  await expectFocusInSight(page);

  await platform.control.fail({ path: '/request-v2/request', method: 'POST', status: 500 });
  const create = wizard(page).getByRole('button', { name: 'Create' });
  await create.click();
  await expectToastBeside(page, [create, wizard(page).getByRole('button', { name: 'Close' })]);
});

test('the keyboard stays on a button that quick answers put out of use for a moment', async ({
  page,
  signIn,
}) => {
  await signIn('/tickets/category');
  await page.getByRole('button', { name: 'Add Croisières des Brumes' }).click();
  const more = page.getByRole('button', { name: 'One more' }).first();
  await more.focus();
  // The count has to rise by one per press. If the button lost the focus while out of use, the
  // next Enter would miss it and the count would stop.
  for (const tickets of ['1', '2', '3', '4']) {
    await page.keyboard.press('Enter');
    await expect(page.getByRole('group').first()).toHaveText(tickets);
    await expect(more).toBeFocused();
  }
});
