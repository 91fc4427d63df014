import { EnvironmentInjector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { TranslateService } from '@ngx-translate/core';
import type {
  ConfirmDialogComponent,
  ConfirmDialogData,
} from '@shared/dialogs/confirm-dialog/confirm-dialog.component';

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
  const injector = inject(EnvironmentInjector);
  const router = inject(Router);
  const translate = inject(TranslateService);

  return (): void => {
    const confirm = {
      text: translate.instant('components.tokenExpired.button'),
      class: 'nuvik-button nuvik-button--blue',
    };
    openLazyDialog<ConfirmDialogComponent, unknown, ConfirmDialogData>(
      injector,
      () =>
        import('@shared/dialogs/confirm-dialog/confirm-dialog.component').then(
          (m) => m.ConfirmDialogComponent,
        ),
      {
        panelClass: 'confirm-dialog',
        autoFocus: false,
        maxWidth: '580px',
        width: '100%',
        data: {
          title: translate.instant(`components.${texts}.title`),
          body: translate.instant(`components.${texts}.tokenExpiredDialog`),
          buttons: { confirm },
        },
      },
    ).subscribe((dialog) => dialog.componentInstance.onSubmit.subscribe(() => dialog.close()));
    void router.navigateByUrl('/login', { replaceUrl: true });
  };
};
