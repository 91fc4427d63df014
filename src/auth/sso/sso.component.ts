import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { WINDOW } from '@core/services/window';

/** What the window that a sign-in provider returned to tells the one that opened it. */
export const ssoLoginSuccess = 'SSO_LOGIN_SUCCESS';

/** Where a sign-in provider sends the citizen back to, in the pop-up that links an account. */
@Component({ selector: 'app-sso', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class SsoComponent {
  constructor() {
    const page = inject(WINDOW);
    const { queryParams } = inject(ActivatedRoute).snapshot;
    const opener = page.opener as Window | null;
    if (opener && queryParams['code']) {
      opener.postMessage({ ...queryParams, type: ssoLoginSuccess }, page.location.origin);
      setTimeout(() => page.close(), 300);
    } else {
      void inject(Router).navigateByUrl('/login', { replaceUrl: true });
    }
  }
}
