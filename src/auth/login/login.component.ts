import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Router, RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { takeHandOff } from '@core/services/auth/hand-off';
import { WINDOW } from '@core/services/window';
import { login, switchOrganisation } from '@core/store/auth/auth.actions';
import { setOrganisation } from '@core/store/global/global.actions';
import { selectVisibleOrganisations } from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { emailPattern } from '../form-rules';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { toOrganisationRecord } from '../organisation-record';
import { watchSignIn } from './sign-in-answers';
import { encipher, TempCredentialsService } from './temp-credentials.service';

@Component({
  selector: 'app-login',
  imports: [
    FloatingCenterHeaderComponent,
    FormErrorComponent,
    FormInputComponent,
    MatProgressSpinner,
    ReactiveFormsModule,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './login.component.html',
  styleUrl: './login.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly storage = inject(WINDOW).localStorage;
  private readonly tempCredentials = inject(TempCredentialsService);
  private readonly submitButton = viewChild.required<ElementRef<HTMLButtonElement>>('submitButton');

  /** The organisation that this device signed in to last. */
  private organisation?: Organisation;

  protected readonly showPassword = signal(false);
  protected readonly loading = watchSignIn({
    errors: 'pages.login.errors',
    onError: (status) => {
      if ([401, 403, 423].includes(status)) return;
      this.storage.removeItem('nuvik-org');
      this.organisation = undefined;
    },
  });

  protected readonly loginForm = inject(NonNullableFormBuilder).group(
    { email: ['', [Validators.required, emailPattern]], password: ['', Validators.required] },
    { updateOn: Capacitor.isNativePlatform() ? 'change' : 'blur' },
  );

  constructor() {
    this.store
      .select(selectVisibleOrganisations)
      .pipe(takeUntilDestroyed())
      .subscribe((organisations) => {
        const tag = this.storage.getItem('nuvik-org');
        this.organisation = organisations.findLast((entry) => entry.tag === tag) ?? this.organisation;
      });

    const authInfo = takeHandOff();
    if (authInfo) this.store.dispatch(switchOrganisation({ authInfo }));
  }

  protected login(): void {
    // Ends the editing of the current field, whose value the form takes only then.
    this.submitButton().nativeElement.focus();
    if (!this.loading()) void this.processLogin();
  }

  private async processLogin(): Promise<void> {
    this.loginForm.markAllAsTouched();
    if (this.loginForm.invalid) return;
    const { email, password } = this.loginForm.getRawValue();
    const username = email.toLowerCase();
    if (this.organisation) {
      this.selectOrg(this.organisation);
      this.store.dispatch(login({ credentials: { username, password } }));
    } else {
      this.tempCredentials.save(await encipher(username, password));
      if (!this.destroyRef.destroyed) void this.router.navigateByUrl('/select-city');
    }
  }

  private selectOrg(organisation: Organisation): void {
    this.store.dispatch(setOrganisation({ organisation: toOrganisationRecord(organisation) }));
  }
}
