import type { Page, Route } from '@playwright/test';
import { expectSignedOut, handOffLink } from './support/hand-off';
import { phoneSays, runAsPhoneApp } from './support/phone';
import { changeTown, citySelector, mainMenu } from './support/shell';
import type { Platform } from './support/test';
import { camille, demoPassword, expect, expectAccessible, logIn, rememberTown, test } from './support/test';

const chooseTown = async (page: Page, name: string): Promise<void> => {
  await page.getByRole('combobox').fill(name);
  await page.getByRole('option', { name }).click();
};

/** The link of the latest letter of a kind. */
const mailedLink = async ({ control }: Platform, kind: string, note = ''): Promise<string> => {
  const { mails } = await control.peek();
  const letter = mails.find(
    (entry) => entry.kind === kind && (note ? entry.subject.includes(note) : !entry.subject.includes('(')),
  );
  if (!letter?.link) throw new Error(`No letter of the kind ${kind}`);
  return letter.link;
};

test.describe('signing in', () => {
  test('a new device asks for the town and shows its home page', async ({ page }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/\/login$/);
    await expectAccessible(page);
    await logIn(page, 'Camille.Gagnon@example.com');

    await expect(page).toHaveURL(/\/select-city$/);
    await page.getByRole('button', { name: 'Submit' }).click();
    await expect(page.getByText('Please select the city', { exact: true })).toBeVisible();
    await expectAccessible(page);
    await chooseTown(page, 'Lorimont');
    await page.getByRole('button', { name: 'Submit' }).click();

    await expect(mainMenu(page)).toContainText('Local news');
    await expect(page.getByRole('banner')).toContainText('Lorimont');
    await expect(page.getByRole('banner').locator('img[src*="lorimont"]')).toBeVisible();
  });

  test('on a known device, a protected address opens after the sign-in', async ({ page }) => {
    await rememberTown(page);
    await page.goto('/payments');
    await logIn(page);
    await expect(page).toHaveURL(/\/payments$/);
    await expect(page.getByRole('heading', { name: /payment/i }).first()).toBeVisible();
  });

  test('a known device waits for the list of towns, slow or loaded again', async ({ page, platform }) => {
    await rememberTown(page);
    const held: Route[] = [];
    await page.route('**/organisations', (route) => void held.push(route), { times: 1 });
    await platform.control.fail({ path: '/organisations', status: 500, times: 2 });
    await page.goto('/payments');
    await logIn(page);
    await expect(page.getByRole('button', { name: 'Log in' })).toHaveAttribute('aria-disabled', 'true');
    await expect.poll(() => held.length).toBe(1);
    await held[0].continue();
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(page).toHaveURL(/\/payments$/);
  });

  test('an address with a "%" is opened as it stands, one outside the program never', async ({ page }) => {
    await rememberTown(page);
    await page.goto('/news/100%25?from=a%2526b');
    await logIn(page);
    await expect(page).toHaveURL(/\/news\/100%25\?from=a%2526b$/);
    await page.goto('/logout');
    await expect(page).toHaveURL(/\/login$/);
    await page.goto('/login?redirect=//example.com/payments');
    await logIn(page);
    await expect(page).toHaveURL(/localhost:\d+\/$/);
  });

  test('going back does not repeat a sign-out', async ({ page, signIn }) => {
    await signIn();
    await page.goto('/logout');
    await expect(page).toHaveURL(/\/login$/);
    await logIn(page);
    await expect(mainMenu(page)).toBeVisible();
    for (let steps = 0; steps < 2; steps++) {
      await page.goBack();
      await expect(page).toHaveURL('/');
    }
    await expect(mainMenu(page)).toBeVisible();
  });

  test('each refusal says why and keeps what was typed', async ({ page }) => {
    await rememberTown(page);
    await page.goto('/login');
    for (const [email, password, text] of [
      [camille, 'wrong', 'Wrong email or password'],
      ['alex.nonverifie@example.com', demoPassword, 'You have to verify your email to log in'],
      ['julie.fusion@example.com', demoPassword, 'This account has been linked to another nuvik+ account'],
      ['panne@example.com', demoPassword, 'Something wrong happened, please try again later'],
    ]) {
      await logIn(page, email, password);
      await expect(page.getByText(text, { exact: true })).toBeVisible();
      await expect(page.getByLabel('Email', { exact: true })).toHaveValue(email);
    }
    // After an unknown failure the device's town is in doubt.
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/\/select-city$/);
  });

  test('the typed password stays in memory, and Enter starts one sign-in only', async ({
    page,
    platform,
  }) => {
    const traces = () =>
      page.evaluate(
        () => location.href + JSON.stringify([{ ...localStorage }, { ...sessionStorage }, history.state]),
      );
    await page.goto('/login');
    await logIn(page);
    await expect(page).toHaveURL(/\/select-city$/);
    expect(await traces()).not.toContain(demoPassword);
    await chooseTown(page, 'Kestrin');
    await page.getByRole('button', { name: 'Submit' }).click();
    await expect(mainMenu(page)).toBeVisible();
    expect(await traces()).not.toContain(demoPassword);

    await page.goto('/select-city');
    await page.goto('/logout');
    await expect(page).toHaveURL(/\/login$/);
    await platform.control.clearLog();
    await platform.control.delay({ path: '/auth/signin', ms: 500 });
    await logIn(page);
    for (let presses = 1; presses < 3; presses++) await page.keyboard.press('Enter');
    await expect(mainMenu(page)).toBeVisible();
    expect(await platform.control.log('/auth/signin')).toHaveLength(1);
  });

  test('the town step without credentials leads to the login page', async ({ page }) => {
    await page.goto('/select-city');
    await expect(page).toHaveURL(/\/login$/);
  });

  test('a list of towns that does not load can be loaded again', async ({ page, platform }) => {
    await platform.control.fail({ path: '/organisations', status: 500, times: 4 });
    await page.goto('/login');
    const dialog = page.getByRole('dialog', { name: 'Error initializing' });
    await expectAccessible(page);
    await dialog.getByRole('button', { name: 'Reload' }).click();
    await expect(dialog.getByRole('button', { name: 'Reload' })).not.toHaveAttribute('aria-disabled');
    await dialog.getByRole('button', { name: 'Reload' }).click();
    await expect(dialog).toBeHidden();
  });
});

