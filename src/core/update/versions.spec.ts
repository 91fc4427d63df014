/*
 * Fixes the order of versions and the verdicts drawn from it.
 */
import { compareVersions, judgeVersion } from './versions';

it.each([
  ['1.88.6', '1.88.10', -1],
  ['1.88.6', '1.88.6', 0],
  ['1.89', '1.88.6', 1],
  ['2', '1.99.99', 1],
  ['1.88.6.1', '1.88.6', 1],
  ['1.88.6', 'v1.88.x', 0],
  ['1.88.6', '>=1.88.7', -1],
  ['1.88.6-rc.1', '1.88.6', -1],
  ['1.88.6-rc.2', '1.88.6-rc.10', -1],
  ['1.88.6-rc', '1.88.6-rc.1', -1],
  ['1.88.6-rc.1', '1.88.6-rc', 1],
  ['1.88.6-beta', '1.88.6-1', 1],
  ['1.88.6+5', '1.88.6+7', 0],
  ['1.88.6', 'soon', NaN],
  ['1.88.6', '', NaN],
])('%s against %s', (a, b, expected) => {
  // The size of the difference does not matter: 6 against 10 gives -4, whose sign is -1. NaN stays
  // NaN, and toBe accepts it as equal to itself.
  expect(Math.sign(compareVersions(a, b))).toBe(expected);
});

it.each([
  ['1.9', '1.10', '1.12', 'force'],
  ['1.10', '1.10', '1.12', 'recommend'],
  ['1.12', '1.10', '1.12', 'none'],
  ['1.9', 'soon', '1.12', 'none'],
] as const)(
  '%s, needed %s, wished %s: %s',
  (version, forceUpdateOlderThan, recommendUpdateOlderThan, need) => {
    expect(judgeVersion(version, { forceUpdateOlderThan, recommendUpdateOlderThan })).toBe(need);
  },
);
