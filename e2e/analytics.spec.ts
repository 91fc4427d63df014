import { demoPassword, expect, test } from './support/test';

test('each event is reported once, after what it reports', async ({ page }) => {
  await page.addInitScript(() => {
    localStorage.setItem('nuvik-org', 'LORIMONT');
    const events: unknown[] = [];
    const gtag = (_command: string, name: string, parameters: object) => events.push({ name, ...parameters });
    Object.assign(window, { gtag, events });
  });
  const takeEvents = () =>
    page.evaluate(() => (window as unknown as { events: Record<string, unknown>[] }).events.splice(0));

  await page.goto('/login');
  const logIn = page.getByRole('button', { name: 'Log in', exact: true });
  await page.getByLabel('Email', { exact: true }).fill('camille.gagnon@example.com');
  await page.getByLabel('Password', { exact: true }).fill('Wrong2024');
  await takeEvents();
  await logIn.click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  const attempt = [
    { name: 'Login_Attempt', event_label: 'Log In Button Clicked' },
    { name: 'City_Selected_Login', event_label: 'City Selected: Lorimont' },
  ].map((event) => ({ ...event, event_category: 'Login', value: 1, environment: 'localhost' }));
  expect(await takeEvents()).toEqual(attempt);

  await page.getByLabel('Password', { exact: true }).fill(demoPassword);
  await logIn.click();
  await expect(page).toHaveURL('/');
  const success = { ...attempt[0], name: 'Login_Success', event_label: 'Login Successful' };
  const logins = (await takeEvents()).filter((event) => event['event_category'] === 'Login');
  expect(logins).toEqual([...attempt, success]);
});
