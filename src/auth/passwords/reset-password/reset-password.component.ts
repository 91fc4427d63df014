/*
 * Requests the e-mail with which a forgotten password can be replaced. A valid address is
 * dispatched to the store, and the outcome comes back separately as a success or error action, for
 * which the constructor listens from the start. Success shows a message, clears the form and leads
 * to the login page; failure ends the loading state and leaves the address in place for another
 * try. The loading flag and the last address sent together decide whether a further press is a
 * repetition.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { GaService } from '@core/services/analytics/ga.service';
import { MessageService } from '@core/services/message/message.service';
import {
  requestPasswordReset,
  requestPasswordResetError,
  requestPasswordResetSuccess,
} from '@core/store/auth/auth.actions';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { emailPattern } from '@shared/forms/email-rules';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FloatingCenterHeaderComponent } from '../../header/floating-center-header.component';

@Component({
  selector: 'app-reset-password',
  imports: [
    FloatingCenterHeaderComponent,
    FormErrorComponent,
    FormInputComponent,
    LoadingButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './reset-password.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class ResetPasswordComponent {
  private readonly store = inject(Store);
  private readonly analytics = inject(GaService);
  private readonly location = inject(Location);

  protected readonly resetPasswordForm = inject(NonNullableFormBuilder).group({
    email: ['', [Validators.required, emailPattern]],
  });

  protected readonly loading = signal(false);
  /**
   * Means something only while a request is loading. After a failure the loading flag is false, so
   * the same address may be sent again.
   */
  private sentTo = '';

  constructor() {
    const actions$ = inject(Actions);
    const router = inject(Router);
    const messages = inject(MessageService);
    const translate = inject(TranslateService);
    // Subscribed during construction, because takeUntilDestroyed without an argument needs the
    // injection context. It also ends the listening when the page is left, so a late answer does
    // not navigate from elsewhere.
    actions$.pipe(ofType(requestPasswordResetSuccess), takeUntilDestroyed()).subscribe(() => {
      this.report('Forgotten_Password_Completed', 'Login', 'Forgotten Password Completed');
      messages.customSuccess(translate.instant('common.successCheckEmail'));
      this.resetPasswordForm.reset();
      void router.navigateByUrl('/login');
    });
    actions$.pipe(ofType(requestPasswordResetError), takeUntilDestroyed()).subscribe(() => {
      this.loading.set(false);
      messages.error(translate.instant('pages.resetPassword.errors.tryAgainLater'));
    });
  }

  protected reset(): void {
    const { email } = this.resetPasswordForm.getRawValue();
    // An address that was wrong may be corrected and sent meanwhile; the same one would get two mails.
    if (this.loading() && email === this.sentTo) return;
    // Comes before the validity check, so that an empty field nobody has visited is marked as well
    // when the attempt is refused.
    this.resetPasswordForm.markAllAsTouched();
    if (this.resetPasswordForm.invalid) {
      this.report('password_reset_failed', 'Password Reset', 'Failed Password Reset Attempt');
      return;
    }
    // Reported after the checks: an invalid form counts as failed, a request that goes out counts
    // as an attempt, and a repeated press for the same address counts as neither.
    this.report('Password_Reset_Attempt', 'Password Reset', 'Attempt to Reset Password');
    this.sentTo = email;
    // Set before the dispatch. If an answer came at once, setting it afterwards would undo the
    // error handler's reset and leave the page loading.
    this.loading.set(true);
    this.store.dispatch(requestPasswordReset({ email }));
  }

  /**
   * Returns to the previous entry of the history, which need not be the login page.
   */
  protected cancel(): void {
    this.location.back();
  }

  private report(name: string, category: string, label: string): void {
    this.analytics.event(name, { event_category: category, event_label: label, value: 1 });
  }
}
