/*
 * Supplies a pattern for e-mail addresses and a group validator that compares two fields, marking
 * both the group and the second field when they differ.
 */
import { type AbstractControl, type ValidationErrors, type ValidatorFn, Validators } from '@angular/forms';

export const emailPattern: ValidatorFn = Validators.pattern(
  /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}$/,
);

/** Compares two fields of a form and reports the difference on the second one. */
export const reportDifference = (
  group: AbstractControl,
  [first, second]: [string, string],
  key: string,
): boolean => {
  const confirmation = group.get(second);
  const differs = group.get(first)?.value !== confirmation?.value;
  confirmation?.setErrors(differs ? { [key]: true } : null);
  return differs;
};

export const emailMatchValidator =
  (first: string, second: string, enabled: boolean | (() => boolean)): ValidatorFn =>
  (group): ValidationErrors | null => {
    // A function is asked at each validation, so it can follow changing state. When switched off,
    // the validator returns before it touches either field.
    if (!(typeof enabled === 'function' ? enabled() : enabled)) return null;
    return reportDifference(group, [first, second], 'emailMismatch') ? { emailMismatch: true } : null;
  };
