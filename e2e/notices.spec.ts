/*
 * Drives the news, notices, contact channels and reminders of a signed-in citizen, above all where
 * answers fail, come late or arrive after a change of language. Backend failures and delays are
 * set through platform.control, single answers are held or rewritten with page.route, and the
 * phone helpers let the page run as a phone app that receives push messages. Routes and failures
 * are put in place before the step that is to meet them. Reloads in between show whether a choice
 * was really stored or only drawn on the page.
 */
import type { Page, Route } from '@playwright/test';
import { idOf } from '../gateway/values/ids';
import { phoneCalls, phoneSays, runAsPhoneApp } from './support/phone';
import { expect, expectAccessible, test } from './support/test';

/**
 * The id is worked out from this text, so it must stay exactly as the platform's data has it. The
 * notice is not among the four active ones and can be reached only by its own address.
 */
const endedNotice = idOf('LORIMONT notice Snow removal tonight: Mill Heights');
/**
 * Passed to signIn in place of the default account where a test needs a cell phone that is not
 * validated yet.
 */
const noah = { email: 'noah.nouveau@example.com' };

/**
 * Anchored, because a plain name would match any button that has these two letters in it.
 */
const speakFrench = (page: Page) => page.getByRole('button', { name: /^fr$/i }).click();
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

