/*
 * Checks the pop-up's geometry and the extraction of a code from a return address with tables of
 * inputs and results.
 */
import { privateSettings } from '@environments';
import { codeOfReturn, popupFeatures } from './provider-sign-in';

describe('the sign-in at a provider', () => {
  it.each([
    [{ innerWidth: 1000, innerHeight: 800 }, 'width=500,height=400,left=250,top=192,'],
    [{ innerWidth: 700, innerHeight: 800 }, 'width=700,height=800,left=150,top=32,'],
  ])('in a window of %o opens at %s', (size, expected) => {
    // At 1000 by 800 the share is a half: left is (1000 - 500) / 2 = 250 and top is (880 - 400) /
    // 2.5 = 192.
    const page = { ...size, screenX: 0, screenY: 0, outerWidth: 1000, outerHeight: 880 } as Window;
    expect(popupFeatures(page).startsWith(expected)).toBe(true);
  });

  it.each([
    ['/sso?state=a&code=b%20c', 'b c'],
    ['/sso?error=denied', undefined],
    ['/sso/more?code=a', undefined],
    ['/login?next=/sso&code=a', undefined],
    ['http://example.com/sso?code=a', undefined],
    ['about:blank', undefined],
  ])('on a phone takes from %s the code %s', (address, code) => {
    expect(codeOfReturn(address.startsWith('/') ? privateSettings.WEB_URL + address : address)).toBe(code);
  });
});
