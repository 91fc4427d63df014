/*
 * Checks that `formatTime` rewrites valid times for English only and returns other text untouched.
 */
import { formatTime } from './time-format.pipe';

describe('formatTime', () => {
  it.each([
    ['14:30', '2:30 p.m.'],
    ['17:05', '5:05 p.m.'],
    ['09:00', '9 a.m.'],
    ['12:00', '12 p.m.'],
    ['00:15', '12:15 a.m.'],
    ['24:00', '12 a.m.'],
    ['14:30:45', '2:30 p.m.'],
  ])('writes %s as %s in English and leaves it in French', (time, english) => {
    expect(formatTime(time, 'en')).toBe(english);
    expect(formatTime(time, 'fr')).toBe(time);
  });

  // 25:00 is 1500 minutes, past the limit of 1440; 9:75 has too many minutes; in "2:30 PM" a space
  // follows the minutes.
  it.each(['noon', 'Closed: holiday', '25:00', '9:75', '2:30 PM'])(
    'leaves "%s", which is no such time',
    (text) => {
      expect(formatTime(text, 'en')).toBe(text);
    },
  );
});
