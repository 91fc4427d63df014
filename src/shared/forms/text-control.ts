import { Directive, type ElementRef, viewChild } from '@angular/core';
import { FormControlBase } from './form-control';

/** A control whose value is the text of its native field, which the template names `native`. */
@Directive()
export abstract class TextControlBase extends FormControlBase<string> {
  protected readonly native = viewChild<ElementRef<HTMLInputElement | HTMLTextAreaElement>>('native');

  /** Writes to the field at once: it may hold typed text that was never drawn, and so would outlast a redraw. */
  override writeValue(value: string): void {
    super.writeValue(value);
    const native = this.native()?.nativeElement;
    if (native) native.value = value ?? '';
  }
}
