/*
 * Checks the wording in both languages, and false without an end.
 */
import { getEndTimeString } from './end-time';

describe('the end of a notice', () => {
  // Built from local time, so the expected hour holds in any time zone.
  const end = new Date(2024, 2, 5, 15, 30).toISOString();
  it.each([
    { language: 'en', endDate: end, expected: { date: 'March 5, 2024', time: '3:30 PM' } },
    { language: 'fr', endDate: end, expected: { date: '5 mars 2024', time: '15h30m' } },
    { language: 'fr', endDate: undefined, expected: false },
  ])('reads as $expected in "$language"', ({ language, endDate, expected }) => {
    const shown = getEndTimeString(endDate, language);
    // The space before "PM" may be a special one.
    expect(shown && { ...shown, time: shown.time.replace(/\s/, ' ') }).toEqual(expected);
  });
});
