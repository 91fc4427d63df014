/*
 * Builds the profile form, translates a stored profile into its values and settles its state after
 * a save. profileValues leaves out confirmEmail, so its result suits patchValue and not setValue,
 * which demands a value for every control. The length rules for phone numbers accept an empty
 * text, so only phone, which is also required, has to be filled in.
 */
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { PostalAddress, ProfileAnswer, Sex, UserProfile } from '@models';
import { fromStoredDay, validateDateIsInPast } from '@shared/forms/date/birth-date';
import { emailMatchValidator } from '@shared/forms/email-rules';

/**
 * nonNullable makes a reset return to the empty text instead of null, so the value stays a string.
 */
const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** A masked phone number has this length once all its ten digits are there. */
const wholePhone = [Validators.minLength(14), Validators.maxLength(14)];

/** Two e-mail addresses must match while `changesEmail`. */
export const createProfileForm = (
  validators: { email: ValidatorFn[]; confirmEmail: ValidatorFn[] },
  changesEmail: () => boolean,
) =>
  new FormGroup(
    {
      firstName: text(Validators.required, Validators.minLength(2)),
      lastName: text(Validators.required, Validators.minLength(2)),
      sex: new FormControl<Sex | undefined>(undefined, {
        nonNullable: true,
        validators: Validators.required,
      }),
      birthDate: new FormControl<Date | null>(null, [Validators.required, validateDateIsInPast]),
      address: new FormControl<PostalAddress | undefined>(undefined, { nonNullable: true }),
      picture: text(),
      phone: text(Validators.required, ...wholePhone),
      secPhone: text(...wholePhone),
      secPhoneExt: text(),
      cellPhone: text(...wholePhone),
      email: text(...validators.email),
      confirmEmail: text(...validators.confirmEmail),
    },
    { validators: emailMatchValidator('email', 'confirmEmail', changesEmail) },
  );

/**
 * Derived from the function, so a control added there is known here and in markSaved without
 * further work.
 */
export type ProfileForm = ReturnType<typeof createProfileForm>;

/** What the form shows of a stored profile. */
export const profileValues = (profile: ProfileAnswer | UserProfile) => ({
  firstName: profile.firstName ?? '',
  lastName: profile.lastName ?? '',
  sex: profile.sex,
  birthDate: profile.birthDate ? fromStoredDay(profile.birthDate) : null,
  address: profile.addresses?.[0],
  picture: profile.picture ?? '',
  phone: profile.phone ?? '',
  secPhone: profile.secPhone ?? '',
  secPhoneExt: profile.secPhoneExt ?? '',
  cellPhone: profile.cellPhone ?? '',
  email: profile.email ?? '',
});

/** What was typed since the form was sent stays unsaved. */
export const markSaved = ({ controls }: ProfileForm, sent: ReturnType<ProfileForm['getRawValue']>): void => {
  for (const [name, control] of Object.entries(controls)) {
    // Strings compare by content, while the date and the address compare by reference: an equal
    // but newly created Date counts as changed. If phone was edited during the request and
    // lastName was not, phone stays dirty and lastName becomes pristine.
    if (control.value !== sent[name as keyof typeof sent]) continue;
    // Done control by control, so the group itself remains dirty as long as one of its controls
    // is.
    control.markAsPristine();
    control.markAsUntouched();
  }
};
