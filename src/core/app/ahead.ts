import { signInKey } from '@core/services/auth/sign-in-key';
import { requestPluginConfiguration } from '../plugins/plugin-configuration';

/**
 * Asks for all that the first page waits for, so that it comes beside the program and not after it. What fails
 * here is reported, or tried again, by the part of the program that needs it.
 */
export const askAhead = ({ document, localStorage, navigator }: Window): void => {
  void requestPluginConfiguration().catch(() => undefined);

  const language = localStorage.getItem('nuvik-language') ?? navigator.language.slice(0, 2).toLowerCase();
  const texts = document.createElement('link');
  Object.assign(texts, { rel: 'preload', as: 'fetch', crossOrigin: 'anonymous' });
  texts.href = `./assets/i18n/${language === 'fr' ? 'fr' : 'en'}.json`;
  document.head.append(texts);

  if (localStorage.getItem(signInKey))
    import('../../shell/layouts/classic/layout-classic.component').catch(() => undefined);
};