test.describe('accounts and passwords', () => {
  test('register, confirm by mail, sign in', async ({ page, platform }) => {
    await page.goto('/registration');
    await page.getByRole('button', { name: 'Register', exact: true }).click();
    await expect(page.getByRole('combobox')).toBeFocused();
    await expectAccessible(page);
    await page.getByRole('combobox').click();
    await page.getByRole('option', { name: 'Lorimont' }).click();
    await page.getByLabel('Email', { exact: true }).fill('Nouvelle@example.com');
    await page.getByLabel('Password', { exact: true }).fill('Citoyenne1');
    await page.getByLabel('Confirm Password', { exact: true }).fill('Citoyenne1');
    await page.getByLabel('First name').fill('Nou');
    await page.getByLabel('Last name').fill('Velle');
    await page.getByRole('checkbox').press('Space');
    await page.getByRole('button', { name: 'Register', exact: true }).click();
    await expect(page).toHaveURL(/\/login$/);
    await expect(page.getByText('Please click the link we sent')).toBeVisible();

    // A failure says nothing about the link.
    await platform.control.fail({ path: '/auth/confirm-account', status: 500 });
    await page.goto(await mailedLink(platform, 'confirmAccount'));
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByText('Your account has been successfully confirmed.')).toBeVisible();
    await page.getByRole('link', { name: 'Go to login' }).click();
    await logIn(page, 'nouvelle@example.com', 'Citoyenne1');
    await expect(page.getByRole('banner')).toContainText('Lorimont');
  });

  test('a confirmation link that is over sends a new one, again after a failure', async ({
    page,
    platform,
  }) => {
    await platform.control.fail({ path: '/auth/resend-confirm-account', status: 500, times: 1 });
    await page.goto(await mailedLink(platform, 'confirmAccount', 'expired'));
    const resend = page.getByRole('button', { name: 'Send me a new link' });
    await resend.click();
    await expect(resend).toBeEnabled();
    await resend.click();
    await expect(page.getByText('Success!')).toBeVisible();
    await expect(resend).toBeDisabled();
  });

  test('reset the password by mail', async ({ page, platform }) => {
    await rememberTown(page);
    await page.goto('/login');
    await page.getByRole('link', { name: 'Forgot Password?' }).click();
    await page.getByLabel('Email', { exact: true }).fill(camille);
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/\/login$/);

    const link = await mailedLink(platform, 'resetPassword');
    await page.goto(link);
    await page.getByLabel('Password', { exact: true }).fill('trop court');
    await page.keyboard.press('Enter');
    await expect(page.getByText('Contains a number (not met)')).toBeVisible();
    await expect(page.getByLabel('Password', { exact: true })).toHaveAccessibleDescription(
      /number \(not met\)/,
    );
    await expectAccessible(page);
    await page.getByLabel('Password', { exact: true }).fill('ToutNeuf2025');
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/\/login$/);

    await logIn(page);
    await expect(page.getByText('Wrong email or password')).toBeVisible();
    await page.getByLabel('Password', { exact: true }).fill('ToutNeuf2025');
    await page.keyboard.press('Enter');
    await expect(mainMenu(page)).toBeVisible();
  });

  test('an expired link says so over the login page', async ({ page, platform }) => {
    await page.goto(await mailedLink(platform, 'resetPassword', 'expired'));
    const dialog = page.getByRole('dialog', { name: 'Link expired' });
    await expect(dialog).toContainText('only valid for 30 minutes');
    await expect(page).toHaveURL(/\/login$/);
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
  });

  test('who was invited in French goes on in French, whatever the browser speaks', async ({
    page,
    platform,
  }) => {
    await rememberTown(page);
    const link = new URL(await mailedLink(platform, 'invited'));
    link.searchParams.set('lang', 'FR');
    await page.goto(link.href);
    await page.getByLabel('Mot de passe', { exact: true }).fill('ToutNeuf2025!');
    await page.getByLabel('Confirmer', { exact: false }).fill('ToutNeuf2025!');
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/\/login$/);
    await page.getByLabel('Courriel', { exact: true }).fill('ines.invitee@example.com');
    await page.getByLabel('Mot de passe', { exact: true }).pressSequentially('ToutNeuf2025!');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('menubar', { name: 'Menu principal' })).toBeVisible();
    await expect
      .poll(async () => (await platform.control.profileOf('Inès'))?.preferences.language)
      .toBe('fr');
    await page.reload();
    await expect(page.getByRole('menubar', { name: 'Menu principal' })).toBeVisible();
  });

  test.describe('in a French browser', () => {
    test.use({ locale: 'fr-CA' });

    test('the links of password pages choose the language, each in its way', async ({ page, platform }) => {
      const open = async (kind: string) => {
        const link = new URL(await mailedLink(platform, kind));
        link.searchParams.delete('lang');
        await page.goto(link.href);
      };
      await open('invited');
      await expect(page.getByRole('heading', { name: 'Créez votre mot de passe' })).toBeVisible();
      await open('resetPassword');
      await expect(page.getByRole('heading', { name: 'Change your Password' })).toBeVisible();
    });
  });
});

