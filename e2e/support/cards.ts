import type { Locator, Page } from '@playwright/test';

/** Test numbers of the local payment vault. */
export const cardNumbers = {
  visa: '4242424242424242',
  master: '5555555555554444',
  refusedByVault: '4000000000000028',
  declined: '4000000000000002',
  addressMismatch: '4000000000000010',
};

/** Types a card into the form; its number and CVV stand in the vault's frames. */
export const fillCard = async (page: Page, number: string): Promise<void> => {
  await page.getByLabel('Cardholder name').fill('Camille Gagnon');
  await hostedField(page, 'Card number').fill(number);
  await page.getByLabel('Expiration date (mm/yy)').fill('1249');
  await hostedField(page, 'CVV').fill('123');
};

export const hostedField = (page: Page, label: string): Locator =>
  page.frameLocator(`iframe[title="${label}"]`).getByLabel(label);
