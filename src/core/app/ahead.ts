import { signInKey } from '@core/services/auth/sign-in-key';
import { environment } from '@environments';
import { requestPluginConfiguration } from '../plugins/plugin-configuration';

/**
 * Asks for all that the first page waits for, so that it comes beside the program and not after it. What fails
 * here is reported, or tried again, by the part of the program that needs it.
 */
export const askAhead = ({ document, localStorage, navigator }: Window): void => {
  const hint = (rel: string, href: string, as = '') =>
    document.head.append(
      Object.assign(document.createElement('link'), { rel, href, as, crossOrigin: 'anonymous' }),
    );

  void requestPluginConfiguration().catch(() => undefined);
  const language = localStorage.getItem('nuvik-language') ?? navigator.language.slice(0, 2).toLowerCase();
  hint('preload', `./assets/i18n/${language === 'fr' ? 'fr' : 'en'}.json`, 'fetch');
  hint('preconnect', environment.API_GATEWAY_URL);

  if (localStorage.getItem(signInKey))
    import('../../shell/layouts/classic/layout-classic.component').catch(() => undefined);
};
