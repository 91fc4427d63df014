/*
 * Checks that cities match whatever their case, but not without their accents, and that two empty
 * names do not match.
 */
import { isSameCity } from './format-address';

it('matches cities by their letters', () => {
  expect(isSameCity('Val-Émond', 'VAL-ÉMOND')).toBe(true);
  expect(isSameCity('Val-Émond', 'Val-Emond')).toBe(false);
  expect(isSameCity('', '')).toBe(false);
});
