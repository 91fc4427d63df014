import { afterEveryRender, DOCUMENT, inject } from '@angular/core';

const frames = 'main, [role=dialog]';

const focus = (element: HTMLElement): void => {
  if (!element.matches('a, button, input, select, textarea, [tabindex]')) element.tabIndex = -1;
  element.focus({ preventScroll: true });
};

/**
 * The keyboard stays where the citizen works. A control that moves, or is out of use for a while, gets the focus
 * back; one that disappears leaves it to the heading above, or to the page or dialog where that went too.
 */
export const keepFocus = (): void => {
  const document = inject(DOCUMENT);
  /** What had the focus last, and all that it stood in. */
  let trail: HTMLElement[] = [];

  const findPlace = (): HTMLElement | undefined => {
    const [last, ...around] = trail;
    if (last.checkVisibility({ visibilityProperty: true })) return last;
    for (const place of around.filter((element) => element.isConnected)) {
      if (place.matches(frames)) return place;
      const heading = place.closest(frames) && place.querySelector<HTMLElement>('h1, h2, h3, h4');
      if (heading) return heading;
    }
    return [...document.querySelectorAll<HTMLElement>(frames)].at(-1);
  };

  document.addEventListener('focusin', ({ target }) => {
    trail = [];
    for (let element = target as HTMLElement | null; element; element = element.parentElement)
      trail.push(element);
  });
  // A press beside all controls takes the focus away on purpose.
  document.addEventListener('pointerdown', () => (trail = []), { capture: true });

  const isLost = () => trail.length > 0 && document.activeElement === document.body;
  const giveBack = () => {
    const place = isLost() && findPlace();
    if (place) focus(place);
  };
  afterEveryRender(() => {
    // Whoever knows a better place comes first.
    if (isLost()) setTimeout(giveBack);
  });
};
