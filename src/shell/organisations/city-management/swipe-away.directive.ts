/*
 * Follows the primary pointer from press to release and moves the host element along with it, to
 * the left only. The first clear movement decides whether it is a swipe or belongs to scrolling.
 * Every ending goes through cancel, which resets the state and closes the swiping report.
 */
import { booleanAttribute, Directive, input, output, signal } from '@angular/core';

/**
 * In pixels, negative because left is negative. The comparison is strict: -60 springs back, -61
 * counts.
 */
const farEnough = -60;

/** Lets a finger push an element to the left; let go far enough, it reports itself as swiped away. */
@Directive({
  selector: '[appSwipeAway]',
  exportAs: 'swipeAway',
  host: {
    '[style.touch-action]': "appSwipeAway() ? 'pan-y' : null",
    '[style.transform]': "offset() ? 'translateX(' + offset() + 'px)' : null",
    '[style.transition]': "start ? 'none' : 'transform 200ms ease-out'",
    '(pointerdown)': 'begin($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'end()',
    '(pointercancel)': 'cancel()',
  },
})
export class SwipeAwayDirective {
  readonly appSwipeAway = input(false, { transform: booleanAttribute });
  readonly swiping = output<boolean>();
  readonly swipedAway = output();

  readonly isFar = () => this.offset() < farEnough;
  protected readonly offset = signal(0);
  /**
   * Set only while a press is being followed; the host also reads it to switch off the transition,
   * so the element sticks to the finger.
   */
  protected start?: { x: number; y: number };
  private isSwiping = false;

  protected begin({ clientX: x, clientY: y, isPrimary }: PointerEvent): void {
    if (!this.appSwipeAway()) return;
    // A second finger means something else.
    if (isPrimary) this.start = { x, y };
    else this.cancel();
  }

  protected move({ clientX, clientY }: PointerEvent): void {
    if (!this.start) return;
    const dx = clientX - this.start.x;
    const dy = clientY - this.start.y;
    if (!this.isSwiping) {
      const distance = Math.abs(dx);
      // A pixel of trembling decides nothing yet.
      if (distance <= 1 && Math.abs(dy) <= 1) return;
      // Mostly vertical or exactly diagonal movement ends the tracking, and later moves are
      // ignored until the next press.
      if (distance <= Math.abs(dy)) {
        this.cancel();
        return;
      }
      this.isSwiping = true;
      this.swiping.emit(true);
    }
    // From x 200 to 130 gives -70, which is far enough; to 250 gives 0, as the element never moves
    // right.
    this.offset.set(Math.min(dx, 0));
  }

  protected end(): void {
    // Must be read before cancel sets the offset back to 0.
    const isFar = this.isFar();
    this.cancel();
    if (isFar) this.swipedAway.emit();
  }

  protected cancel(): void {
    this.start = undefined;
    this.offset.set(0);
    // Listeners get false only after a true, so a plain tap reports nothing.
    if (!this.isSwiping) return;
    this.isSwiping = false;
    this.swiping.emit(false);
  }
}
