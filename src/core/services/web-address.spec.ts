/*
 * Tries addresses that look acceptable at a glance against the two checks, which judge by parsed
 * scheme and host.
 */
import { isPlatformAddress, isWebAddress } from './web-address';

it.each([
  ['https://files.example/a.pdf', true],
  ['http://files.example/a.pdf', true],
  ['javascript:alert(1)//a.pdf', false],
  ['data:text/html,a.pdf', false],
  ['/a.pdf', false],
])('follows %s: %s', (url, expected) => {
  expect(isWebAddress(url)).toBe(expected);
});

// As the settings of a developer's machine have it.
it.each([
  [`http://${location.host}`, true],
  [`http://lorimont.${location.host}/login`, true],
  [`http://not-${location.host}`, false],
  [`http://${location.host}@files.example`, false],
  [`http://files.example/${location.host}`, false],
  [`javascript://${location.host}`, false],
  ['', false],
])('takes %s for a host of the platform: %s', (url, expected) => {
  // `not-` fails for want of a dot before the known host; with `@`, the real host is what follows
  // it.
  expect(isPlatformAddress(url)).toBe(expected);
});
