import type { Locator, Page } from '@playwright/test';

/** The toolbar's button that names the town and opens the list of others. */
export const citySelector = (page: Page): Locator => page.getByRole('button', { name: /^Logo ville/ });

/** A town in the list that the city selector opens. */
export const town = (page: Page, name: string): Locator =>
  page.getByRole('dialog').getByRole('button', { name: `Logo ${name}` });

export const changeTown = async (page: Page, name: string): Promise<void> => {
  await citySelector(page).click();
  await town(page, name).click();
};

export const mainMenu = (page: Page): Locator => page.getByRole('menubar', { name: 'Main menu' });
