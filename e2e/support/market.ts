import type { Locator, Page } from '@playwright/test';

/** From the list of causes, which shows again afterwards. */
export const give = async (page: Page, cause: string, amount: string): Promise<void> => {
  await page.getByRole('button', { name: `Add ${cause}` }).click();
  await page.getByLabel('Custom amount').fill(amount);
  await page.getByRole('button', { name: 'Add to cart' }).click();
};

export const checkout = (page: Page, title: string): Locator => page.getByRole('dialog', { name: title });

/** In the cart; the dialog's button has the same name. */
export const payNow = (page: Page): Promise<void> =>
  page.getByRole('main').getByRole('button', { name: 'Pay now' }).click();
