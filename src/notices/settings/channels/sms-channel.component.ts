/*
 * Validates a cell phone number in two steps: a code is requested for the number in the field,
 * then the code is sent back. Two signals tie the steps together: the first remembers which number
 * was asked about, the second which one passed. The validated state is computed by comparing the
 * field with the profile and with the number that passed, so it is right even before the store's
 * profile catches up. Each step has its own flag against double sending.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { injectReport } from '@core/services/analytics/report';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import * as UserActions from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { formatPhone, PhoneMaskDirective } from '@shared/forms/phone-mask/phone-mask.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { ChannelBoxComponent } from './channel-box.component';
import { injectPhoneField } from './phone-field';

/** The cell phone, which is validated with a code that it receives. */
@Component({
  selector: 'app-sms-channel',
  imports: [
    ChannelBoxComponent,
    FormErrorComponent,
    FormInputComponent,
    LoadingButtonComponent,
    PhoneMaskDirective,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './sms-channel.component.html',
  styleUrl: './channel-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SmsChannelComponent {
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Needed because afterNextRender() is called from a method, where no injection context exists.
   */
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly report = injectReport('Notification');
  private readonly profile = inject(Store).selectSignal(selectProfile);

  protected readonly channel = NotificationChannel.SMS;
  /**
   * Filled with the profile's number whether or not that one is validated.
   */
  protected readonly phone = injectPhoneField(({ cellPhone }) => cellPhone);
  protected readonly codeForm = new FormGroup({ cellPhoneCode: new FormControl('', { nonNullable: true }) });
  protected readonly sendingNumber = signal(false);
  protected readonly sendingCode = signal(false);
  /** The number that was sent a code, and the one that was validated with it. */
  private readonly askedNumber = signal('');
  /**
   * Both hold numbers as the field shows them, such as "(123) 456-7890", so plain text comparison
   * is enough.
   */
  private readonly provenNumber = signal('');

  protected readonly isValidated = computed(() => {
    const number = this.phone.phoneNumber();
    const profile = this.profile();
    // The profile's number is formatted like the field before they are compared. Changing a digit
    // takes the mark away, and typing the old number back restores it without a new code.
    const stored = profile?.cellPhoneValidated ? formatPhone(profile.cellPhone) : '';
    // Without the check for an empty number, an empty field would equal the empty stored text and
    // count as validated.
    return !!number && (number === stored || number === this.provenNumber());
  });
  /** A code is good for the number it went to; for another one a new code can be asked for. */
  protected readonly awaitsCode = computed(
    () => !this.isValidated() && !!this.askedNumber() && this.askedNumber() === this.phone.phoneNumber(),
  );

  protected postValidateCellPhone(): void {
    const userId = this.profile()?.id;
    if (this.sendingNumber() || !userId) return;
    // Reported before the number is checked, so presses with an invalid number are counted too.
    this.report('SMS_Request_Notification', 'Request SMS Validation');
    // Must come before the early return, so that a field the citizen never entered also counts as
    // touched when it is refused.
    this.phone.control.markAsTouched();
    if (this.phone.control.invalid) return;

    // Kept aside because the field can be edited while the request is out. If it changes from one
    // number to another meanwhile, the code still belongs to the first, and that one is remembered
    // below.
    const phoneNumber = this.phone.phoneNumber();
    this.sendingNumber.set(true);
    this.sender
      .send(
        UserActions.validateCellPhone({ payload: { phoneNumber }, userId }),
        UserActions.validateCellPhoneSuccess,
        UserActions.validateCellPhoneError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        this.sendingNumber.set(false);
        // The number asked about earlier stays as it was, so a code already received for it can
        // still be entered.
        if (type === UserActions.validateCellPhoneError.type) return this.fail('sent-validation-error');
        this.messages.success();
        // A code typed for an earlier number is cleared before the new one is awaited.
        this.codeForm.reset();
        this.askedNumber.set(phoneNumber);
        this.focusField('form input');
      });
  }

  protected patchValidateCellPhoneCode(): void {
    const userId = this.profile()?.id;
    if (this.sendingCode() || !userId) return;
    // Taken before sending, since a new request for another number could replace it before the
    // answer comes.
    const phoneNumber = this.askedNumber();
    this.sendingCode.set(true);
    this.sender
      .send(
        UserActions.validateCellPhoneCode({
          payload: { verificationCode: this.codeForm.getRawValue().cellPhoneCode },
          userId,
        }),
        UserActions.validateCellPhoneCodeSuccess,
        UserActions.validateCellPhoneCodeError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        this.sendingCode.set(false);
        if (type === UserActions.validateCellPhoneCodeError.type) {
          this.report('SMS_Number_Validation_Failed', 'SMS Validation Number Fail');
          // The number asked about is kept, so the citizen can correct the code and send it again.
          return this.fail('validation-error');
        }
        this.report('SMS_Number_Validation_Success', 'SMS Validation Number Success');
        this.messages.success();
        // Must be set before the check two steps down, which reads it through isValidated().
        this.provenNumber.set(phoneNumber);
        this.askedNumber.set('');
        // A pristine field follows the profile again. If the citizen has typed another number in
        // the meantime, the check fails and that text is kept from being overwritten by the next
        // profile.
        if (this.isValidated()) this.phone.control.markAsPristine();
        this.focusField('input');
      });
  }

  /**
   * The two texts are the ends of existing translation keys, which is why no other string is
   * accepted.
   */
  private fail(text: 'sent-validation-error' | 'validation-error'): void {
    this.messages.error(this.translate.instant(`pages.notificationSettings.cellphone.${text}`));
  }

  /** The button that was pressed is gone. */
  private focusField(selector: string): void {
    // Takes the first match inside this component; when there is none, nothing happens.
    const focus = () => this.element.nativeElement.querySelector<HTMLElement>(selector)?.focus();
    // The signals have just changed but the page has not, so the search waits until the next
    // render has put the new elements in place.
    afterNextRender(focus, { injector: this.injector });
  }
}
