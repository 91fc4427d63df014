import { readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';

export const photo = (name: string, mimeType = 'image/png') => ({
  name,
  mimeType,
  buffer: readFileSync('src/assets/images/nuvik-logo-circle-small.png'),
});

export const wizard = (page: Page): Locator => page.getByRole('dialog', { name: 'Create a request' });
export const next = (page: Page): Locator => wizard(page).getByRole('button', { name: 'Next' });

/** A category or subcategory of the wizard. */
export const choose = async (page: Page, name: string): Promise<void> => {
  await wizard(page).getByRole('option', { name }).click();
  await next(page).click();
};

/** The one-page form of the towns that have no wizard. */
export const form = (page: Page): Locator => page.getByRole('dialog', { name: 'Create request' });
export const submit = (page: Page): Locator => form(page).getByRole('button', { name: 'Submit request' });

export const fill = async (page: Page, description: string): Promise<void> => {
  await form(page).getByLabel('Category').fill('LIGHT');
  await page.getByRole('option', { name: 'Street lighting' }).click();
  await form(page).getByLabel('Subject').click();
  await page.getByRole('option', { name: 'Lamp out' }).click();
  await form(page).getByLabel('Description').fill(description);
};
