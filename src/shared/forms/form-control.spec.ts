/*
 * Places the kit's controls in a real form on a small host page and checks what that page can
 * observe: messages, style classes, change reports, the moment a value reaches the form, ticked
 * radios and text counters. Each test opens a fresh page, acts on its elements or its form, and
 * waits for stability before it reads what was redrawn.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from './error/form-error.component';
import { FormInputComponent } from './input/form-input.component';
import { FormRadioComponent } from './radio/form-radio.component';
import { FormTextareaComponent } from './textarea/form-textarea.component';

@Component({
  imports: [
    FormErrorComponent,
    FormInputComponent,
    FormRadioComponent,
    FormTextareaComponent,
    ReactiveFormsModule,
  ],
  template: `
    <form [formGroup]="form">
      <app-form-input formControlName="name" [forceErrors]="forced()" (change)="changes.push($event)">
        <app-form-error>Required</app-form-error>
      </app-form-input>
      <app-form-radio formControlName="floor" [val]="1">1</app-form-radio>
      <app-form-radio formControlName="floor" [val]="2">2</app-form-radio>
      <app-form-textarea formControlName="story" [charLimit]="4" [wordLimit]="3" />
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  /**
   * The name is committed on blur, which lets a test tell typed text from filled-in text. The
   * floor also allows strings, because a clicked radio delivers text. The story's validator allows
   * 12 characters, while the limit given to its control is 4, so the two can be told apart.
   */
  readonly form = new FormGroup({
    name: new FormControl('', { validators: Validators.required, updateOn: 'blur' }),
    floor: new FormControl<number | string | null>(1),
    story: new FormControl<string | null>('', Validators.maxLength(12)),
  });
  readonly changes: unknown[] = [];
  readonly forced = signal(false);
}

describe('controls of the kit', () => {
  const open = async () => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    return { element, page: fixture.componentInstance, stable: () => fixture.whenStable() };
  };

  it('show an error once they are touched, or while the page wants it', async () => {
    const { element, page, stable } = await open();
    expect(element.textContent).not.toContain('Required');
    page.forced.set(true);
    await stable();
    expect(element.textContent).toContain('Required');
    // Nothing has touched the field meanwhile, so its message disappears together with the page's
    // wish.
    page.forced.set(false);
    await stable();
    expect(element.textContent).not.toContain('Required');

    // The name is empty and required, hence already invalid; being touched is all that was missing
    // for the message.
    page.form.markAllAsTouched();
    await stable();
    expect(element.querySelector('input')?.matches('.validation.touched.invalid')).toBe(true);
    expect(element.textContent).toContain('Required');
  });

  it('report each edit of a text once, as text', async () => {
    const { element, page } = await open();
    const field = element.querySelector('input') as HTMLInputElement;
    field.value = 'Ève';
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    // A browser sends its own change event after the input. It must not reach the page as a second
    // report, nor as an Event object in place of the text.
    field.dispatchEvent(new Event('change', { bubbles: true }));
    expect(page.changes).toEqual(['Ève']);
  });

  it('take at once what the browser fills in without entering the field', async () => {
    const { element, page } = await open();
    const field = element.querySelector('input') as HTMLInputElement;
    const type = (text: string) => {
      field.value = text;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    };
    field.focus();
    type('Typed');
    // While the field has the focus, updateOn 'blur' holds the typed text back.
    expect(page.form.value.name).toBe('');
    field.blur();
    // An input event without focus stands for autofill. No blur will follow it, so the form must
    // have the text at once.
    type('Filled in');
    expect(page.form.value.name).toBe('Filled in');
  });

  it('tick the radio whose value the form holds, whoever set it', async () => {
    const { element, page, stable } = await open();
    const radios = [...element.querySelectorAll<HTMLInputElement>('[type=radio]')];
    const ticked = () => radios.map(({ checked }) => checked);
    expect(ticked()).toEqual([true, false]);

    radios[1].click();
    await stable();
    // The click delivers the text '2', although val was bound to the number 2.
    expect([ticked(), page.form.value.floor]).toEqual([[false, true], '2']);

    // Now the form holds a number again, after the text of the click; the matching radio must be
    // found in both cases.
    page.form.controls.floor.setValue(1);
    await stable();
    expect(ticked()).toEqual([true, false]);

    // The reset sets the floor to null, which belongs to neither radio.
    page.form.reset();
    await stable();
    expect(ticked()).toEqual([false, false]);
  });

  // The columns are text, characters, words, too long, and too many words. Characters count as
  // UTF-16 units: seven trees of two units each make 14, above the validator's 12, yet one word. A
  // no-break space separates words too, so the fourth text has four words against a limit of
  // three. Its 7 characters exceed the control's limit of 4 but are no error, since the validator
  // allows 12.
  it.each<[string | null, number, number, boolean, boolean]>([
    [null, 0, 0, false, false],
    ['   ', 3, 0, false, false],
    ['a  b\nc', 6, 3, false, false],
    ['a b\u00a0c d', 7, 4, false, true],
    ['\u{1F332}'.repeat(7), 14, 1, true, false],
  ])('count the text %j', async (text, characters, words, isTooLong, hasTooManyWords) => {
    const { element, page, stable } = await open();
    // The texts consist of the count alone, so each counter can be compared with a bare number.
    TestBed.inject(TranslateService).setTranslation('en', {
      common: { 'field-hints': { 'character-limit': '{{current}}', 'word-limit': '{{current}}' } },
    });
    TestBed.inject(TranslateService).use('en');
    page.form.controls.story.setValue(text);
    await stable();
    const counters = [...element.querySelectorAll('.counters span')];
    expect(counters.map((counter) => counter.textContent)).toEqual([String(characters), String(words)]);
    expect(counters.map(({ classList }) => classList.contains('error'))).toEqual([
      isTooLong,
      hasTooManyWords,
    ]);
  });

  // Three words of three are almost used and four exceed the limit. Four characters of four are
  // almost used, while for five no announcement is expected.
  it.each([
    ['a b', ''],
    ['a b c', 'words-almost-used'],
    ['a b c d', 'words-exceeded'],
    ['abcd', 'characters-almost-used'],
    ['abcde', ''],
  ])('say of the text %j how near its limits are', async (text, said) => {
    const { element, page, stable } = await open();
    page.form.controls.story.setValue(text);
    await stable();
    // No translations are loaded here, so the key itself is shown and its last part names the
    // message. An empty status yields an empty string.
    expect(element.querySelector('[role=status]')?.textContent?.trim().split('.').at(-1)).toBe(said);
  });
});
