/*
 * Lets an invited citizen choose and confirm a first password in the language of the invitation.
 * The query parameters supply the token, which is kept for sending, and the language, which at
 * first changes only the displayed texts. Submitting hands the form and the token to the shared
 * sender, which validates, dispatches and reacts to the answer. When the page is destroyed, the
 * language then shown is written to the store if it differs from the stored one.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import {
  importUserCreatePassword,
  importUserCreatePasswordError,
  importUserCreatePasswordSuccess,
} from '@core/store/auth/auth.actions';
import { setLanguage } from '@core/store/global/global.actions';
import { selectLanguage } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { invitedPasswordPattern, passwordMatchValidator } from '../../form-rules';
import { FloatingCenterHeaderComponent } from '../../header/floating-center-header.component';
import { PasswordFieldComponent } from '../../password-field/password-field.component';
import {
  matchRequirement,
  PasswordRequirementsComponent,
} from '../requirements/password-requirements.component';
import { injectSendPassword } from '../send-password';

/** The languages that have texts. */
const spoken = ['en', 'fr'];

/** Where the invitation leads that an organisation sends to the citizens whose accounts it created. */
@Component({
  selector: 'app-import-user-create-password',
  imports: [
    FloatingCenterHeaderComponent,
    LoadingButtonComponent,
    PasswordFieldComponent,
    PasswordRequirementsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './import-user-create-password.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class ImportUserCreatePasswordComponent {
  private readonly build = inject(NonNullableFormBuilder);
  /**
   * Shared by both fields, so the confirmation meets the same rules as the password; that the two
   * are equal is checked by the group's validator.
   */
  private readonly rules = [Validators.required, Validators.minLength(8), invitedPasswordPattern];
  private token = '';

  protected readonly matchRequirement = matchRequirement;
  /**
   * Both controls inherit the blur setting from the group. Their values and validity change when a
   * field is left, not with each keystroke, so a half-typed confirmation is not yet judged as a
   * mismatch.
   */
  protected readonly importUserCreatePasswordForm = this.build.group(
    {
      password: this.build.control('', this.rules),
      confirmPassword: this.build.control('', this.rules),
    },
    { validators: passwordMatchValidator('password', 'confirmPassword'), updateOn: 'blur' },
  );
  protected readonly sending = injectSendPassword({
    request: importUserCreatePassword,
    success: importUserCreatePasswordSuccess,
    failure: importUserCreatePasswordError,
    errorText: 'pages.importUserCreatePassword.errors.unknownError',
  });

  constructor() {
    const translate = inject(TranslateService);
    const store = inject(Store);
    const stored = store.selectSignal(selectLanguage);
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe(({ token, lang }) => {
        this.token = token;
        // A missing parameter becomes the text 'undefined', which is not in the list, so the
        // current language stays. 'FR' becomes 'fr' and is used; 'fr-CA' matches nothing and is
        // ignored.
        const language = String(lang).toLowerCase();
        // Not kept yet: the choice is the organisation's, not the citizen's.
        if (spoken.includes(language)) translate.use(language);
      });
    // Who goes on from here does so in the language that he has read so far.
    inject(DestroyRef).onDestroy(() => {
      // Both languages are read at the time of leaving, so a change made in the meantime counts.
      // With 'en' stored and 'fr' shown, 'fr' is dispatched; with 'fr' in both places, or no
      // language loaded yet, nothing is.
      const shown = translate.getCurrentLang();
      if (shown && shown !== stored()) store.dispatch(setLanguage({ language: shown }));
    });
  }

  protected change(): void {
    const { password } = this.importUserCreatePasswordForm.getRawValue();
    this.sending.send(this.importUserCreatePasswordForm, { password, token: this.token });
  }
}
