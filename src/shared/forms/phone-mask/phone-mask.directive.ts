import { type AfterContentInit, ChangeDetectorRef, Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';

/** "(123) 456-7890" from whatever digits a text holds; of more than ten the last ten count. */
export const formatPhone = (text: string | null | undefined): string => {
  const digits = (text ?? '').replace(/\D/g, '').slice(-10);
  if (!digits) return text === '(' ? text : '';
  const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6)];
  return `(${area}${exchange && `) ${exchange}`}${line && `-${line}`}`;
};

/** Where the cursor belongs in a formatted text when so many digits stand before it. */
const positionAfter = (text: string, digits: number): number => {
  let position = text.startsWith('(') ? 1 : 0;
  for (let seen = 0; seen < digits && position < text.length; position++) {
    if (/\d/.test(text[position])) seen++;
  }
  return position;
};

/** Formats a North American phone number while it is typed, on the form binding of its element. */
@Directive({
  selector: '[appPhoneMask]',
  host: { '(beforeinput)': 'insertWhole($event)', '(input)': 'onInput($event)' },
})
export class PhoneMaskDirective implements AfterContentInit {
  private readonly binding = inject(NgControl, { self: true });
  private readonly changeDetector = inject(ChangeDetectorRef);

  ngAfterContentInit(): void {
    // A model binding hands its first value over a moment after the start.
    queueMicrotask(() => {
      this.onInputChange(this.binding.value);
      this.changeDetector.markForCheck();
    });
  }

  onInputChange(text: string | null): void {
    this.updateValue(formatPhone(text));
  }

  updateValue(text: string): void {
    this.binding.control?.setValue(text, { emitEvent: false });
  }

  protected onInput({ target }: Event): void {
    if (!(target instanceof HTMLInputElement)) return;
    const { value, selectionStart } = target;
    const cursor = selectionStart ?? value.length;
    this.onInputChange(value);
    if (cursor === value.length) return;
    const dropped = Math.max(0, value.replace(/\D/g, '').length - 10);
    const before = value.slice(0, cursor).replace(/\D/g, '').length - dropped;
    const position = positionAfter(target.value, before);
    target.setSelectionRange(position, position);
  }

  /**
   * The browser cuts an inserted text to the field's length before the mask can take its digits. Of a number
   * typed with its country code, that would be the last digit.
   */
  protected insertWhole(event: InputEvent): void {
    const { data, target } = event;
    if (!data || !event.cancelable || !(target instanceof HTMLInputElement)) return;
    if (data.length < 2 && !(/\d/.test(data) && target.value.startsWith('(1'))) return;
    const [start, end] = [
      target.selectionStart ?? target.value.length,
      target.selectionEnd ?? target.value.length,
    ];
    const length = target.value.length - (end - start) + data.length;
    if (target.maxLength < 0 || length <= target.maxLength) return;
    event.preventDefault();
    target.setRangeText(data, start, end, 'end');
    target.dispatchEvent(new InputEvent('input', { bubbles: true, data, inputType: event.inputType }));
  }
}
