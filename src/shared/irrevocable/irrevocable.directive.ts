import { booleanAttribute, Directive, effect, ElementRef, inject, input } from '@angular/core';
import { Presses } from './presses';

/**
 * For each button that pays, deletes, submits, frees or reserves at once. It takes no press that was meant for what
 * stood there before, such as the second tap of a double tap.
 */
@Directive({ selector: 'button[appIrrevocable]' })
export class IrrevocableDirective {
  /** A button that changes its meaning is new from then on. */
  readonly isIrrevocable = input(true, { alias: 'appIrrevocable', transform: booleanAttribute });

  constructor() {
    const presses = inject(Presses);
    const { nativeElement: button } = inject<ElementRef<HTMLButtonElement>>(ElementRef);
    effect((onCleanup) => {
      if (this.isIrrevocable()) onCleanup(presses.guard(button));
    });
  }
}
