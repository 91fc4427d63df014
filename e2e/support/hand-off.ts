import type { Page } from '@playwright/test';
import { camille, demoPassword, expect, type Platform } from './test';

/** The address by which another host would hand a sign-in over to Lorimont's. */
export const handOffLink = async ({ gateway, host }: Platform): Promise<string> => {
  const answer = await fetch(`${gateway}/auth/signin`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'X-Application': 'user', 'x-organisation': 'LORIMONT' },
    body: JSON.stringify({ email: camille, password: demoPassword }),
  });
  const { accessToken, refreshToken, ...record } = (await answer.json()) as Record<string, string>;
  return `${host('lorimont')}/login?${new URLSearchParams({ ...record, at: accessToken, rt: refreshToken })}`;
};

export const expectSignedOut = async (page: Page): Promise<void> => {
  await expect(page).toHaveURL(/\/login$/);
  await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('nuvik-auth'))).toBeNull();
};