test.describe('from host to host', () => {
  test('choosing a town opens its own host signed in, without a trace of the tokens', async ({
    page,
    platform,
    signIn,
  }) => {
    await signIn(`${platform.host('lorimont')}/login`);
    await page
      .getByRole('banner')
      .getByRole('button', { name: /Lorimont/ })
      .click();
    await page.getByText('Kestrin').last().click();

    await expect(page).toHaveURL(`${platform.host('kestrin')}/`);
    await expect(page.getByRole('banner')).toContainText('Kestrin');
    await page.goBack();
    expect(page.url()).not.toMatch(/[?&](at|rt|sub)=/);
  });

  test('on the host of one town with a sign-in for another, its own town can be chosen', async ({
    page,
    platform,
    signIn,
  }) => {
    await signIn(`${platform.host('lorimont')}/`, { town: 'KESTRIN' });
    await expect(citySelector(page)).toContainText('Kestrin');
    await changeTown(page, 'Lorimont');
    await expect(citySelector(page)).toContainText('Lorimont');
    await expect(mainMenu(page)).toBeVisible();
  });

  test('a forged hand-off signs nobody in', async ({ page, platform }) => {
    const link = await handOffLink(platform);
    for (const referer of [undefined, `${platform.outside}/mailbox`, `${platform.host('lorimont')}/news`]) {
      await page.goto(link, { referer });
      await expectSignedOut(page);
    }
  });

  test('a hand-off holds when its page is loaded anew before the program has started', async ({
    page,
    platform,
    signIn,
  }) => {
    await signIn(`${platform.host('lorimont')}/`, { email: 'marc.tremblay@example.com' });
    await expect(citySelector(page)).toContainText('Lorimont');
    await page.route('**/program-*.js', (route) => route.abort());
    await page.goto(await handOffLink(platform), { referer: `${platform.host('kestrin')}/` });
    const reload = page.getByRole('link', { name: 'Reload' });
    await expect(reload).toBeVisible();
    await page.unroute('**/program-*.js');
    await reload.click();
    await mainMenu(page).getByRole('menuitem', { name: 'My profile' }).click();
    await expect(page.getByLabel('First name')).toHaveValue('Camille');
  });

  test('whoever comes from another host is signed in there, and not who was before', async ({
    page: camilles,
    platform,
    signIn,
  }) => {
    const expectPerson = async (page: Page, name: string, other: string) => {
      await page.goto(`${platform.host('lorimont')}/profile`);
      await expect(page.getByLabel('First name')).toHaveValue(name);
      await expect(page.getByText(other)).toHaveCount(0);
    };
    await signIn(`${platform.host('lorimont')}/`, { email: 'marc.tremblay@example.com' });
    const marcs = await camilles.context().newPage();
    await expectPerson(marcs, 'Marc', 'Camille');

    await rememberTown(camilles, 'KESTRIN');
    await camilles.goto(`${platform.host('kestrin')}/login`);
    await logIn(camilles);
    await expect(citySelector(camilles)).toContainText('Kestrin');
    await changeTown(camilles, 'Lorimont');
    await expect(camilles).toHaveURL(`${platform.host('lorimont')}/`);
    await expect(citySelector(camilles)).toContainText('Lorimont');
    await expectPerson(camilles, 'Camille', 'Marc');

    // His tab is still his, but no longer says who is signed in here.
    await citySelector(marcs).click();
    await marcs.getByRole('combobox', { name: 'Search for a city' }).fill('Kestrin');
    await marcs.getByRole('option', { name: /Kestrin/ }).click();
    await expect(marcs).toHaveURL(`${platform.host('lorimont')}/login`);
    await expectPerson(marcs, 'Camille', 'Marc');
    await mainMenu(camilles).getByRole('menuitem', { name: 'Log out' }).click();
    await expectSignedOut(camilles);
  });
});

