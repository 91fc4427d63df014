/*
 * Runs `redirectFrom` over a table: a page that may stay gives undefined, a page that is gone
 * gives the first route left, or '/' when there is none.
 */
import { redirectFrom } from './tab-navigation.component';

describe('the tabs of the area', () => {
  const all = ['/subscriptions', '/donations', '/tickets'];
  it.each([
    ['/subscriptions', ['/subscriptions'], undefined],
    ['/subscriptions?a=1', ['/donations'], '/donations'],
    ['/donations#top', ['/subscriptions', '/tickets'], '/subscriptions'],
    ['/subscriptions', ['/donations', '/tickets'], '/donations'],
    ['/tickets/cart', [], '/'],
    ['/tickets/cart', ['/subscriptions', '/tickets'], undefined],
  ])('%s with %o leads to %s', (url, available, target) =>
    expect(redirectFrom(url, available, all)).toBe(target),
  );
});
