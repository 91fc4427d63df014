/*
 * Builds a phone number control that follows the profile until the citizen edits it. What is typed
 * passes through formatPhone, and the length of the result tells whether the number is whole.
 */
import { computed, inject, type Signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { selectProfile } from '@core/store/user/user.selectors';
import type { UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { formatPhone } from '@shared/forms/phone-mask/phone-mask.directive';
import { filter } from 'rxjs';

/** "(123) 456-7890" */
const wholeNumber = 14;

interface PhoneField {
  control: FormControl<string>;
  /** What the field shows. */
  phoneNumber: Signal<string>;
  /**
   * An empty field does not count as incomplete, but "(123) 456-789" with its 13 characters does.
   */
  isIncomplete: Signal<boolean>;
}

/** A number of the profile to be changed on the spot. What the citizen types outlasts a reload of the profile. */
export const injectPhoneField = (numberOf: (profile: UserProfile) => string | undefined): PhoneField => {
  const control = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(wholeNumber), Validators.maxLength(wholeNumber)],
  });
  // Has to subscribe before the profile does below: valueChanges does not replay, so a number
  // filled in at once from the store would be missed.
  const typed = toSignal(control.valueChanges, { initialValue: '' });
  const phoneNumber = computed(() => formatPhone(typed()));

  inject(Store)
    .select(selectProfile)
    .pipe(filter(Boolean), takeUntilDestroyed())
    .subscribe((profile) => {
      // reset() leaves the control pristine, so later profiles still come through until the first
      // edit.
      if (control.pristine) control.reset(formatPhone(numberOf(profile)));
    });

  return {
    control,
    phoneNumber,
    isIncomplete: computed(() => !!phoneNumber() && phoneNumber().length !== wholeNumber),
  };
};
