/*
 * Collects a new card's details and trades them for a token from the payment vault. Once the view
 * exists, the vault is loaded, its handlers are attached and its two frames are set up. A submit
 * asks the vault to validate, a valid answer starts the tokenising with the billing address, and
 * the token goes to the host through an output. The step signal carries the form through this
 * sequence, and together with the host's loading input it closes the fields.
 */
import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { selectProfile } from '@core/store/user/user.selectors';
import { privateSettings } from '@environments';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { catchError, filter, map, of, switchMap, take } from 'rxjs';
import { validateExpDate } from '../card-expiry';
import { billingAddress } from './billing-address';
import { hostedFieldStyle } from './hosted-field-style';
import { type HostedField, type Vault, VaultLoader } from './vault';

export enum PaymentFormMode {
  retainCard = 'retainCard',
  payNow = 'payNow',
}

export interface PaymentTokenEvent {
  token: string;
  retainCard: boolean;
  cardType: string;
  cardName: string;
}

export const mostSavedCards = 3;

const digit = /\d/;

/**
 * The form for a new card. Its number and CVV are typed into frames of the payment vault, which hands out a
 * token for them: they never reach this program. The vault serves one form at a time.
 */
@Component({
  selector: 'app-payment-form',
  imports: [
    FormCheckboxComponent,
    FormErrorComponent,
    FormInputComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './payment-form.component.html',
  styleUrl: './payment-form.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentFormComponent implements AfterViewInit {
  readonly mode = input(PaymentFormMode.retainCard);
  /** The host is busy with the token it got. */
  readonly loading = input(false);
  /** The organisation takes freshly typed cards only, and none may be kept. */
  readonly isCvvRequiredOrgTag = input(false);

  readonly spreedlyToken = output<PaymentTokenEvent>();
  readonly loadingOutput = output<boolean>();
  readonly useSavedCard = output();

  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(Store);
  private readonly vaultLoader = inject(VaultLoader);
  private readonly users = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly submitButton = viewChild.required(LoadingButtonComponent);

  protected readonly modes = PaymentFormMode;
  protected readonly expDateMask = { mask: [digit, digit, '/', digit, digit] };
  protected readonly form = inject(NonNullableFormBuilder).group({
    cardName: '',
    fullName: ['', Validators.required],
    expDate: ['', [Validators.required, validateExpDate]],
    retainCard: false,
  });

  private readonly profile = this.store.selectSignal(selectProfile);
  /**
   * A profile that is not loaded yet, or has no card list, counts as zero cards.
   */
  private readonly savedCards = computed(() => this.profile()?.creditCards?.length ?? 0);
  protected readonly userName = computed(() => {
    const profile = this.profile();
    return profile ? `${profile.firstName} ${profile.lastName}` : '';
  });
  protected readonly nextCardNumber = computed(() => this.savedCards() + 1);
  protected readonly userHasSavedCards = computed(() => this.savedCards() > 0);
  protected readonly userHasMaxCards = computed(() => this.savedCards() >= mostSavedCards);

  /** Present once its fields are ready. */
  private readonly vault = signal<Vault | undefined>(undefined);
  protected readonly hasVaultFailed = signal(false);
  protected readonly isReady = computed(() => this.vault() !== undefined);

  /**
   * The step moves from editing to checking in submit and to tokenising in tokenize. A token, an
   * error from the vault or a last invalid answer brings it back to editing. The handlers compare
   * it to ignore answers that come outside their step.
   */
  private readonly step = signal<'editing' | 'checking' | 'tokenising'>('editing');
  protected readonly isBusy = computed(() => this.loading() || this.step() !== 'editing');

  /**
   * A field may appear here more than once, as each blur appends it; markOf asks just whether it
   * is included.
   */
  private readonly blurredFields = signal<readonly HostedField[]>([]);
  private readonly validity = signal<Partial<Record<HostedField, boolean>>>({});
  /** The vault's answers do not tell which question they belong to. */
  private awaitedValidations = 0;
  /**
   * The comparison with false matters: undefined means not left or not yet answered, and must not
   * show an error.
   */
  protected readonly showNumberFieldError = computed(() => this.markOf('number') === false);
  protected readonly showCvvFieldError = computed(() => this.markOf('cvv') === false);

  constructor() {
    // Disabling the group makes form.valid false and empties form.value of these controls, so code
    // that runs while the form is busy reads getRawValue instead.
    effect(() => (this.isBusy() ? this.form.disable() : this.form.enable()));
    // Runs again when the vault becomes ready, a mark changes or the busy state changes, since the
    // frames get their look through setStyle alone.
    effect(() => {
      for (const field of ['number', 'cvv'] as const)
        this.vault()?.setStyle(field, hostedFieldStyle(this.markOf(field), this.isBusy()));
    });
  }

  ngAfterViewInit(): void {
    void this.connect();
  }

  protected async connect(): Promise<void> {
    this.hasVaultFailed.set(false);
    try {
      const vault = await this.vaultLoader.load();
      // The component may be gone by the time the script has loaded. It must not then attach
      // handlers to the vault object, which is global and outlives it.
      if (this.destroyRef.destroyed) return;
      this.destroyRef.onDestroy(() => vault.removeHandlers());
      // The handlers are attached before init, so that the ready event cannot come before someone
      // listens.
      this.listenTo(vault);
      vault.init(privateSettings.SPREEDLY_ENVIRONMENT_KEY, {
        numberEl: 'spreedly-number',
        cvvEl: 'spreedly-cvv',
      });
    } catch {
      this.hasVaultFailed.set(true);
    }
  }

  protected submit(): void {
    const vault = this.vault();
    if (!vault || this.isBusy()) return;
    // Both hosted fields count as left from here on, so one that was never entered can show its
    // error too.
    this.blurredFields.set(['number', 'cvv']);
    this.form.markAllAsTouched();
    // Asked before the form's own validity is looked at, so the hosted fields get their marks even
    // when the name or the date stops the submit.
    this.validateHostedFields(vault);
    // This must be read before the step changes: a busy form is disabled, and a disabled group is
    // not valid.
    if (!this.form.valid) return;
    // The fields close meanwhile, and the focus would be lost with them.
    this.submitButton().focus();
    // What was typed last in a hosted field is known only with the vault's answer.
    this.step.set('checking');
  }

  private listenTo(vault: Vault): void {
    vault.on('ready', () => {
      vault.setFieldType('number', 'text');
      vault.setNumberFormat('prettyFormat');
      vault.setPlaceholder('number', '4111 1111 1111 1111');
      vault.setPlaceholder('cvv', '123');
      // Setting the signal makes isReady true and triggers the first styling of both fields.
      this.vault.set(vault);
    });
    vault.on('fieldEvent', (field, type) => {
      if (type !== 'blur') return;
      this.blurredFields.update((fields) => [...fields, field]);
      this.validateHostedFields(vault);
    });
    // Leaving the CVV field and submitting at once leaves two answers awaited. If the first is
    // invalid, the count falls to 1 and the step stays checking; the second then either starts the
    // tokenising or, with the count at 0, reopens the form. A valid answer starts it without
    // waiting for the rest. The lower bound keeps an unasked answer from making the count
    // negative.
    vault.on('validation', ({ validNumber, validCvv }) => {
      this.awaitedValidations = Math.max(0, this.awaitedValidations - 1);
      this.validity.set({ number: validNumber, cvv: validCvv });
      if (this.step() !== 'checking') return;
      if (validNumber && validCvv) this.tokenize(vault);
      else if (this.awaitedValidations === 0) this.step.set('editing');
    });
    vault.on('paymentMethod', (token, method) => {
      // A token that comes when none is awaited is dropped, so the host gets one token for each
      // tokenising at most.
      if (this.step() !== 'tokenising') return;
      const { retainCard, cardName } = this.form.getRawValue();
      this.step.set('editing');
      this.spreedlyToken.emit({ token, retainCard, cardType: method.card_type, cardName });
    });
    // Just the first error is shown. An empty list leaves it undefined, and showVaultError then
    // stays silent, but the form still reopens.
    vault.on('errors', ([error]) => {
      this.step.set('editing');
      this.loadingOutput.emit(false);
      this.showVaultError(error);
    });
  }

  private validateHostedFields(vault: Vault): void {
    this.awaitedValidations++;
    vault.validate();
  }

  /**
   * Waits for a loaded profile and takes it once, so later changes in the store do not tokenise
   * again. If the cards cannot be fetched, the failure is shown and an empty list goes on, which
   * makes billingAddress use the profile's address. For an expiry of 07/29 the vault gets month 07
   * and year 2029.
   */
  private tokenize(vault: Vault): void {
    this.step.set('tokenising');
    this.loadingOutput.emit(true);
    const { fullName, expDate } = this.form.getRawValue();
    this.store
      .select(selectProfile)
      .pipe(
        filter(Boolean),
        take(1),
        switchMap((profile) =>
          this.users.getCards().pipe(
            map(({ cards }) => cards),
            catchError((failure: unknown) => {
              this.messages.failure(failure);
              return of([]);
            }),
            map((cards) => billingAddress(cards, profile)),
          ),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((address) =>
        vault.tokenizeCreditCard({
          ...address,
          full_name: fullName,
          month: expDate.slice(0, 2),
          year: `20${expDate.slice(3)}`,
        }),
      );
  }

  /**
   * The two known keys get a translated text, and other errors show the vault's own message.
   * Without either, nothing appears.
   */
  private showVaultError(error?: { key: string; message?: string }): void {
    const texts: Record<string, string | undefined> = {
      'errors.invalid': 'forms.addPayment.errors.creditCard.validity',
      'errors.blank': 'forms.addPayment.errors.creditCard.blankfield',
    };
    const key = error && texts[error.key];
    const text = key ? this.translate.instant(key) : error?.message;
    if (text) this.messages.error(text);
  }

  /** Whether a hosted field that was left holds a valid value; unknown before the vault has said so. */
  private markOf(field: HostedField): boolean | undefined {
    return this.blurredFields().includes(field) ? this.validity()[field] : undefined;
  }
}
