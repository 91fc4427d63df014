import { type ValidatorFn, Validators } from '@angular/forms';
import { reportDifference } from '@shared/forms/email-rules';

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

/** Leaves a confirmation alone that breaks a rule of its own. */
export const passwordMatchValidator =
  (first: string, second: string): ValidatorFn =>
  (group) => {
    const errors = group.get(second)?.errors;
    if (!errors || errors['match']) reportDifference(group, [first, second], 'match');
    return null;
  };
