/*
 * Checks the token of the link before anything is sent. A token that has not expired goes into a
 * signal, which makes the template create the shared confirmation component, and that one sends
 * the request by itself. An expired one opens a dialog instead.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import * as UserActions from '@core/store/user/user.actions';
import { TranslateService } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { injectExpiredLink, isTokenExpired } from '../../link-token';
import { ConfirmationComponent, type LinkRequest } from '../confirmation.component';

@Component({
  selector: 'app-confirm-email',
  imports: [ConfirmationComponent],
  template: `
    @if (token(); as token) {
      <app-confirmation texts="pages.confirmEmail" [token]="token" [confirm]="confirm" [resend]="resend" />
    }
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmEmailComponent {
  protected readonly token = signal('');
  protected readonly confirm: LinkRequest = {
    request: UserActions.confirmEmail,
    success: UserActions.confirmEmailSuccess,
    failure: UserActions.confirmEmailError,
  };
  protected readonly resend: LinkRequest = {
    request: UserActions.confirmEmailRetry,
    success: UserActions.confirmEmailRetrySuccess,
    failure: UserActions.confirmEmailRetryError,
  };

  constructor() {
    // Injects services, so it has to be called here and not in the callback below, where there is
    // no injection context.
    const openTokenExpiredDialog = injectExpiredLink('tokenExpired');
    const { queryParams } = inject(ActivatedRoute);
    // The dialog reads its texts with `instant`, which does not wait, so the dictionary has to be
    // there before the token is judged.
    inject(TranslateService)
      .get('frontEnd')
      .pipe(
        switchMap(() => queryParams),
        takeUntilDestroyed(),
      )
      .subscribe(({ token }) => {
        if (isTokenExpired(token)) openTokenExpiredDialog();
        else this.token.set(token);
      });
  }
}
