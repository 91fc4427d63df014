/*
 * Pins down which addresses emailPattern accepts, and that emailMatchValidator asks its enabling
 * function again at each validation.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { emailMatchValidator, emailPattern } from './email-rules';

describe('the rules of e-mail fields', () => {
  it.each([
    ['', true],
    ['Camille.Gagnon+ville@Example.com', true],
    ['a@b..co', true],
    ['a@b.c', false],
    ['info@ville.montreal', true],
    ['a@b.technology', true],
    ['andré@example.com', false],
    ['a b@example.com', false],
    ['a@example', false],
  ])('e-mail address "%s": %s', (value, accepted) => {
    expect(!emailPattern(new FormControl(value))).toBe(accepted);
  });

  it('compares two addresses only while it is asked to', () => {
    let enabled = false;
    const form = new FormGroup(
      { email: new FormControl('a'), again: new FormControl('b') },
      emailMatchValidator('email', 'again', () => enabled),
    );
    expect(form.valid).toBe(true);
    enabled = true;
    // Changing the flag notifies nobody; the group has to be validated again.
    form.updateValueAndValidity();
    expect([form.errors, form.controls.again.errors]).toEqual([
      { emailMismatch: true },
      { emailMismatch: true },
    ]);
  });
});
