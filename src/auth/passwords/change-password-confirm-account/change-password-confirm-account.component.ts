/*
 * Lets a citizen set a password with the token of a confirmation link. The form here holds the
 * control and its rules, while the child screen draws the field and reports the submission. That
 * event leads to the shared sender, which checks the form, dispatches the request, waits for its
 * answer and drives the loading state shown by the child.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import {
  changePasswordConfirmAccount,
  changePasswordConfirmAccountError,
  changePasswordConfirmAccountSuccess,
} from '@core/store/auth/auth.actions';
import { invitedPasswordPattern } from '../../form-rules';
import { NewPasswordComponent } from '../new-password/new-password.component';
import { injectSendPassword } from '../send-password';

/** Where a confirmation link leads whose account has no password yet. */
@Component({
  selector: 'app-change-password-confirm-account',
  imports: [NewPasswordComponent],
  template: `
    <app-new-password
      [password]="changePasswordConfirmAccountForm.controls.password"
      [loading]="sending.loading()"
      (submitted)="change()"
    />
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordConfirmAccountComponent {
  private readonly route = inject(ActivatedRoute);

  /**
   * Non-nullable, so the reset after a successful send brings back the empty string instead of
   * null, as the child's string control expects.
   */
  protected readonly changePasswordConfirmAccountForm = inject(NonNullableFormBuilder).group({
    password: ['', [Validators.required, Validators.minLength(8), invitedPasswordPattern]],
  });
  protected readonly sending = injectSendPassword({
    request: changePasswordConfirmAccount,
    success: changePasswordConfirmAccountSuccess,
    failure: changePasswordConfirmAccountError,
    errorText: 'pages.changePassword.errors.unknownError',
  });

  protected change(): void {
    const { password } = this.changePasswordConfirmAccountForm.getRawValue();
    // Read at the moment of sending, so no copy of the token has to be kept in step with the
    // address.
    const { token } = this.route.snapshot.queryParams;
    this.sending.send(this.changePasswordConfirmAccountForm, { password, token });
  }
}
