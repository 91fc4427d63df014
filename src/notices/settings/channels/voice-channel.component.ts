/*
 * Lets the citizen save the phone number for voice messages and tells whether voice can be used
 * with it. The phone field is given a function that picks otherPhone, a save sends the field's
 * number as an updateProfile action, and the answer comes back as the success or the error action.
 * The two computed flags read the profile from the store, so they follow it without being set by
 * hand.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { updateProfile, updateProfileError, updateProfileSuccess } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { Icon, NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { formatPhone, PhoneMaskDirective } from '@shared/forms/phone-mask/phone-mask.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { ChannelBoxComponent } from './channel-box.component';
import { injectPhoneField } from './phone-field';

/** The phone that recorded messages are left on. Saving its number is all it takes. */
@Component({
  selector: 'app-voice-channel',
  imports: [
    ChannelBoxComponent,
    FormErrorComponent,
    FormInputComponent,
    LoadingButtonComponent,
    PhoneMaskDirective,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './voice-channel.component.html',
  styleUrl: './channel-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VoiceChannelComponent {
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly profile = inject(Store).selectSignal(selectProfile);

  protected readonly channel = NotificationChannel.VOICE;
  protected readonly infoIcon = Icon.INFO;
  protected readonly phone = injectPhoneField(({ otherPhone }) => otherPhone);
  protected readonly loading = signal(false);
  /** The organisation must know who it calls. */
  protected readonly voiceAvailable = computed(() => {
    const profile = this.profile();
    // A missing profile, an empty address list, or a missing birth date or sex each make this
    // false.
    return !!profile?.addresses.length && !!profile.birthDate && !!profile.sex;
  });
  /**
   * The stored number goes through formatPhone before it is compared with the field. Editing the
   * field therefore turns this false at once, and typing the stored number back turns it true
   * again. The test on stored keeps an empty stored number from matching an empty field.
   */
  protected readonly isValidated = computed(() => {
    const stored = formatPhone(this.profile()?.otherPhone);
    return this.voiceAvailable() && !!stored && stored === this.phone.phoneNumber();
  });

  protected patchUserOtherPhone(): void {
    // Touched before the guard, so that a click on an invalid field still leaves a mark on the
    // control even though nothing is sent.
    this.phone.control.markAsTouched();
    if (this.loading() || this.phone.control.invalid) return;
    const otherPhone = this.phone.phoneNumber();
    this.loading.set(true);
    this.sender
      .send(updateProfile({ payload: { otherPhone } }), updateProfileSuccess, updateProfileError)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        this.loading.set(false);
        if (type === updateProfileSuccess.type) {
          // The field stays editable in code while the request runs, so the number that was sent
          // is compared with the present one. If A was sent and B typed meanwhile, the control
          // stays dirty, because B is not saved.
          if (otherPhone === this.phone.phoneNumber()) this.phone.control.markAsPristine();
        } else
          this.messages.error(
            this.translate.instant('pages.notificationSettings.otherPhone.validation-error'),
          );
      });
  }
}
