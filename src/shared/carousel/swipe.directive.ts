import { Directive, output } from '@angular/core';

/** Tells a short horizontal swipe from a tap, a slow drag and the scrolling of the page. */
@Directive({
  selector: '[swipe]',
  host: {
    '(touchstart)': 'start = read($event)',
    '(touchend)': 'end($event)',
    '[style.touch-action]': '"pan-y"',
  },
})
export class SwipeDirective {
  readonly next = output();
  readonly previous = output();

  protected start = { x: 0, y: 0, time: Date.now() };

  protected read({ changedTouches: [touch] }: TouchEvent): typeof this.start {
    return { x: touch.clientX, y: touch.clientY, time: Date.now() };
  }

  protected end(event: TouchEvent): void {
    const { x, y, time } = this.read(event);
    const dx = x - this.start.x;
    const dy = y - this.start.y;
    if (time - this.start.time >= 1000 || Math.abs(dx) <= 30 || Math.abs(dx) <= 3 * Math.abs(dy)) return;
    (dx < 0 ? this.next : this.previous).emit();
  }
}
