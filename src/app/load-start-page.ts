import { signInKey } from '@core/services/auth/sign-in-key';
import { signedInRoutes } from './signed-in.routes';

/**
 * The router begins when the texts and the plug-in list are there. The code of the page that a signed-in citizen
 * opens is asked for before them; what fails here the router tries again, and reports.
 */
export const loadStartPage = async ({ localStorage, location }: Window): Promise<void> => {
  try {
    if (!localStorage.getItem(signInKey)) return;
    const page = signedInRoutes.find(({ path }) => path === location.pathname.slice(1));
    await page?.loadComponent?.();
  } catch {
    // The program starts without it.
  }
};
