/*
 * Runs a provider's sign-in outside the page and hands the resulting code to a callback. On a
 * native platform an in-app browser opens the address and its URL changes are searched for the
 * code; on the web a pop-up opens and the code arrives as a window message. The set-up needs an
 * injection context, while the function it returns can be called later.
 */
import { DestroyRef, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { phoneLimit } from '@core/services/screen/media-query';
import { parseAddress } from '@core/services/web-address';
import { WINDOW } from '@core/services/window';
import { privateSettings } from '@environments';
import { ssoLoginSuccess } from '../../sso/sso.component';

/** The pop-up fills a phone's screen, and half of a wider one. */
export const popupFeatures = (page: Window): string => {
  const share = page.innerWidth < phoneLimit ? 1 : 0.5;
  const width = page.innerWidth * share;
  const height = page.innerHeight * share;
  return Object.entries({
    width,
    height,
    left: page.screenX + (page.outerWidth - width) / 2,
    top: page.screenY + (page.outerHeight - height) / 2.5,
    toolbar: 'no',
    location: 'no',
    directories: 'no',
    status: 'no',
    menubar: 'no',
    scrollbars: 'yes',
    resizable: 'no',
    popup: 'yes',
  })
    .map(([name, value]) => `${name}=${value}`)
    .join(',');
};

/** The code with which a provider sent the citizen back to the program, if that is what an address is. */
export const codeOfReturn = (address: string): string | undefined => {
  const parts = parseAddress(address);
  // An address that does not parse leaves parts undefined, so isReturn is false and parts is not
  // read below.
  const isReturn = parts?.origin === new URL(privateSettings.WEB_URL).origin && parts.pathname === '/sso';
  return (isReturn && parts.searchParams.get('code')) || undefined;
};

/** Opens a provider's sign-in page and passes on the code that it sends the citizen back with. */
export const injectProviderSignIn = (
  onCode: (code: string) => void,
): ((address: string) => Promise<void>) => {
  const page = inject(WINDOW);
  const destroyRef = inject(DestroyRef);
  let popup: Window | null = null;

  const listener = ({ source, origin, data }: MessageEvent<{ type?: unknown; code?: unknown } | null>) => {
    // Only the window opened last may answer, and only from the page's own origin, so whatever
    // posts the code has to be served there.
    if (!popup || source !== popup || origin !== page.location.origin) return;
    if (data?.type !== ssoLoginSuccess || typeof data.code !== 'string' || !data.code) return;
    // The first valid code ends the listening; the next opening adds the listener again.
    page.removeEventListener('message', listener);
    onCode(data.code);
  };
  destroyRef.onDestroy(() => page.removeEventListener('message', listener));

  const openInApp = async (address: string) => {
    const { InAppBrowser } = await import('@capgo/inappbrowser');
    await InAppBrowser.openWebView({ url: address });
    // Listeners of an earlier opening would otherwise call onCode again for the same return.
    await InAppBrowser.removeAllListeners();
    await InAppBrowser.addListener('urlChangeEvent', ({ url }) => {
      const code = codeOfReturn(url);
      if (!code) return;
      onCode(code);
      void InAppBrowser.close();
    });
    await InAppBrowser.addListener('closeEvent', () => void InAppBrowser.removeAllListeners());
  };

  return async (address) => {
    if (Capacitor.isNativePlatform()) return openInApp(address);
    popup = page.open(address, 'sso', popupFeatures(page));
    page.addEventListener('message', listener);
  };
};
