/*
 * Takes the credentials on the login page and either signs in at once or passes them on to the
 * choice of an organisation. A submission, by button or by detected autofill, runs through login,
 * processLogin, organisationKnown and signIn. The last dispatches the sign-in if the remembered
 * organisation was found, or else enciphers the password and goes to /select-city. Answers come
 * back through watchSignIn. The organisation field, fed from the store and the stored tag, decides
 * between the two ways, so organisationKnown has to settle before signIn reads it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { GaService } from '@core/services/analytics/ga.service';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { ScreenSizeService } from '@core/services/screen/screen-size.service';
import { WINDOW } from '@core/services/window';
import { login } from '@core/store/auth/auth.actions';
import { setOrganisation } from '@core/store/global/global.actions';
import {
  selectIsGenericUrl,
  selectOrganisationsFailed,
  selectOrganisationsPending,
  selectVisibleOrganisations,
} from '@core/store/global/global.selectors';
import { PrivacyPoliciesComponent } from '@features/shell/footer';
import type { Organisation } from '@models';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { emailPattern } from '@shared/forms/email-rules';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import {
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  pairwise,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { toOrganisationRecord } from '../organisation-record';
import { PasswordFieldComponent } from '../password-field/password-field.component';
import { isAutofill } from './autofill';
import { watchSignIn } from './sign-in-answers';
import { encipher, TempCredentialsService } from './temp-credentials.service';

/**
 * A failed list matters only on the generic URL; elsewhere the failure by itself neither opens the
 * reload dialog nor holds up a sign-in.
 */
const selectNeedsOrganisations = createSelector(
  selectOrganisationsFailed,
  selectIsGenericUrl,
  (failed, isGenericUrl) => failed && isGenericUrl,
);
/** They are on their way, or will be once the citizen has them loaded again. */
const selectAwaitsOrganisations = createSelector(
  selectOrganisationsPending,
  selectNeedsOrganisations,
  (isPending, areNeeded) => isPending || areNeeded,
);

