import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import {
  emailMatchValidator,
  emailPattern,
  invitedPasswordPattern,
  passwordMatchValidator,
  strongPasswordPattern,
} from './form-rules';

const passes = (rule: ValidatorFn, value: string) => !rule(new FormControl(value))?.['pattern'];

describe('the rules of the account forms', () => {
  it.each([
    ['', true],
    ['Camille.Gagnon+ville@Example.com', true],
    ['a@b..co', true],
    ['a@b.c', false],
    ['a@b.abcdefg', false],
    ['andré@example.com', false],
    ['a b@example.com', false],
    ['a@example', false],
  ])('e-mail address "%s": %s', (value, accepted) => {
    expect(passes(emailPattern, value)).toBe(accepted);
  });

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
    password.setValue('two');
    expect(confirmation.errors).toEqual({ match: true });
    password.setValue('one');
    expect(form.valid).toBe(true);
    confirmation.setValue('bad');
    expect(confirmation.errors).toEqual({ own: true });
  });

  it('compares two addresses only while it is asked to', () => {
    let enabled = false;
    const form = new FormGroup(
      { email: new FormControl('a'), again: new FormControl('b') },
      emailMatchValidator('email', 'again', () => enabled),
    );
    expect(form.valid).toBe(true);
    enabled = true;
    form.updateValueAndValidity();
    expect([form.errors, form.controls.again.errors]).toEqual([
      { emailMismatch: true },
      { emailMismatch: true },
    ]);
  });
});