test('link an external account through the pop-up, then unlink it', async ({ page, platform, signIn }) => {
  await signIn('/profile/linked-accounts');
  await page.getByRole('button', { name: 'Link', exact: true }).click();
  const dialog = page.getByRole('dialog');
  await expectAccessible(page);
  const opening = page.waitForEvent('popup');
  await dialog.getByRole('button', { name: 'Confirm redirect' }).click();
  const popup = await opening;

  await page.evaluate(() => window.postMessage({ type: 'SSO_LOGIN_SUCCESS', code: 'forged' }, '*'));
  await popup.getByRole('link', { name: 'Approve', exact: true }).waitFor();
  await popup.evaluate(() =>
    (window.opener as Window).postMessage({ type: 'SSO_LOGIN_SUCCESS', code: 'forged' }, '*'),
  );
  await popup.getByRole('link', { name: 'Approve', exact: true }).click();
  await expect(page.getByText('cgagnon@qora.example')).toBeVisible();
  const path = '/connector-gateway/external-auth/';
  expect((await platform.control.log(path)).filter(({ method }) => method === 'POST')).toHaveLength(1);

  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await dialog.getByRole('button', { name: 'Unlink' }).click();
  await page.getByRole('dialog', { name: 'Unlink account' }).getByRole('button', { name: 'Unlink' }).click();
  await expect(page.getByRole('button', { name: 'Link', exact: true })).toBeFocused();
  await expect(page.getByText('cgagnon@qora.example')).toBeHidden();
});

test('the phone app signs in on autofill, and links an account through its own browser', async ({
  page,
  platform,
}) => {
  await runAsPhoneApp(page, { InAppBrowser: { openWebView: {}, close: {} } });
  await rememberTown(page, 'QORA');
  await page.goto('/login?redirect=/profile/linked-accounts');
  await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible();
  await page.getByLabel('Email', { exact: true }).fill(camille);
  await page.getByLabel('Password', { exact: true }).fill(demoPassword);
  await page.getByRole('button', { name: 'Link', exact: true }).click();
  await page.getByRole('button', { name: 'Confirm redirect' }).click();

  const query = new URLSearchParams({ answer: 'approve', redirect_uri: `${platform.web}/sso` });
  const approval = await fetch(`${platform.outside}/sign-in/answer?${query}`, { redirect: 'manual' });
  const url = approval.headers.get('location') ?? '';
  await expect(() =>
    phoneSays(page, 'urlChangeEvent', { url: 'https://example.com/sso?code=forged' }),
  ).toPass();
  await phoneSays(page, 'urlChangeEvent', { url });
  await expect(page.getByText('cgagnon@qora.example')).toBeVisible();
});
