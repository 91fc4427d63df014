/*
 * Feeds hand-made tokens to the expiry check under a fixed clock.
 */
import { isTokenExpired } from './link-token';

/**
 * Builds the URL-safe form of Base64 without padding. The note "~~~???>>>" yields both characters
 * that need replacing.
 */
const tokenOf = (payload: unknown) =>
  `head.${btoa(JSON.stringify(payload)).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')}.sign`;
/**
 * In seconds, as `exp` is, while the clock counts milliseconds.
 */
const now = 1_800_000_000;

describe('the token of an e-mailed link', () => {
  beforeEach(() => vi.useFakeTimers({ now: now * 1000 }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['good for a second', tokenOf({ exp: now + 1 }), false],
    ['in its last moment', tokenOf({ exp: now }), false],
    ['a second late', tokenOf({ exp: now - 1 }), true],
    ['without an end', tokenOf({ note: '~~~???>>>' }), false],
    ['of one part', 'token', true],
    ['that is no JSON', `a.${btoa('{')}.c`, true],
    ['that is no object', tokenOf(null), true],
    ['that is missing', null, true],
  ])('%s', (_, token, expired) => {
    expect(isTokenExpired(token)).toBe(expired);
  });
});
