/*
 * Registers a new citizen and lets him choose the organisation he signs up with. Two forms work
 * side by side: one for the organisation, whose choice goes to the store at once, and one for the
 * personal data, which is sent on submission. The organisation becomes required when the store
 * delivers a list that is not empty. Submitting checks both forms and dispatches the registration;
 * the answer arrives as a separate action that ends the loading state. Success leads to the login
 * page, while an error keeps what was entered.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  FormControl,
  FormGroup,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { GaService } from '@core/services/analytics/ga.service';
import { MessageService } from '@core/services/message/message.service';
import { openInBrowser } from '@core/services/web-address';
import { WINDOW } from '@core/services/window';
import { setOrganisation } from '@core/store/global/global.actions';
import { selectOrganisationsFailed, selectVisibleOrganisations } from '@core/store/global/global.selectors';
import { registration, registrationError, registrationSuccess } from '@core/store/user/user.actions';
import { privateSettings } from '@environments';
import type { Organisation } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { emailPattern } from '@shared/forms/email-rules';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { LoadAgainComponent } from '@shared/load-state/load-again.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { passwordMatchValidator, strongPasswordPattern } from '../form-rules';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { toOrganisationRecord } from '../organisation-record';
import { PasswordFieldComponent } from '../password-field/password-field.component';
import {
  matchRequirement,
  PasswordRequirementsComponent,
} from '../passwords/requirements/password-requirements.component';

@Component({
  selector: 'app-registration',
  imports: [
    FloatingCenterHeaderComponent,
    FormCheckboxComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectComponent,
    LoadAgainComponent,
    LoadingButtonComponent,
    PasswordFieldComponent,
    PasswordRequirementsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './registration.component.html',
  styleUrl: './registration.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class RegistrationComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly analytics = inject(GaService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();
  private readonly window = inject(WINDOW);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly build = inject(NonNullableFormBuilder);

  protected readonly isIOS = Capacitor.getPlatform() === 'ios';
  protected readonly matchRequirement = matchRequirement;
  protected readonly loading = signal(false);

  private readonly visibleOrganisations = this.store.selectSignal(selectVisibleOrganisations);
  /**
   * Each option carries the whole organisation as its value, so a choice can be turned into the
   * store's record without a lookup. One without a name gets an empty label.
   */
  protected readonly organisations = computed(() =>
    this.visibleOrganisations().map((value) => ({ label: value.name ?? '', value })),
  );
  /**
   * Turned on by the first list that is not empty; a later empty list does not turn it off again.
   */
  protected readonly showOrgSelector = signal(false);
  protected readonly hasNoOrganisations = this.store.selectSignal(selectOrganisationsFailed);
  /**
   * Has no validator at first, so a registration is not blocked while no organisations are
   * available. The required rule is added in offerOrganisations, together with showing the
   * selector.
   */
  protected readonly orgForm = new FormGroup({ organisation: new FormControl<Organisation | null>(null) });

  /**
   * The confirmation only has to be filled in by its own rule; the group's validator compares it
   * with the password. For the checkbox, requiredTrue is needed because the plain required rule
   * accepts false as a value.
   */
  protected readonly registrationForm = this.build.group(
    {
      email: ['', [Validators.required, emailPattern]],
      password: ['', [Validators.required, strongPasswordPattern]],
      confirmPassword: ['', Validators.required],
      firstName: ['', [Validators.required, Validators.minLength(2)]],
      lastName: ['', [Validators.required, Validators.minLength(2)]],
      accept: [false, Validators.requiredTrue],
    },
    { validators: passwordMatchValidator('password', 'confirmPassword') },
  );

  /**
   * Both helpers have to be called from here: they use inject or takeUntilDestroyed without an
   * argument, which work only in an injection context. Called later, for example from a click,
   * they would throw.
   */
  constructor() {
    this.report('Visit_Registration_Page', 'Visit Account Creation/Register Page');
    this.listenToAnswers();
    this.offerOrganisations();
  }

  /**
   * A press during a running request is ignored. Both forms are marked before either is judged, so
   * mistakes in the two of them are marked in one go, and the view moves to the first invalid
   * control.
   */
  protected register(): void {
    if (this.loading()) return;
    this.orgForm.markAllAsTouched();
    this.registrationForm.markAllAsTouched();
    if (this.orgForm.invalid || this.registrationForm.invalid) {
      this.scrollToFirstInvalidControl();
      return;
    }
    const { firstName, lastName, password, email } = this.registrationForm.getRawValue();
    // Set before the dispatch, since the answer's handlers clear it; the other order could leave
    // it on after an immediate answer.
    this.loading.set(true);
    this.report('Registration_Attempt', 'User Registration Attempt');
    // The payload names no organisation, because that choice has already gone to the store. The
    // e-mail is lowered only in what is sent; the field keeps the spelling typed.
    this.store.dispatch(
      registration({ payload: { firstName, lastName, password, email: email.toLowerCase() } }),
    );
  }

  protected navigateToLogin(): void {
    this.report('Navigate_Login_Registration', 'Navigate to Login');
    void this.router.navigateByUrl('/login');
  }

  protected async openDisclaimerLink(path: string, name: string, event: Event): Promise<void> {
    // Has to come before the first await: once the handler has given control back, the browser
    // would already have followed the link itself.
    event.preventDefault();
    this.report('Link_Click_Registration', `Click on ${name}`);
    if (Capacitor.isNativePlatform()) {
      // In the native app the path needs the website's address in front, because the app's own
      // page is not served from there. On the web, '/terms' resolves against the current site and
      // opens in a new tab.
      await openInBrowser(privateSettings.WEB_URL + path);
    } else {
      this.window.open(path, '_blank');
    }
  }

  /** The field comes with its choices. */
  protected focusOrganisation(): void {
    // Looks the element up when it runs, not when it is defined, since the combobox may not be
    // rendered yet. If there is none even then, the focus stays where it is.
    const focus = () => this.element.nativeElement.querySelector<HTMLElement>('[role=combobox]')?.focus();
    // The injector is passed explicitly because this method runs outside construction, where
    // afterNextRender finds no injection context.
    afterNextRender(focus, { injector: this.injector });
  }

  /**
   * Does the reporting only; the store learns of the choice through the valueChanges subscription
   * in offerOrganisations.
   */
  protected onOrganisationChange(organisation: Organisation | null): void {
    this.report('City_Selected_Registration', `City/Organization Selected: ${organisation?.name}`);
  }

  private offerOrganisations(): void {
    const { organisation } = this.orgForm.controls;
    this.store
      .select(selectVisibleOrganisations)
      .pipe(takeUntilDestroyed())
      .subscribe((organisations) => {
        // An empty list changes nothing, so the organisation stays optional until there is
        // something to choose from. Later lists run through the same steps without harm, as
        // Angular does not add the same validator twice.
        if (!organisations.length) return;
        this.showOrgSelector.set(true);
        organisation.addValidators(Validators.required);
        // Adding a validator does not recheck the control, so without this the empty field would
        // still count as valid. It is silent because an event would reach the subscription below
        // and dispatch an existing choice again with each new list.
        organisation.updateValueAndValidity({ emitEvent: false });
      });
    // The sign-up goes to the current organisation.
    organisation.valueChanges.pipe(takeUntilDestroyed()).subscribe((chosen) => {
      // Clearing the field dispatches nothing, so the organisation set last stays current.
      if (chosen) this.store.dispatch(setOrganisation({ organisation: toOrganisationRecord(chosen) }));
    });
  }

  private listenToAnswers(): void {
    const actions$ = inject(Actions);
    actions$.pipe(ofType(registrationSuccess), takeUntilDestroyed()).subscribe(() => {
      this.loading.set(false);
      this.report('Registration_Complete', 'Registration Complete');
      const tag = this.orgForm.value.organisation?.tag;
      // Written only if the chosen organisation has a tag; otherwise an entry from earlier stays
      // as it is. The tag comes from orgForm, which the reset below does not touch.
      if (tag) this.window.localStorage.setItem('nuvik-org', tag);
      this.messages.customSuccess(this.translate.instant('common.successCheckEmail'));
      this.registrationForm.reset();
      void this.router.navigateByUrl('/login');
    });
    // Status 409, the HTTP code for a conflict, is told to the citizen as an account already in
    // use. Any other status, such as 500, gives the general text. The form is not reset, so he can
    // correct it and send again.
    actions$.pipe(ofType(registrationError), takeUntilDestroyed()).subscribe(({ error: { status } }) => {
      this.loading.set(false);
      this.report('Registration_Error', `Registration Error: ${status}`);
      const text = status === 409 ? 'alreadyUsed' : 'notRegistered';
      this.messages.error(this.translate.instant(`pages.registration.errors.${text}`));
    });
  }

  private report(name: string, label: string): void {
    this.analytics.event(name, { event_category: 'Registration', event_label: label, value: 1 });
  }
}
