import { DOCUMENT, inject, Injectable } from '@angular/core';

/** So long a button has to be there before a press on it begins. */
const timeToRead = 1000;
const lookEvery = 100;

/** Since when the button can be pressed. */
interface Standing {
  /** At its place and in sight; what a first tap moves is not where the second one was aimed. */
  inView?: number;
  /** At all, if need be after scrolling. */
  uncovered?: number;
}

/** Where to look for a button of which something else may hide a part. */
const spots = [0.5, 0.1, 0.9].flatMap((x) => [0.5, 0.1, 0.9].map((y) => [x, y]));

/** Keeps early presses from buttons that cannot be taken back. They do nothing at all, and nobody sees a wait. */
@Injectable({ providedIn: 'root' })
export class Presses {
  private readonly page = inject(DOCUMENT);
  private readonly buttons = new Map<HTMLElement, Standing>();
  private looking?: ReturnType<typeof setInterval>;
  /** When the present press began: a click comes at its end. */
  private touched?: number;
  private keyed?: number;
  private lastClick = -Infinity;
  private refused = -Infinity;

  constructor() {
    const listen = <Name extends keyof DocumentEventMap>(
      name: Name,
      listener: (event: DocumentEventMap[Name]) => void,
    ) => this.page.addEventListener(name, listener, { capture: true });

    listen('pointerdown', ({ timeStamp }) => (this.touched = timeStamp));
    // The touch was a swipe: what it brought into view is no surprise.
    listen('pointercancel', () => {
      this.touched = undefined;
      this.lastClick = -Infinity;
    });
    // A key that is held down presses again and again.
    listen('keydown', ({ repeat, timeStamp }) => (this.keyed = repeat ? (this.keyed ?? 0) : timeStamp));
    // The click of the space bar follows its release.
    listen('keyup', () => setTimeout(() => (this.keyed = undefined)));
    // Whoever leaves by keys, as for another window, lets go of them there.
    this.page.defaultView?.addEventListener('blur', () => (this.keyed = undefined));
    listen('click', (event) => this.judge(event));
  }

  /** Answers how to let go of the button again. */
  guard(button: HTMLElement): () => void {
    this.buttons.set(button, {});
    this.looking ??= setInterval(() => this.look(), lookEvery);
    return () => {
      this.buttons.delete(button);
      if (this.buttons.size) return;
      clearInterval(this.looking);
      this.looking = undefined;
    };
  }

  private judge(event: MouseEvent): void {
    const button = event.target instanceof Element && event.target.closest('button');
    const standing = button && this.buttons.get(button);
    // Only a finger or a mouse counts its presses.
    const isPointer = event.detail > 0;
    const began = (isPointer ? this.touched : this.keyed) ?? event.timeStamp;
    const isSecond = isPointer && began - this.lastClick < timeToRead;
    if (isPointer) {
      this.touched = undefined;
      this.lastClick = event.timeStamp;
    }
    if (!standing) return;
    this.look();
    const since = isSecond ? standing.inView : standing.uncovered;
    // Whoever keeps on tapping has not read it.
    const isDrumming = began - this.refused < timeToRead / 2;
    if (since !== undefined && began - since >= timeToRead && !isDrumming) return;
    this.refused = event.timeStamp;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  /** No event tells that something has moved off a button. */
  private look(): void {
    const now = performance.now();
    for (const [button, standing] of this.buttons) {
      standing.inView = this.isInView(button) ? (standing.inView ?? now) : undefined;
      // What an open dialog covers is hidden from screen readers.
      standing.uncovered = button.closest('[aria-hidden=true]') ? undefined : (standing.uncovered ?? now);
    }
  }

  private isInView(button: HTMLElement): boolean {
    const { left, top, width, height } = button.getBoundingClientRect();
    return spots.some(([x, y]) => {
      const hit = this.page.elementFromPoint(left + x * width, top + y * height);
      // A button that is off lets presses through to what it stands on.
      return !!hit && (button.contains(hit) || hit.contains(button));
    });
  }
}
