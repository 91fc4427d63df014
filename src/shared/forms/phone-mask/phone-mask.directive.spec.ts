/*
 * Checks phone formatting at two levels: the plain function on a table of texts, and the directive
 * on a real field that is bound to a form control. The helper `open` renders the page and gives
 * back the field, the control and a way to type. The directive's tests compare field and control
 * together, because the mask has to keep both at the same text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideTranslateService } from '@ngx-translate/core';
import { FormInputComponent } from '../input/form-input.component';
import { formatPhone, PhoneMaskDirective } from './phone-mask.directive';

/**
 * The mask sits on the host element and not on the native input, so the test events reach it only
 * because they bubble.
 */
@Component({
  imports: [FormInputComponent, PhoneMaskDirective, ReactiveFormsModule],
  template: '<app-form-input appPhoneMask type="phone" [formControl]="control" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  /**
   * Eleven raw characters fail the minimum of 14. Formatted as "(514) 555-0123" the text has
   * exactly 14, so the control is valid only once the mask has written to it.
   */
  readonly control = new FormControl<string | null>('15145550123', Validators.minLength(14));
}

// A lone "(" stays, so that a number can be begun with it; other text without digits becomes
// empty.
it.each([
  [null, ''],
  ['a', ''],
  ['(', '('],
  ['1', '(1'],
  ['123', '(123'],
  ['1234', '(123) 4'],
  ['123456', '(123) 456'],
  ['1234567', '(123) 456-7'],
  ['1234567890', '(123) 456-7890'],
  ['(123 456-7890', '(123) 456-7890'],
  ['+1 123 456 7890', '(123) 456-7890'],
])('formats %j as %j', (text, formatted) => {
  expect(formatPhone(text)).toBe(formatted);
});

describe('PhoneMaskDirective', () => {
  const open = async () => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    // Sets the whole text as an edit would leave it; the event is sent by hand because a value set
    // by script fires none.
    const type = async (text: string) => {
      field.value = text;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await fixture.whenStable();
    };
    return { control: fixture.componentInstance.control, field, type };
  };

  it('formats the first value and what is typed, in the field and in the form', async () => {
    const { control, field, type } = await open();
    expect([field.value, control.value, control.valid]).toEqual(['(514) 555-0123', '(514) 555-0123', true]);

    // The same text as before the edit: the field must show it again all the same.
    await type('(514 555-0123');
    expect([field.value, control.value]).toEqual(['(514) 555-0123', '(514) 555-0123']);

    await type('');
    await type('x');
    expect([field.value, control.value]).toEqual(['', '']);
  });

  // In the first row, ten digits in, the field is full with "(141) 855-5019". The last 9 makes
  // eleven digits, of which the last ten give "(418) 555-0199". In the third row no leading 1 has
  // to give way, so the extra 7 is refused.
  it.each([
    ['1 418 555 0199', '(418) 555-0199'],
    ['4185550199', '(418) 555-0199'],
    ['41855501997', '(418) 555-0199'],
  ])('takes %j typed key by key as %j', async (text, formatted) => {
    const { control, field, type } = await open();
    await type('');
    for (const key of text) {
      // A cancelled event means that the mask has inserted the key itself. Otherwise the loop
      // applies the length limit, which does not bind a value set by script.
      const isFree = field.dispatchEvent(
        new InputEvent('beforeinput', { bubbles: true, cancelable: true, data: key }),
      );
      if (isFree && field.value.length < field.maxLength) await type(field.value + key);
    }
    expect([field.value, control.value]).toEqual([formatted, formatted]);
  });

  it('takes a pasted number before the length limit cuts it', async () => {
    const { control, field } = await open();
    // With all 14 characters selected, the paste makes 14 - 14 + 15 = 15, one over the limit, so
    // the mask steps in.
    field.select();
    field.dispatchEvent(
      new InputEvent('beforeinput', { bubbles: true, cancelable: true, data: '+1 123 456 7890' }),
    );
    expect([field.value, control.value]).toEqual(['(123) 456-7890', '(123) 456-7890']);
  });
});
