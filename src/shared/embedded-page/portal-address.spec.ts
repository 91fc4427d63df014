/*
 * Checks that only the first lower-case language segment of an address is switched, and that other
 * addresses and undefined come back unchanged.
 */
import { portalAddress } from './portal-address';

it.each([
  ['https://a.example/fr/x/fr/', 'en', 'https://a.example/en/x/fr/'],
  ['https://a.example/en/x', 'fr', 'https://a.example/fr/x'],
  ['https://a.example/EN/x', 'fr', 'https://a.example/EN/x'],
  ['https://a.example/x', 'fr', 'https://a.example/x'],
  [undefined, 'en', undefined],
])('the portal %s in "%s"', (url, language, address) => {
  expect(portalAddress(url, language)).toBe(address);
});
