/*
 * Takes the token from the query parameters and hands it, with two sets of store actions, to the
 * shared confirmation component, which does the sending and shows the outcome. The only thing
 * added here is a flag in the browser's local storage, written once the account is confirmed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { WINDOW } from '@core/services/window';
import * as AuthActions from '@core/store/auth/auth.actions';
import { map } from 'rxjs';
import { ConfirmationComponent, type LinkRequest } from '../confirmation.component';

@Component({
  selector: 'app-confirm-account',
  imports: [ConfirmationComponent],
  template: `
    <app-confirmation
      texts="pages.confirmAccount"
      [token]="token()"
      [confirm]="confirm"
      [resend]="resend"
      (confirmed)="rememberOnboarding()"
    />
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmAccountComponent {
  private readonly storage = inject(WINDOW).localStorage;

  /**
   * The router's query parameters give their present value on subscription, which `requireSync`
   * relies on: without it `toSignal` would throw.
   */
  protected readonly token = toSignal<string>(
    inject(ActivatedRoute).queryParams.pipe(map(({ token }) => token)),
    { requireSync: true },
  );
  protected readonly confirm: LinkRequest = {
    request: AuthActions.confirmAccount,
    success: AuthActions.confirmAccountSuccess,
    failure: AuthActions.confirmAccountError,
  };
  protected readonly resend: LinkRequest = {
    request: AuthActions.retryConfirmAccount,
    success: AuthActions.retryConfirmAccountSuccess,
    failure: AuthActions.retryConfirmAccountError,
  };

  /**
   * Runs only after a successful answer, since the child emits `confirmed` in no other case.
   */
  protected rememberOnboarding(): void {
    this.storage.setItem('onboarded', 'true');
  }
}