test('a citizen reads an article, finds its source, and reads on in French', async ({ page, signIn }) => {
  await signIn('/news');
  await expect(page.getByRole('heading', { name: 'My Local News' })).toBeVisible();
  await expect(page.locator('app-news-card')).toHaveCount(5);
  await expectAccessible(page);

  await page.getByRole('link', { name: 'A footbridge will link both banks' }).click();
  const article = page.getByRole('article');
  // The s flag lets the dot cross line breaks, so the name of the town must come before the text,
  // whatever lies between them.
  await expect(article).toContainText(/Ville de Lorimont.*Work starts in the fall/s);
  const source = article.getByRole('link', { name: 'lorimont.example', exact: true });
  await expect(source).toHaveAttribute('target', '_blank');
  await expect(source).toHaveAttribute('href', /^https:\/\/www\.lorimont\.example\//);
  await expectAccessible(page);

  await speakFrench(page);
  await expect(article).toContainText('Les travaux débutent cet automne');
  // The language must outlive a reload, so it has to be kept outside the memory of the page.
  await page.reload();
  await expect(article).toContainText('Les travaux débutent cet automne');
  await page.getByRole('link', { name: 'Mes nouvelles locales' }).click();
  await expect(page.locator('app-news-card')).toHaveCount(5);
});

// The French article is held back while the citizen returns to English, and is released
// afterwards. An answer that comes in last must not replace the language that was chosen last.
test('an article comes in the language chosen last, however late the other one is', async ({
  page,
  signIn,
}) => {
  await signIn('/news');
  await page.getByRole('link', { name: 'A footbridge will link both banks' }).click();
  const article = page.getByRole('article');
  await expect(article).toContainText('Work starts in the fall');
  const held: Route[] = [];
  // The routes are only collected, neither answered nor continued, so the request stays open until
  // the loop below lets it go.
  await page.route('**/news/LORIMONT/fr-CA', (route) => void held.push(route));
  const asked = page.waitForRequest('**/fr-CA');
  await speakFrench(page);
  await asked;
  await page.getByRole('button', { name: /^en$/i }).click();
  // Registered before the held requests are released, or the response could be missed. finished
  // waits for the whole body, not just for the headers.
  const late = page.waitForResponse('**/fr-CA').then((response) => response.finished());
  for (const route of held) await route.continue();
  await late;
  // The English name of the bell shows that the page is back in English. Only after this and the
  // late answer does the check of the article mean anything, as the English text was there before.
  await page.getByRole('button', { name: 'View notifications (4)' }).waitFor();
  await expect(article).toContainText('Work starts in the fall');
});

// Runs once for the list of news and once for a single notice, since each has its own request that
// a change of language can interrupt.
test('a language pressed while something loads, and pressed back, leaves no endless wait', async ({
  page,
  platform,
  signIn,
}) => {
  // Each row gives the address to open, the part of the URL whose answer is slowed, and a text
  // that proves the content has arrived in English.
  for (const [path, slow, content] of [
    ['/news', '/news/', 'A footbridge will link both banks'],
    [`/alerts-notifications/${endedNotice}`, `/notices/${endedNotice}`, 'Cars left on the street are towed'],
  ]) {
    await signIn(path);
    // Set after signIn, so that the slow answer meets the reload and not the first visit.
    await platform.control.delay({ path: slow, ms: 1500 });
    const asked = page.waitForRequest((request) => request.url().includes(slow));
    await page.reload();
    const first = await asked;
    // The texts come after the answer that was under way.
    await page.route('**/i18n/fr.json', async (route) => {
      // Longer than the 1500 ms of the slowed answer, which gives the order named above: first the
      // content, then the French texts.
      await new Promise((resolve) => setTimeout(resolve, 2000));
      await route.continue();
    });
    await page.getByRole('button', { name: /^fr$/i }).click();
    // It is answered, or given up for one in French.
    await first.response().catch(() => null);
    await page.getByRole('button', { name: /^en$/i }).click();
    // The content itself is checked, because a page that waits forever would show none of it.
    await expect(page.getByRole('main')).toContainText(content);
  }
});

test('news that cannot be loaded can be tried again; an article that is gone is named so', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/profile');
  // Signing in on the profile page keeps this failure for the click on the menu. It happens once,
  // so Try again gets the list.
  await platform.control.fail({ path: '/news', status: 500, times: 1 });
  await page.getByRole('menuitem', { name: 'Local news' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-news-card')).toHaveCount(5);

  await page.goto('/news/gone');
  await expect(page.getByText('This article is no longer available.')).toBeVisible();

  // For the list, a 404 means that the city has no news, so the page says this and does not treat
  // it as a failed load like the 500 above.
  await platform.control.fail({ path: '/news', status: 404 });
  await page.goto('/news');
  await expect(page.getByText('No news from your city')).toBeVisible();
});

test('the bell leads to the notices of each day, and these to one notice', async ({ page, signIn }) => {
  await signIn();
  await page.getByRole('button', { name: 'View notifications (4)' }).click();
  // The four notices of the bell are grouped under one heading for each of three days.
  await expect(page.getByRole('heading', { level: 2 })).toHaveCount(3);
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Rue Principale closed' }).click();
  await expect(page.getByRole('article')).toContainText('Crews are replacing the sewer');
  await expect(page.getByRole('article')).toContainText('Roadworks');
  await expectAccessible(page);

  await page.getByRole('link', { name: 'Alerts and notifications' }).click();
  await page.getByRole('link', { name: 'Alerts and notifications settings' }).click();
  await expect(page.getByRole('tab', { name: 'Channels', selected: true })).toBeVisible();
});

test('a push message opens its notice, even when that has ended', async ({ page, signIn }) => {
  // Must come before signIn, so that the page already starts as the phone app. The object gives
  // the answers of the phone: permission is granted, and register returns nothing.
  await runAsPhoneApp(page, {
    PushNotifications: { requestPermissions: { receive: 'granted' }, register: null },
  });
  await signIn();
  // Waits until the app has registered with the phone, so that the message does not come before
  // the app is set up for it. Length 1 also rules out a second registration.
  await expect.poll(() => phoneCalls(page, 'PushNotifications.register')).toHaveLength(1);
  // The message carries only an id, so the app has to load the notice by itself, and cannot take
  // it from the active list.
  await phoneSays(page, 'pushNotificationActionPerformed', { notification: { data: { id: endedNotice } } });
  await expect(page.getByRole('article')).toContainText('Cars left on the street are towed');
});

test('a pushed notice is in the bell; an emergency that is over never returns as a banner', async ({
  page,
  signIn,
}) => {
  await runAsPhoneApp(page, {
    PushNotifications: { requestPermissions: { receive: 'granted' }, register: null },
  });
  await signIn();
  const bell = (count: number) => page.getByRole('button', { name: `View notifications (${count})` });
  await expect(bell(4)).toBeVisible();
  // Installed after the bell has shown 4, so the first list is the unchanged one. From now on the
  // answer has a copy of the first notice under another id: 4 + 1 = 5.
  await page.route('**/notices/active', async (route) => {
    const response = await route.fetch();
    const [notice, ...others] = (await response.json()) as object[];
    await route.fulfill({ response, json: [notice, ...others, { ...notice, id: 'new' }] });
  });
  await expect.poll(() => phoneCalls(page, 'PushNotifications.register')).toHaveLength(1);
  await phoneSays(page, 'pushNotificationReceived', {
    title: 'Boil-water advisory',
    body: 'In all the town',
  });
  await expect(bell(5)).toBeVisible();

  // Turns the ended notice into an emergency in the answer alone. Opening it must not make the app
  // treat it as a current one.
  await page.route(`**/notices/${endedNotice}`, async (route) => {
    const response = await route.fetch();
    const notice = (await response.json()) as { category: object };
    const category = { ...notice.category, isEmergency: true };
    // Holds the answer for half a second, so the article cannot be there the moment the message is
    // pressed.
    await new Promise((resolve) => setTimeout(resolve, 500));
    await route.fulfill({ response, json: { ...notice, category } });
  });
  await phoneSays(page, 'pushNotificationActionPerformed', { notification: { data: { id: endedNotice } } });
  await expect(page.getByRole('article')).toContainText('Cars left on the street are towed');
  await page.goBack();
  // Proves that the earlier page is drawn again. Without it, the count of zero below would also
  // pass on an empty page.
  await expect(page.getByRole('link', { name: /Boil-water advisory/ }).first()).toBeVisible();
  await expect(page.getByRole('link', { name: /Snow removal tonight/ })).toHaveCount(0);
});

test('a notice that has ended stays through a new list and another language', async ({
  page,
  platform,
  signIn,
}) => {
  // Makes the list of active notices arrive after the article. That list does not contain the
  // ended notice, and must not remove it from the page.
  await platform.control.delay({ path: '/notices/active', ms: 1500 });
  await signIn(`/alerts-notifications/${endedNotice}`);
  const notice = page.getByRole('article');
  const list = page.waitForResponse('**/notices/active');
  await expect(notice).toContainText('Cars left on the street are towed');
  await list;
  await expect(page.getByRole('button', { name: 'View notifications (4)' })).toBeVisible();
  await expect(notice).toBeVisible();
  await speakFrench(page);
  // The notice has to be loaded again in French although no list contains it.
  await expect(notice).toContainText('Les voitures laissées dans la rue sont remorquées');

  await page.goto('/alerts-notifications/gone');
  await expect(page.getByText('Cet avis n’est plus disponible.')).toBeVisible();
  await platform.control.fail({ path: `/notices/${endedNotice}`, status: 500, times: 1 });
  await page.goto(`/alerts-notifications/${endedNotice}`);
  // The button has its French name because the language chosen above also holds after page.goto.
  await page.getByRole('button', { name: 'Réessayer' }).click();
  await expect(notice).toBeVisible();
});

// Follows the channel from an unknown number to a stored choice: choosing SMS leads to the
// channels, the number is validated with a code, and only then can the box be checked.
test('a cell phone is validated with the code it receives, and then takes text messages', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/profile/settings?tab=notifications', noah);
  const sms = page.getByRole('checkbox', { name: /^SMS/ });
  await page.getByText('SMS', { exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Phone number validation' });
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Edit Channels' }).click();
  await expect(page).toHaveURL(/tab=channels/);

  const box = page.locator('app-sms-channel');
  const phone = box.getByLabel('Cellphone number');
  const validate = box.getByRole('button', { name: 'Validate' });
  await phone.click();
  // Typed key by key, as the field reacts while it is filled. Six digits are too few and bring the
  // message; the four that follow complete the number.
  await phone.pressSequentially('418555');
  await expect(box).toContainText('Enter a valid phone number');
  await phone.pressSequentially('0199');
  await validate.click();
  const code = box.getByLabel('Validation code');
  await expect(code).toBeFocused();
  await expectAccessible(page);
  // A wrong code comes first, so the error is on the page when the right one is entered.
  await code.fill('000000');
  await validate.click();
  await expect(page.getByText('An error occurred while validating your phone number')).toBeVisible();
  const { mails } = await platform.control.peek();
  // The platform keeps the text message among its mails, addressed to the number in its formatted
  // form and not to the bare digits typed above.
  await code.fill(mails.find(({ to }) => to === '(418) 555-0199')?.code ?? '');
  await code.press('Enter');
  await expect(box.getByRole('status')).toHaveText('Validated');
  // The short limit makes sure that the error goes with the success, not at some later time.
  await expect(page.getByText('An error occurred while validating your phone number')).toBeHidden({
    timeout: 1000,
  });
  await expect(validate).toBeHidden();

  // The mark belongs to the number.
  await phone.press('Backspace');
  // Without its last digit the number is another one, so the mark disappears. Typing the 9 again
  // restores the validated number, and the mark returns without a new code.
  await expect(box.getByRole('status')).toBeEmpty();
  await phone.press('9');
  await expect(box.getByRole('status')).toHaveText('Validated');

  await openTab(page, 'Notifications');
  // Validating the number does not switch the channel on; the citizen still has to choose it.
  await expect(sms).not.toBeChecked();
  await page.getByText('SMS (418) 555-0199').click();
  await expect(page.getByText('Success!')).toBeVisible();
  await page.reload();
  await expect(sms).toBeChecked();
  // Two failures, so that a second try by the page would fail too. The click would clear the box,
  // but as nothing was saved it must end up checked, as stored.
  await platform.control.fail({ path: '/notices/notification-channel', status: 500, times: 2 });
  await page.getByText('SMS (418) 555-0199').click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  await expect(sms).toBeChecked();
});

test('categories are kept through another language, and saved with those of other towns', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/profile/settings?tab=notifications');
  // Reads what the platform has stored, not what the page shows, so that unsaved choices and saved
  // ones can be told apart.
  const categories = async () => (await platform.control.profileOf())?.noticeCategories;
  const before = (await categories()) ?? [];
  // Adds snow removal and takes away drinking water, so both directions of a change are followed
  // to the end.
  await page.getByText('Snow removal').click();
  await page.getByText('Drinking water').click();
  await expect(page.getByText("Don't forget to save your changes")).toBeVisible();
  await expectAccessible(page);
  await expect(page.getByRole('menubar', { name: 'Main menu' }).locator('[aria-current]')).toHaveText(
    'Notification settings',
  );

  // Leaving the tab and coming back must not lose choices that are not saved yet; the change of
  // language below must not either.
  await openTab(page, 'Channels');
  await openTab(page, 'Notifications');
  await expect(page.getByRole('checkbox', { name: 'Snow removal' })).toBeChecked();
  await speakFrench(page);
  const snow = page.getByRole('checkbox', { name: 'Déneigement' });
  await expect(snow).toBeChecked();
  await expect(page.getByRole('checkbox', { name: 'Eau potable' })).not.toBeChecked();
  const save = page.getByRole('button', { name: 'Sauvegarder' });
  // The first save fails and the second succeeds. In between, the reminder to save has to stay,
  // since the choices are still only on the page.
  await platform.control.fail({ path: '/profile/notices', status: 500, times: 1 });
  await save.click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  await expect(page.getByText("N'oubliez pas de sauvegarder")).toBeVisible();
  await save.click();
  await expect(page.getByText("N'oubliez pas de sauvegarder")).toBeHidden();

  const elsewhere = idOf('KESTRIN notice category roads');
  // The order counts in this comparison: the stored ids keep their places, water is left out, and
  // snow is added at the end.
  expect(await categories()).toEqual([
    ...before.filter((id) => id !== idOf('LORIMONT notice category water')),
    idOf('LORIMONT notice category snow'),
  ]);
  // Makes sure that the account really had a category of another town. Otherwise the comparison
  // above would not show that such categories survive a save.
  expect(before).toContain(elsewhere);
  await page.reload();
  await expect(snow).toBeChecked();
});

test('tabs have addresses, and reminders are saved', async ({ page, signIn }) => {
  await signIn('/profile/settings');
  await openTab(page, 'Reminders');
  const cards = page.getByRole('group', { name: 'Cards' });
  await cards.getByRole('combobox').click();
  await page.getByRole('option', { name: '1 month' }).click();
  await cards.getByText('SMS').click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your reminder preferences have been updated')).toBeVisible();
  // The message alone does not prove that anything was stored; the reload makes the page read both
  // choices again.
  await page.reload();
  await expect(cards.getByRole('combobox')).toHaveText('1 month');
  await expect(cards.getByRole('checkbox', { name: /^SMS/ })).toBeChecked();

  // Opening a tab adds an entry to the browser's history, so going back leads to the Channels tab
  // shown first, and forward to the reminders again.
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Channels', selected: true })).toBeVisible();
  await page.goForward();
  await expect(page.getByRole('tab', { name: 'Reminders', selected: true })).toBeVisible();
});

test('a parking plug-in lets the citizen change the reminder, and warns when it reaches nobody', async ({
  page,
  signIn,
}) => {
  // A small module whose component asks the app for the reminder dialog as soon as it is
  // constructed. It gets Angular from the app under ng.core, and gives its factory and definition
  // directly in ɵfac and ɵcmp, so the script can be served as it is, without a build step.
  const plugin = `define(['exports', 'ng.core'], (exports, core) => {
    class Parking {
      constructor() {
        core.inject('NUVIK_CONTEXT_SERVICE').openParkingReminderWarningOrSettingsDialog();
      }
    }
    Parking.ɵfac = () => new Parking();
    Parking.ɵcmp = core.ɵɵdefineComponent({ type: Parking, selectors: [['parking']], decls: 0, vars: 0, template() {} });
    exports.default = Parking;
  });`;
  // Both the list of plug-ins and the script are answered by the test, so these routes must stand
  // before the page is opened. The header lets the page read the list even when it asks another
  // origin for it.
  await page.route('**/user-plugins-config.json', (route) =>
    route.fulfill({
      headers: { 'Access-Control-Allow-Origin': '*' },
      json: { parking: { name: 'Parking', path: '/assets/plugins/parking.js' } },
    }),
  );
  await page.route('**/plugins/parking.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: plugin }),
  );
  await signIn('/plugin/parking', noah);
  const dialog = page.getByRole('dialog', { name: 'Reminder settings' });
  await expect(dialog.getByRole('checkbox', { name: 'Email' })).toBeDisabled();
  await dialog.getByRole('combobox').click();
  await page.getByRole('option', { name: '15 minutes in advance' }).click();
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await expect(dialog).toBeHidden();

  // The reload constructs the plug-in again, and with it comes the same call. This time a reminder
  // is set but reaches nobody, so the warning appears in place of the settings.
  await page.reload();
  await page.getByRole('button', { name: 'Enable reminders' }).click();
  await expect(page).toHaveURL(/settings\?tab=reminders$/);
  // The reminder confirmed in the dialog is the one the settings page shows, so both work on the
  // same stored value.
  await expect(page.getByRole('combobox').first()).toHaveText('15 minutes in advance');
});

test('push messages are allowed on the phone, or its settings are named', async ({ page, signIn }) => {
  // No answers are given for push messages here, unlike in the tests above, so the permission is
  // not granted. Enable can then only point to the settings of the device.
  await runAsPhoneApp(page);
  await signIn('/profile/settings');
  const box = page.locator('app-push-channel');
  await expect(box).toContainText('currently disabled on this device');
  await box.getByRole('button', { name: 'Enable' }).click();
  const dialog = page.getByRole('dialog', { name: 'Push notifications' });
  await expect(dialog).toContainText('in your device settings');
  await dialog.getByText('Close', { exact: true }).click();
  await expect(dialog).toBeHidden();
});

test('a voice phone works once it is saved; a channel can be left even when its address fails', async ({
  page,
  signIn,
}) => {
  await page.route('**/profile', async (route) => {
    // Only reading the profile is changed. Saving goes on as usual, which the voice number needs
    // to be still there after the reload.
    if (route.request().method() !== 'GET') return route.fallback();
    const response = await route.fetch();
    // Everything else in the profile stays as the platform sent it; only the email address counts
    // as not validated.
    return route.fulfill({ response, json: { ...(await response.json()), emailValidate: false } });
  });
  await signIn('/profile/settings');
  const box = page.locator('app-voice-channel');
  await box.getByRole('textbox').pressSequentially('4185550177');
  // No code is asked for here, unlike for the cell phone: the press is enough to mark the number.
  await box.getByRole('button', { name: 'Validate' }).click();
  await expect(box.getByRole('status')).toHaveText('Validated');
  await expect(box.getByRole('heading')).toBeFocused();
  await page.reload();
  await expect(box.getByRole('textbox')).toHaveValue('(418) 555-0177');

  await openTab(page, 'Notifications');
  const choices = page.locator('app-channel-choices');
  await choices.getByText('Pre-recorded voicemail').click();
  await expect(page.getByRole('checkbox', { name: 'Pre-recorded voicemail' })).toBeChecked();
  const email = page.getByRole('checkbox', { name: 'Email', exact: true });
  // The box is checked at first although the address is not validated, and clearing it must still
  // work. Checking it again asks for the validation, and closing that dialog leaves the channel
  // off.
  await choices.getByText('Email', { exact: true }).click();
  await expect(email).not.toBeChecked();
  await choices.getByText('Email', { exact: true }).click();
  await page.getByRole('dialog', { name: 'Email address validation' }).getByLabel('Close').click();
  await expect(email).not.toBeChecked();
});
