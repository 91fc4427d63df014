import type { Page } from '@playwright/test';
import { expect } from './test';

/** Fills in a purchase in Tessaloup up to its last button. */
export const prepareParking = async (page: Page): Promise<void> => {
  await page.getByLabel('Parking space').fill('112');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'See description' })).toBeVisible();
  await page.getByRole('button', { name: 'Confirm', exact: true }).click();
  await page.getByRole('combobox', { name: 'Parking time' }).click();
  await page.getByRole('option', { name: '2 hours', exact: true }).click();
  await page.getByText('I understand and agree').click();
};
