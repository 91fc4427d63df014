import { signInKey } from '@core/services/auth/sign-in-key';
import { readEarly } from '@core/services/read-early';
import { environment } from '@environments';

/**
 * Asks for all that the first page waits for, so that it comes beside the program and not after it. What fails
 * here is reported, or tried again, by the part of the program that needs it.
 */
export const askAhead = async ({ document, localStorage, navigator }: Window): Promise<void> => {
  readEarly(environment.MOD_CONFIG_URL);
  const language = localStorage.getItem('nuvik-language') ?? navigator.language.slice(0, 2).toLowerCase();
  readEarly(`./assets/i18n/${language === 'fr' ? 'fr' : 'en'}.json`);
  const gateway = { rel: 'preconnect', href: environment.API_GATEWAY_URL, crossOrigin: 'anonymous' };
  document.head.append(Object.assign(document.createElement('link'), gateway));

  await (localStorage.getItem(signInKey)
    ? import('../shell/layouts/classic/layout-classic.component')
    : import('../auth/login/login.component'));
};
