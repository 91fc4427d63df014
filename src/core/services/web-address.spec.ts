import { isWebAddress } from './web-address';

it.each([
  ['https://files.example/a.pdf', true],
  ['http://files.example/a.pdf', true],
  ['javascript:alert(1)//a.pdf', false],
  ['data:text/html,a.pdf', false],
  ['/a.pdf', false],
])('follows %s: %s', (url, expected) => {
  expect(isWebAddress(url)).toBe(expected);
});
