import { signInKey } from '@core/services/auth/sign-in-key';
import { signedInRoutes } from './signed-in.routes';

export const loadLogin = () => import('../auth/login/login.component').then((m) => m.LoginComponent);

/** Long after the first page, and long before most sign-outs. */
const quietTime = 5000;

/**
 * The router begins when the texts and the plug-in list are there. The code of the page that a signed-in citizen
 * opens is asked for before them; what fails here the router tries again, and reports.
 */
export const loadStartPage = async ({ localStorage, location }: Window): Promise<void> => {
  try {
    if (!localStorage.getItem(signInKey)) return;
    const page = signedInRoutes.find(({ path }) => path === location.pathname.slice(1));
    await page?.loadComponent?.();
    // Whoever signs out without a connection finds the login page all the same.
    setTimeout(() => loadLogin().catch(() => undefined), quietTime);
  } catch {
    // The program starts without it.
  }
};
