import { expect, type Locator, type Page } from '@playwright/test';

/** A message over a dialog leaves these of its buttons free, however wide the window. */
export const expectToastBeside = async (page: Page, buttons: Locator[]): Promise<void> => {
  const toast = page.locator('.toast-icon');
  const before = page.viewportSize();
  for (const width of [375, 768, 1280]) {
    await page.setViewportSize({ width, height: 740 });
    for (const button of buttons) {
      const [message, box] = [await toast.boundingBox(), await button.boundingBox()];
      const isFree =
        message &&
        box &&
        (box.y >= message.y + message.height ||
          box.y + box.height <= message.y ||
          box.x >= message.x + message.width ||
          box.x + box.width <= message.x);
      expect(isFree, `${button} at ${width} px`).toBe(true);
    }
  }
  if (before) await page.setViewportSize(before);
};

/** What lies over the focused element, or over the drawn control that it works for. */
const coverOfFocus = (page: Page): Promise<string> =>
  page.evaluate(() => {
    const focused = document.activeElement as HTMLInputElement;
    const shown = (focused.matches('.visually-hidden') && focused.labels?.[0]) || focused;
    const { x, y, width, height } = shown.getBoundingClientRect();
    // Of a map, some part always shows.
    if (height > innerHeight / 2) return '';
    const covers = [0.2, 0.5, 0.8]
      .map((part) => document.elementFromPoint(x + width / 2, y + height * part))
      .filter((top) => !top || !(shown.contains(top) || top.contains(shown)));
    return covers.map((cover) => `${shown.textContent?.trim()} under ${cover?.className}`).join();
  });

/** Goes through all that the keyboard reaches on the page or in the dialog. */
export const expectFocusInSight = async (page: Page): Promise<void> => {
  await page.evaluate(() =>
    document.querySelectorAll('[data-visited]').forEach((element) => element.removeAttribute('data-visited')),
  );
  let stops = 0;
  for (; stops < 150; stops++) {
    await page.keyboard.press('Tab');
    const isNew = await page.evaluate(() => {
      const { activeElement, body } = document;
      if (activeElement === body || activeElement?.hasAttribute('data-visited')) return false;
      activeElement?.setAttribute('data-visited', '');
      return true;
    });
    if (!isNew) break;
    await expect.poll(() => coverOfFocus(page)).toBe('');
  }
  expect(stops).toBeGreaterThan(3);
};
