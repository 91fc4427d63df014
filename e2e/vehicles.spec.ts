import type { Page } from '@playwright/test';
import { expect, expectAccessible, openOtherDevice, test } from './support/test';

const rows = (page: Page) => page.getByRole('main').getByRole('listitem');

const addVehicle = async (page: Page, make: string) => {
  await page.getByRole('button', { name: 'Add Vehicle' }).click();
  await page.getByLabel('Make', { exact: true }).fill(make);
  await page.getByLabel('Model').fill('Beetle');
  await page.getByLabel('Year').fill('2003');
  await page.getByLabel('Plate number').fill('abc 123');
  await page.getByRole('button', { name: 'Save' }).click();
};

test('a citizen adds, orders, stars and deletes vehicles', async ({ page, signIn }) => {
  await signIn('/vehicles');
  await expect(rows(page)).toHaveCount(3);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Add Vehicle' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByLabel('Make', { exact: true })).toHaveAttribute('aria-invalid', 'true');
  await expect(page.getByRole('dialog').getByText('Required')).toHaveCount(4);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await addVehicle(page, 'Volkswagen');
  await expect(rows(page).last()).toContainText('Volkswagen Beetle 2003abc 123');

  await page.getByRole('button', { name: 'Make Volkswagen Beetle the favorite' }).click();
  await page.getByRole('button', { name: 'Move Volkswagen Beetle up' }).click();
  const handle = page.getByRole('button', { name: /^Move Volkswagen Beetle: drag/ });
  await handle.press('ArrowUp');
  await expect(handle).toBeFocused();
  await page.getByRole('button', { name: 'Move Honda Civic down' }).click();
  await page.getByRole('button', { name: 'Delete Mazda CX-30' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(rows(page)).toHaveCount(3);

  await page.reload();
  await expect(rows(page)).toContainText(['Volkswagen', 'Honda', 'toyota']);
  await expect(page.getByRole('button', { name: /the favorite/, pressed: true })).toHaveAccessibleName(
    /Volkswagen/,
  );
});

test('two devices share the vehicles', async ({ browser, page, signIn }) => {
  await signIn('/vehicles');
  await expect(rows(page)).toHaveCount(3);
  const other = await openOtherDevice(browser, page);
  await other.goto('/vehicles');
  await addVehicle(other, 'Volkswagen');
  await expect(other.getByRole('button', { name: 'Delete Volkswagen Beetle' })).toBeEnabled();

  await page.getByRole('button', { name: 'Make Mazda CX-30 the favorite' }).click();
  await expect(rows(page)).toContainText(['Honda', 'toyota', 'Mazda', 'Volkswagen']);

  // This list has not heard of the star yet.
  await other.getByRole('button', { name: 'Move toyota RAV4 up' }).click();
  await expect(rows(other)).toContainText(['toyota', 'Honda', 'Mazda', 'Volkswagen']);
  await expect(other.getByRole('button', { name: /the favorite/, pressed: true })).toHaveAccessibleName(
    /Mazda/,
  );
  await other.context().close();
});

test('a vehicle on a permit stays, on wide and narrow pages', async ({ page, platform, signIn }) => {
  await signIn('/vehicles', { town: 'TESSALOUP' });
  await page.getByRole('button', { name: 'Delete toyota RAV4' }).click();
  const refusal = page.getByRole('dialog', { name: 'Cannot delete' });
  await expect(refusal).toContainText('parking permit');
  await expectAccessible(page);
  await refusal.getByRole('button', { name: 'Close' }).last().click();

  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('button', { name: /toyota/ }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Delete vehicle' }).click();
  await expect(refusal).toBeVisible();
  expect(
    (await platform.control.log('/api/vesk', 'outside')).filter(({ method }) => method === 'DELETE'),
  ).toEqual([]);
});

test('a change that the vendor refuses is taken back', async ({ page, platform, signIn }) => {
  await signIn('/vehicles');
  await platform.control.fail({ path: '/api/vesk/user', method: 'PUT', status: 500 });
  await page.getByRole('button', { name: 'Make Mazda CX-30 the favorite' }).click();
  await expect(page.getByText('The platform failed on request')).toBeVisible();
  await expect(page.getByRole('button', { name: /the favorite/, pressed: true })).toHaveAccessibleName(
    /Honda/,
  );

  // What was typed waits for the next try, on wide and narrow pages.
  for (const width of [1280, 390]) {
    await page.setViewportSize({ width, height: 844 });
    await platform.control.fail({ path: '/api/vesk/user', method: 'POST', status: 500 });
    await addVehicle(page, 'Volkswagen');
    await expect(rows(page)).toHaveCount(3);
    await page.getByRole('button', { name: 'Add Vehicle' }).click();
    await expect(page.getByLabel('Make', { exact: true })).toHaveValue('Volkswagen');
    await expect(page.getByLabel('Plate number')).toHaveValue('abc 123');
    await page.getByRole('button', { name: 'Cancel' }).click();
  }

  await platform.control.fail({ path: '/api/vesk/user', method: 'PUT', status: 500 });
  await page.getByRole('button', { name: /Mazda/ }).click();
  await page.getByLabel('Plate number').fill('NEW 123');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: /NEW 123/ })).toHaveCount(0);
  await page.getByRole('button', { name: /Honda/ }).click();
  await expect(page.getByLabel('Plate number')).not.toHaveValue('NEW 123');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: /Mazda/ }).click();
  await expect(page.getByLabel('Plate number')).toHaveValue('NEW 123');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: /NEW 123/ })).toBeVisible();
});

test('a vehicle that was added counts as added, also when the answer gets lost', async ({
  page,
  platform,
  signIn,
}) => {
  await signIn('/vehicles');
  await platform.control.fail({ path: '/api/vesk/user', method: 'POST', status: 502, late: true });
  await addVehicle(page, 'Volkswagen');
  await expect(page.getByRole('button', { name: 'Delete Volkswagen Beetle' })).toBeEnabled();
  await expect(page.getByText('The platform failed on request')).toBeHidden();
  await page.getByRole('button', { name: 'Add Vehicle' }).click();
  await expect(page.getByLabel('Make', { exact: true })).toHaveValue('');
});

test('one vehicle at a time is changed on a phone', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn('/vehicles');
  await addVehicle(page, 'V');
  await page.getByRole('button', { name: /V Beetle/ }).click();
  await page.getByLabel('Year').fill('1899');
  await page.getByText('Favorite vehicle').click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByLabel('Year')).toHaveAttribute('aria-invalid', 'true');
  await page.getByLabel('Year').fill('1900');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.reload();
  await expect(page.getByRole('button', { name: /V Beetle 1900/ }).getByRole('img')).toBeVisible();
  await expect(page.getByRole('main').getByRole('img', { name: 'Favorite vehicle' })).toHaveCount(1);
});
