/*
 * Pins down that matches ignores case, accents and the œ ligature on both sides, finds text inside
 * a name, accepts empty text, and lets a trailing space count.
 */
import { matches } from './matching';

describe('the search for a city', () => {
  it.each([
    ['Québec', 'quebec', true],
    ['Quebec', 'QUÉB', true],
    ['Sacré-Cœur', 'coeur', true],
    ['Sacré-Coeur', 'cœur', true],
    ['Trois-Rivières', 'rivieres', true],
    ['Saint-François', 'francois', true],
    ['Lorimont', '', true],
    ['Lorimont', 'lorimont ', false],
    ['Lorimont', 'kestrin', false],
  ])('%s is found by "%s": %s', (name, typed, found) => {
    expect(matches(name, typed)).toBe(found);
  });
});
