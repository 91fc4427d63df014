import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';

/** What the token of an e-mailed link says about itself; the gateway judges whether it is genuine. */
const decodeToken = (token: string | null): { exp?: unknown } | undefined => {
  try {
    const payload = (token ?? '').split('.')[1].replaceAll('-', '+').replaceAll('_', '/');
    const content: unknown = JSON.parse(atob(payload));
    return content && typeof content === 'object' ? content : undefined;
  } catch {
    return undefined;
  }
};

/** A token that cannot be read counts as expired. */
export const isTokenExpired = (token: string | null): boolean => {
  const content = decodeToken(token);
  return !content || (typeof content.exp === 'number' && Date.now() > content.exp * 1000);
};

/** Tells that a link has expired, over the login page, which takes the place of the page and its token. */
export const injectExpiredLink = (texts: 'tokenExpired' | 'tokenExpiredPassword') => {
  const dialogs = inject(DialogsService);
  const router = inject(Router);
  const translate = inject(TranslateService);

  return (): void => {
    dialogs
      .confirm({
        title: translate.instant(`components.${texts}.title`),
        body: translate.instant(`components.${texts}.tokenExpiredDialog`),
        confirm: translate.instant('components.tokenExpired.button'),
        cancel: false,
      })
      .subscribe();
    void router.navigateByUrl('/login', { replaceUrl: true });
  };
};
