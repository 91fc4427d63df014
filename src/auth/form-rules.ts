import { type AbstractControl, type ValidationErrors, type ValidatorFn, Validators } from '@angular/forms';

export const emailPattern: ValidatorFn = Validators.pattern(
  /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,6}$/,
);

/** An upper-case letter, a lower-case letter, a digit, and eight characters. */
export const strongPasswordPattern: ValidatorFn = Validators.pattern(
  /^(?=.*[A-Z])(?=.*[a-z])(?=.*[0-9]).{8,}$/,
);

/**
 * Where an organisation created the account: a symbol stands in for the digit. Periods at the very start
 * do not count as one, and the length is a rule of its own.
 */
export const invitedPasswordPattern: ValidatorFn = Validators.pattern(
  /^\.*(?!\.)(?=[^]*[A-Z])(?=[^]*[a-z])(?=[^]*(?:[0-9]|[^A-Za-z0-9_]))[^]*$/,
);

/** Compares two fields of a form and reports the difference on the second one. */
const reportDifference = (
  group: AbstractControl,
  [first, second]: [string, string],
  key: string,
): boolean => {
  const confirmation = group.get(second);
  const differs = group.get(first)?.value !== confirmation?.value;
  confirmation?.setErrors(differs ? { [key]: true } : null);
  return differs;
};

/** Leaves a confirmation alone that breaks a rule of its own. */
export const passwordMatchValidator =
  (first: string, second: string): ValidatorFn =>
  (group) => {
    const errors = group.get(second)?.errors;
    if (!errors || errors['match']) reportDifference(group, [first, second], 'match');
    return null;
  };

export const emailMatchValidator =
  (first: string, second: string, enabled: boolean | (() => boolean)): ValidatorFn =>
  (group): ValidationErrors | null => {
    if (!(typeof enabled === 'function' ? enabled() : enabled)) return null;
    return reportDifference(group, [first, second], 'emailMismatch') ? { emailMismatch: true } : null;
  };
