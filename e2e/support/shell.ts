import { expect, type Locator, type Page } from '@playwright/test';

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

/** Leaves a page whose dialog is at work, by the list of pages behind the browser's own way back. */
export const leavePage = async (page: Page): Promise<void> => {
  await page.evaluate(() => history.go(-2));
  await expect(page.getByRole('dialog')).toBeHidden();
};
