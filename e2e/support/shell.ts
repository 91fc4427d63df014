import type { Locator, Page } from '@playwright/test';

/** The toolbar's button that names the town and opens the list of others. */
export const citySelector = (page: Page): Locator => page.getByRole('button', { name: /^Logo ville/ });

export const changeTown = async (page: Page, name: string): Promise<void> => {
  await citySelector(page).click();
  await page.getByRole('button', { name }).last().click();
};

export const mainMenu = (page: Page): Locator => page.getByRole('menubar', { name: 'Main menu' });
