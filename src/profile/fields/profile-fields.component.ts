/*
 * Shows the controls of a ProfileForm that its parent creates and owns. The form comes in as an
 * input and is edited in place, so the parent reads values and validity from the same object and
 * gets no event for them. The class neither validates nor saves; it decides which fields appear
 * and offers two outputs for the parent to react to.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ProfileField } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfirmFormInputComponent } from '@shared/forms/confirm-input/confirm-form-input.component';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormGeoidAddressComponent } from '@shared/forms/geoid-address/form-geoid-address.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { PhoneMaskDirective } from '@shared/forms/phone-mask/phone-mask.directive';
import { FormRadioComponent } from '@shared/forms/radio/form-radio.component';
import { FormProfilePictureComponent } from '@shared/pictures/profile-picture/form-profile-picture.component';
import type { ProfileForm } from './profile-form';

/** The data of a citizen or a family member, as fields in two columns. */
@Component({
  selector: 'app-profile-fields',
  imports: [
    ConfirmFormInputComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormGeoidAddressComponent,
    FormInputComponent,
    FormProfilePictureComponent,
    FormRadioComponent,
    PhoneMaskDirective,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './profile-fields.component.html',
  styleUrl: './profile-fields.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileFieldsComponent {
  readonly form = input.required<ProfileForm>();
  /**
   * Names must be in upper case, because displayField converts only the name it is asked about.
   */
  readonly hiddenFields = input<readonly string[]>([]);
  /** The e-mail address differs from the stored one and has to be typed twice. */
  readonly changeEmail = input(false);
  /**
   * Like changeEmail, this does not touch the validators: whether the addresses must match is
   * decided by the function given to createProfileForm.
   */
  readonly originalEmail = input('');
  readonly emailHelp = input<string>();
  /** The family member whose data this is; empty for the signed-in user's own. */
  readonly familyUserId = input('');
  readonly addressClick = output();
  readonly secPhoneInput = output();

  protected readonly profileField = ProfileField;
  /**
   * Taken once, when the component is created, and not moved on at midnight.
   */
  protected readonly maxDate = new Date();

  /**
   * For 'phone' it looks for 'PHONE' in the list; an entry 'phone' would hide nothing.
   */
  protected displayField(field: string): boolean {
    return !this.hiddenFields().includes(field.toUpperCase());
  }
}