@Component({
  selector: 'app-login',
  imports: [
    FloatingCenterHeaderComponent,
    FormErrorComponent,
    FormInputComponent,
    LoadingButtonComponent,
    PasswordFieldComponent,
    PrivacyPoliciesComponent,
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
  private readonly route = inject(ActivatedRoute);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly analytics = inject(GaService);
  private readonly screen = inject(ScreenSizeService);
  private readonly storage = inject(WINDOW).localStorage;
  private readonly tempCredentials = inject(TempCredentialsService);
  /**
   * A required query throws when read before the view exists, so the constructor must not read it.
   */
  private readonly submitButton = viewChild.required(LoadingButtonComponent);
  private readonly platform = Capacitor.getPlatform();

  /** The organisation that this device signed in to last. */
  private organisation?: Organisation;

  protected readonly isMobile = this.platform !== 'web';
  /**
   * Autofill detection compares single changes, so on a phone each one has to reach the form at
   * once; on the web a value arrives when its field loses focus.
   */
  protected readonly loginForm = inject(NonNullableFormBuilder).group(
    { email: ['', [Validators.required, emailPattern]], password: ['', Validators.required] },
    { updateOn: this.isMobile ? 'change' : 'blur' },
  );
  /** Between the form's sending and the sign-in, or the way to the choice of a town. */
  private readonly isPreparing = signal(false);
  private readonly isSigningIn = watchSignIn({
    errors: 'pages.login.errors',
    onSuccess: () => this.report('Login_Success', 'Login Successful'),
    onError: (status) => {
      // These three leave the remembered organisation in place. After any other status it is
      // forgotten in storage and in the field, so the next attempt leads to the choice of an
      // organisation.
      if ([401, 403, 423].includes(status)) return;
      this.storage.removeItem('nuvik-org');
      this.organisation = undefined;
    },
  });

  /**
   * The two phases overlap: signIn dispatches the login before its finally ends the preparation,
   * so the button does not come free in between.
   */
  protected readonly loading = computed(() => this.isSigningIn() || this.isPreparing());

  constructor() {
    this.store
      .select(selectVisibleOrganisations)
      .pipe(takeUntilDestroyed())
      .subscribe((organisations) => {
        const tag = this.storage.getItem('nuvik-org');
        // Without a match the earlier organisation stays, so a list that lacks it does not clear
        // the field. With duplicate tags the last entry wins.
        this.organisation = organisations.findLast((entry) => entry.tag === tag) ?? this.organisation;
      });
    if (this.route.snapshot.queryParamMap.get('onboarded')) this.storage.setItem('onboarded', 'true');
    // This call and the two below use takeUntilDestroyed without an argument, which needs the
    // constructor's injection context; called later they would throw.
    this.checkShowDeletedAccountDialog();
    this.offerReload();
    if (this.isMobile) this.setupMobileAutofillDetection();
  }

  protected showPrivacyPolicies(): boolean {
    return this.screen.currentScreenSize() === 'XSmall' && this.screen.isValidSmallScreen();
  }

  protected login(): void {
    if (this.loading()) return;
    // Ends the editing of the current field, whose value the form takes only then.
    this.submitButton().focus();
    // Sent before the validation, so attempts with an invalid form are reported too.
    this.report('Login_Attempt', 'Log In Button Clicked');
    if (this.platform !== 'ios') this.processLogin();
    else {
      timer(100)
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.processLogin());
    }
  }

  protected navigateToRegistration(): void {
    this.report('Navigate_To_Registration', 'Navigate to Registration');
    void this.router.navigateByUrl('/registration');
  }

  private processLogin(): void {
    // On iOS two taps within the 100 ms both pass the check in login. The first valid one to
    // arrive here sets isPreparing, and the second stops.
    if (this.loading()) return;
    this.loginForm.markAllAsTouched();
    if (this.loginForm.invalid) return;

    const { email, password } = this.loginForm.getRawValue();
    const username = email.toLowerCase();
    if (this.platform === 'ios') this.saveiOSCredentials(username, password);
    this.isPreparing.set(true);
    // This emits at most once, so one submission starts signIn at most once. If the page is
    // destroyed during the wait, nothing is emitted and no sign-in starts.
    this.organisationKnown().subscribe(
      () => void this.signIn(username, password).finally(() => this.isPreparing.set(false)),
    );
  }

  /** A device that remembers its organisation finds it in the list, which may still be on its way. */
  private organisationKnown(): Observable<unknown> {
    if (this.organisation || !this.storage.getItem('nuvik-org')) return of(true);
    // Waits while the list is pending or, on the generic URL, has failed. The constructor's
    // subscription is older and sees each state first, so the field is up to date when this emits.
    // A tag that the list does not contain ends the wait too, and signIn then goes to
    // /select-city.
    return this.store.select(selectAwaitsOrganisations).pipe(
      filter((isAwaited) => !isAwaited),
      take(1),
      takeUntilDestroyed(this.destroyRef),
    );
  }

  private async signIn(username: string, password: string): Promise<void> {
    if (this.organisation) {
      this.selectOrg(this.organisation);
      this.store.dispatch(login({ credentials: { username, password } }));
    } else {
      this.tempCredentials.save(await encipher(username, password));
      // Awaited, so that the button stays busy until the navigation has ended.
      await this.router.navigateByUrl('/select-city');
    }
  }

  /** The sign-in request names the current organisation, which has to be set before it starts. */
  private selectOrg(organisation: Organisation): void {
    this.report('City_Selected_Login', `City Selected: ${organisation.name}`);
    this.store.dispatch(setOrganisation({ organisation: toOrganisationRecord(organisation) }));
  }

  private saveiOSCredentials(username: string, password: string): void {
    // A citizen who declines is signed in all the same.
    import('@capgo/capacitor-autofill-save-password')
      .then(({ SavePassword }) => SavePassword.promptDialog({ username, password }))
      .catch(() => undefined);
  }

  private checkShowDeletedAccountDialog(): void {
    // distinctUntilChanged keeps changes of other parameters from opening a second dialog. Closing
    // the dialog removes deletedAccount, so a later one can open it again.
    this.route.queryParamMap
      .pipe(
        map((query) => !!query.get('deletedAccount')),
        distinctUntilChanged(),
        filter(Boolean),
        switchMap(() =>
          openLazyDialog(
            this.injector,
            () =>
              import('./account-deleted-dialog/account-deleted-dialog.component').then(
                (m) => m.AccountDeletedDialogComponent,
              ),
            { panelClass: 'account-deleted-dialog', autoFocus: false },
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Without the list of organisations nobody can sign in on the generic host. */
  private offerReload(): void {
    // The store's select repeats no equal value, so one lasting failure opens one dialog;
    // disableClose keeps Escape and backdrop clicks from dismissing it.
    this.store
      .select(selectNeedsOrganisations)
      .pipe(
        filter(Boolean),
        switchMap(() =>
          openLazyDialog(
            this.injector,
            () =>
              import('./get-organisations-error-dialog/get-organisations-error-dialog.component').then(
                (m) => m.GetOrganisationsErrorDialogComponent,
              ),
            { panelClass: 'get-organisations-error-dialog', disableClose: true },
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  private setupMobileAutofillDetection(): void {
    // Compares each state of the form with the one before, starting from the initial values. On
    // Android, with the email address already there, a password that goes from empty to four
    // characters in one change submits the form, while one that goes to three does not. take(1)
    // allows this once per page, so later changes do not submit again after a failed sign-in.
    this.loginForm.valueChanges
      .pipe(
        map(() => this.loginForm.getRawValue()),
        startWith(this.loginForm.getRawValue()),
        pairwise(),
        filter(
          ([before, now]) =>
            !this.loading() && this.loginForm.valid && isAutofill(this.platform, before, now),
        ),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.login());
  }

  private report(name: string, label: string): void {
    this.analytics.event(name, { event_category: 'Login', event_label: label, value: 1 });
  }
}
