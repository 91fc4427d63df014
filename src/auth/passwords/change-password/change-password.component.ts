/*
 * Sets a new password with the token of an e-mailed link and adopts the language the link names.
 * Once the translations are there, the constructor follows the query parameters, keeps the token
 * and either opens the dialog for an expired link or stores the language. The child screen reports
 * the submission, and the shared sender then dispatches the form's password with the kept token.
 * Its loading state goes back to the child.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { GaService } from '@core/services/analytics/ga.service';
import { WINDOW } from '@core/services/window';
import { changePassword, changePasswordError, changePasswordSuccess } from '@core/store/auth/auth.actions';
import { setLanguage } from '@core/store/global/global.actions';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { strongPasswordPattern } from '../../form-rules';
import { injectExpiredLink, isTokenExpired } from '../../link-token';
import { NewPasswordComponent } from '../new-password/new-password.component';
import { injectSendPassword } from '../send-password';

/** Where the link of a forgotten password leads. */
@Component({
  selector: 'app-change-password',
  imports: [NewPasswordComponent],
  template: `
    <app-new-password
      [password]="changePasswordForm.controls.password"
      [loading]="sending.loading()"
      (submitted)="change()"
    />
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordComponent {
  private readonly analytics = inject(GaService);
  private readonly storage = inject(WINDOW).localStorage;
  private token = '';

  protected readonly changePasswordForm = inject(NonNullableFormBuilder).group({
    password: ['', [Validators.required, Validators.minLength(8), strongPasswordPattern]],
  });
  protected readonly sending = injectSendPassword({
    request: changePassword,
    success: changePasswordSuccess,
    failure: changePasswordError,
    errorText: 'pages.changePassword.errors.unknownError',
    // Runs before the sender shows its message, resets the form and leaves for the login page; a
    // refused password does not get here.
    onSuccess: () => {
      this.analytics.event('Password_Change_Success', {
        event_category: 'Password Change',
        event_label: 'Password Change Successful',
        value: 1,
      });
      this.storage.setItem('onboarded', 'true');
    },
  });

  constructor() {
    const store = inject(Store);
    const openTokenExpiredDialog = injectExpiredLink('tokenExpiredPassword');
    const { queryParams } = inject(ActivatedRoute);
    // The page may open before its texts are there, and the dialog reads them once.
    inject(TranslateService)
      .get('components')
      .pipe(
        switchMap(() => queryParams),
        takeUntilDestroyed(),
      )
      .subscribe(({ token, lang }) => {
        // Kept before the expiry check, so the field follows the address in both cases. A later
        // change of the query parameters replaces it, and the next submission sends the new one.
        this.token = token;
        // An expired link leaves the stored language alone. Otherwise exactly 'fr' gives French
        // and everything else English: lang=fr stores 'fr', while lang=de or no lang at all stores
        // 'en'.
        if (isTokenExpired(token)) openTokenExpiredDialog();
        else store.dispatch(setLanguage({ language: lang === 'fr' ? 'fr' : 'en' }));
      });
  }

  protected change(): void {
    const { password } = this.changePasswordForm.getRawValue();
    this.sending.send(this.changePasswordForm, { password, token: this.token });
  }
}
