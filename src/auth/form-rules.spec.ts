/*
 * Checks the two password patterns side by side on the same values, then the validator that
 * compares two fields of a group. The table shows where the patterns part.
 */
import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import { invitedPasswordPattern, passwordMatchValidator, strongPasswordPattern } from './form-rules';

/**
 * Calls the rule directly on a control of its own; no error under `pattern` means that the value
 * passes.
 */
const passes = (rule: ValidatorFn, value: string) => !rule(new FormControl(value))?.['pattern'];

describe('the rules of the account forms', () => {
  // Angular's pattern rule lets an empty value pass. "Ab1" fails the strong rule by its length
  // alone, and in "..Citoyenne" the leading periods are skipped, which leaves no symbol.
  it.each([
    // password, strong, invited
    ['', true, true],
    ['Citoyenne1', true, true],
    ['citoyenne1', false, false],
    ['CITOYENNE1', false, false],
    ['Citoyen!', false, true],
    ['Citoyen_', false, false],
    ['Citoyenné', false, true],
    ['..Citoyenne', false, false],
    ['.Citoy.enne', false, true],
    ['Ab1', false, true],
  ])('password "%s": strong %s, invited %s', (value, strong, invited) => {
    expect([passes(strongPasswordPattern, value), passes(invitedPasswordPattern, value)]).toEqual([
      strong,
      invited,
    ]);
  });

  it('keeps the confirmation in step with the password', () => {
    const password = new FormControl('one');
    const confirmation = new FormControl('one', ({ value }) => (value === 'bad' ? { own: true } : null));
    const form = new FormGroup(
      { password, confirmation },
      passwordMatchValidator('password', 'confirmation'),
    );
    expect(form.valid).toBe(true);
    // Changing the password runs the group's validator, which writes the error on the other field.
    password.setValue('two');
    expect(confirmation.errors).toEqual({ match: true });
    password.setValue('one');
    expect(form.valid).toBe(true);
    confirmation.setValue('bad');
    expect(confirmation.errors).toEqual({ own: true });
  });
});
