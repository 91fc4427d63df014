/*
 * Plays the phone around the web program and checks how the program answers it. runAsPhoneApp
 * comes before the first page load in each test, since the program has to find the phone when it
 * starts. After that, phoneSays sends events to the page, and phoneCalls is polled for what the
 * program has asked of the phone. Where a test expects that nothing happens, it first waits for a
 * fixed time or for an answer, because such a check would otherwise pass before the program had
 * reacted.
 */
import type { Page } from '@playwright/test';
import { phoneCalls, phoneSays, runAsPhoneApp } from './support/phone';
import { camille, demoPassword, expect, expectAccessible, logIn, rememberTown, test } from './support/test';

/**
 * Lets the real configuration through and replaces only appUpdate, with the same bounds for both
 * systems, so a test need not care which phone it plays. The route must be set before the page
 * loads the configuration.
 */
const askVersions = (page: Page, forceUpdateOlderThan: string, recommendUpdateOlderThan: string) =>
  page.route('**/configurations/core', async (route) => {
    // A preflight request has no JSON to extend, so it is left to the other handlers or the
    // network.
    if (route.request().method() === 'OPTIONS') return route.fallback();
    const response = await route.fetch();
    const thresholds = { forceUpdateOlderThan, recommendUpdateOlderThan };
    const appUpdate = { ios: thresholds, android: thresholds };
    // Passing the fetched response keeps its status and headers; json replaces only the body.
    return route.fulfill({ response, json: { ...(await response.json()), appUpdate } });
  });

test('an app that is too old can only be updated', async ({ page, platform }) => {
  await runAsPhoneApp(page, {}, 'ios');
  // As text, 1.88.10 would sort below the 1.88.6 of the next test. The bounds therefore call for a
  // comparison number by number, where 10 is more than 6.
  await askVersions(page, '1.88.10', '1.89.0');
  await rememberTown(page);
  await page.goto('/');
  await logIn(page);
  const dialog = page.getByRole('dialog', { name: 'We have improved your experience!' });
  await expect(dialog).toBeVisible();
  await expectAccessible(page);

  // Neither Escape nor the way back, which close other dialogs, may get past this one.
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(dialog).toBeVisible();
  // The wait starts before the click, or a popup that opens at once would be missed.
  const store = page.waitForEvent('popup');
  await dialog.getByRole('button', { name: 'Update nuvik+' }).click();
  expect((await store).url()).toBe(`${platform.outside}/store/ios`);
  await phoneSays(page, 'appUrlOpen', { url: 'nuvik://news' });
  // Gives the link time to do harm: the dialog is still visible right after the event in any case.
  await page.waitForTimeout(300);
  await expect(dialog).toBeVisible();
});

test('a newer app is recommended once', async ({ page, signIn }) => {
  await runAsPhoneApp(page);
  await askVersions(page, '1.88.6', '1.88.7');
  await signIn();
  const dialog = page.getByRole('dialog', { name: 'An update is available!' });
  await expect(dialog).toBeVisible();
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog).toBeHidden();

  // Once the thresholds have arrived again and the page is drawn, a hidden dialog means that it
  // was held back, not that it is still to come.
  const answer = page.waitForResponse('**/configurations/core');
  await page.reload();
  await answer;
  await expect(page.getByRole('main')).toBeVisible();
  await expect(dialog).toBeHidden();
});

test('a push notification leads to the notices', async ({ page, platform, signIn }) => {
  await runAsPhoneApp(page, {
    PushNotifications: { requestPermissions: { receive: 'granted' }, register: null },
  });
  await signIn();
  // The phone can only report a registration after the program has asked for one.
  await expect.poll(() => phoneCalls(page, 'PushNotifications.register')).toHaveLength(1);
  const registration = page.waitForRequest('**/register-device');
  await phoneSays(page, 'registration', { value: 'device-1' });
  expect((await registration).postDataJSON()).toEqual({ uuid: 'device-1', deviceType: 'ANDROID' });

  await phoneSays(page, 'pushNotificationReceived', { title: 'Rue Principale', body: 'Water is back' });
  await page.getByText('Water is back').click();
  await expect(page).toHaveURL(`${platform.web}/alerts-notifications`);

  // The slash in the id has to arrive as %2F, or n/1 would become two parts of the path.
  await phoneSays(page, 'pushNotificationActionPerformed', { notification: { data: { id: 'n/1' } } });
  await expect(page).toHaveURL(`${platform.web}/alerts-notifications/n%2F1`);
});

test('what the phone opens closes the dialogs, and waits for one at work', async ({
  page,
  platform,
  signIn,
}) => {
  await runAsPhoneApp(page);
  await signIn('/profile/payment-management');
  const dialog = page.getByRole('dialog');
  const deletion = page.getByRole('button', { name: 'Delete card' }).first();
  await deletion.click();
  await expect(dialog).toBeVisible();
  await phoneSays(page, 'pushNotificationActionPerformed', { notification: { data: { id: 'n1' } } });
  await expect(page).toHaveURL(`${platform.web}/alerts-notifications/n1`);
  await expect(dialog).toBeHidden();

  await page.goBack();
  // Holds the deletion for 2000 ms. The link comes meanwhile: after 500 ms the dialog and the
  // address are unchanged, and the news opens only when the deletion is through.
  await platform.control.delay({ path: '/payments/credit-card', method: 'DELETE', ms: 2000 });
  await deletion.click();
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await phoneSays(page, 'appUrlOpen', { url: 'nuvik://news' });
  await page.waitForTimeout(500);
  await expect(dialog).toBeVisible();
  await expect(page).toHaveURL(/payment-management$/);
  await expect(page).toHaveURL(`${platform.web}/news`);
  await expect(dialog).toBeHidden();

  await phoneSays(page, 'appUrlOpen', { url: 'nuvik://profile' });
  await page.getByRole('button', { name: 'Delete account' }).click();
  await platform.control.delay({ path: '/profile/delete-account', ms: 800 });
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await phoneSays(page, 'appUrlOpen', { url: 'nuvik://news' });
  // The link that came during the deletion must not hide its outcome from the citizen.
  await expect(page.getByRole('dialog', { name: 'Account deleted' })).toBeVisible();
});

test('a refused permission is asked for again, but each event is answered once', async ({ page, signIn }) => {
  await runAsPhoneApp(page);
  await signIn();
  await expect.poll(() => phoneCalls(page, 'PushNotifications.requestPermissions')).toHaveLength(1);
  await page.getByRole('menuitem', { name: 'Log out' }).click();
  // Filled at once, as by the phone's password store, the form signs in by itself.
  await page.getByLabel('Email', { exact: true }).fill(camille);
  await page.getByLabel('Password', { exact: true }).fill(demoPassword);
  // The count runs on over both sign-ins: one request from the first, one from the second.
  await expect.poll(() => phoneCalls(page, 'PushNotifications.requestPermissions')).toHaveLength(2);
  await phoneSays(page, 'pushNotificationReceived', { body: 'Water is back' });
  // Listeners added again at the second sign-in would show the message twice.
  await expect(page.getByText('Water is back')).toHaveCount(1);
});
