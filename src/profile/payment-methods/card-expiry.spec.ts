/*
 * Checks the edges of a card's validity, at the turn of a month, of a year and of the century that
 * two digits stand for.
 */
import { FormControl } from '@angular/forms';
import { hasExpired, validateExpDate } from './card-expiry';

describe('card expiry', () => {
  afterEach(() => vi.useRealTimers());

  it('lets a card pay through the last day of its month', () => {
    // hasExpired counts months from 1 and Date from 0, so 3 and 2 both mean March here.
    expect(hasExpired(2025, 3, new Date(2025, 2, 31, 23, 59))).toBe(false);
    expect(hasExpired(2025, 3, new Date(2025, 3, 1, 0, 1))).toBe(true);
    expect(hasExpired(2025, 12, new Date(2025, 11, 31, 23, 59))).toBe(false);
  });

  it.each([
    ['01/26', true],
    ['12/25', false],
    ['12/68', true],
    ['12/99', false],
    ['13/26', false],
    ['00/27', false],
    ['1/26', false],
    ['', true],
  ])('judges "%s" typed in January 2026', (typed, isValid) => {
    // In the last second of January, 01/26 still holds. 12/68 is read as 2068 and 12/99 as 1999.
    vi.useFakeTimers({ now: new Date(2026, 0, 31, 23, 59, 59) });
    expect(validateExpDate(new FormControl(typed)) === null).toBe(isValid);
  });
});
