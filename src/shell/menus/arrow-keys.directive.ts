import { Directive, ElementRef, inject } from '@angular/core';

const steps: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** Moves the focus through the items of a menu bar, as assistive technology announces it. */
@Directive({ selector: '[appArrowKeys]', host: { '(keydown)': 'move($event)' } })
export class ArrowKeysDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected move(event: KeyboardEvent): void {
    const step = steps[event.key];
    if (!step) return;
    const items = [...this.host.querySelectorAll<HTMLElement>('[role=menuitem]')];
    const index = items.findIndex((item) => item === event.target);
    if (index < 0) return;
    event.preventDefault();
    items.at((index + step) % items.length)?.focus();
  }
}
