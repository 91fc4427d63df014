/*
 * Checks the wording of elapsed time on both sides of each unit's border, and the site name drawn
 * from a link or from text that is none.
 */
import { siteOf, timePassed } from './news-texts';

describe('the time since a publication', () => {
  const now = Date.parse('2024-03-05T12:00:00Z');
  it.each([
    [0, 'en', 'now'],
    [59, 'en', '59 seconds ago'],
    [60, 'en', '1 minute ago'],
    [3599, 'en', '59 minutes ago'],
    [3600, 'en', '1 hour ago'],
    [86_399, 'en', '23 hours ago'],
    [86_400, 'en', 'yesterday'],
    [86_400, 'fr', 'hier'],
    [2 * 86_400, 'fr', 'avant-hier'],
    [400 * 86_400, 'en', '400 days ago'],
    [-30, 'en', 'in 30 seconds'],
  ])('%i seconds in "%s": %s', (seconds, language, expected) => {
    // Passing now keeps the clock out of the test. A negative count such as -30 puts the
    // publication in the future.
    expect(timePassed(new Date(now - seconds * 1000).toISOString(), language, now)).toBe(expected);
  });
});

it.each([
  ['https://www.lorimont.example/nouvelles?id=1', 'lorimont.example'],
  ['http://localhost:8082/page', 'localhost:8082'],
  ['not a link', ''],
  [undefined, ''],
])('the site of %s is "%s"', (link, site) => {
  expect(siteOf(link)).toBe(site);
});
