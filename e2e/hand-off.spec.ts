/*
 * Follows a citizen who is sent on to an outside platform, in the browser and in the phone app,
 * and the cases where that cannot happen. The successful paths end with the program back on its
 * home page while the platform opens elsewhere. The failures are arranged on the test platform
 * just before the address is opened, and have to end in a dialog or on the error page.
 */
import { phoneCalls, runAsPhoneApp } from './support/phone';
import { expect, expectAccessible, test } from './support/test';

test('an outside platform gets the citizen once the profile is complete', async ({ page, signIn }) => {
  await signIn('/consultations', { email: 'noah.nouveau@example.com', town: 'KESTRIN' });
  const dialog = page.getByRole('dialog', { name: 'Information required' });
  await expect(dialog).toBeVisible();
  await expect(page).toHaveURL('/');
  // Confirming the untouched form brings up its error messages, so the accessibility check that
  // follows covers them too.
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(dialog.getByText('Please enter your address')).toBeVisible();
  await expectAccessible(page);

  await dialog.getByRole('combobox', { name: 'Sex' }).click();
  await page.getByRole('option', { name: 'Male', exact: true }).click();
  await dialog.getByLabel('Date of birth').fill('1990/02/03');
  await dialog.getByLabel('Address').fill('12 rue');
  await page.getByRole('option').first().click();
  await dialog.getByRole('button', { name: 'Confirm' }).click();

  // The wait for the popup starts before the click. Started afterwards, it could miss a window
  // that opens at once.
  const platformPage = page.waitForEvent('popup');
  await page.getByRole('dialog', { name: 'Success!' }).getByRole('button').last().click();
  await expect(await platformPage).toHaveURL(/hand-off\/COCORIKO$/);
  await expect(page).toHaveURL('/');
});

test('the phone app opens an outside platform in its own browser', async ({ page, signIn }) => {
  await runAsPhoneApp(page, { Browser: { open: null } });
  await signIn('/accesse11requetes', { town: 'KESTRIN' });
  await expect.poll(() => phoneCalls(page, 'Browser.open')).toHaveLength(1);
  const [{ url }] = (await phoneCalls(page, 'Browser.open')) as { url: string }[];
  // Spreading the parameters gives decoded pairs in the order of the address, so this comparison
  // fixes names, values and order alike.
  expect([...new URL(url).searchParams]).toEqual([
    ['firstName', 'Camille'],
    ['lastName', 'Gagnon'],
    ['email', 'camille.gagnon@example.com'],
    ['unitNumber', '3'],
    ['address', '42 avenue des Érables, Lorimont, Québec G1R 2K8'],
    ['phoneNumber', '(418) 555-0134'],
  ]);
  await expect(page).toHaveURL('/');
});

test('a hand-off that fails is told, and an embedded platform needs none', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/consultations');
  await expect(page).toHaveURL('/consultations');

  await platform.control.fail({ path: '/connector-gateway/ACCESS_E11', status: 500 });
  await page.goto('/accesse11requetes');
  await expect(page.getByRole('dialog', { name: 'Something went wrong' })).toBeVisible();
  await expect(page).toHaveURL('/');
});

test('an address that waits for the profile does not wait for ever', async ({ page, platform, signIn }) => {
  await signIn();
  // A failure set without a number is used up by one request. Nine of them keep the profile
  // failing if it is asked for again.
  await platform.control.fail({ path: '/profile', status: 500, times: 9 });
  await page.goto('/consultations');
  await expect(page).toHaveURL('/error');
});
