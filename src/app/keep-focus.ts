import { afterEveryRender, DOCUMENT, inject } from '@angular/core';

const frames = 'main, [role=dialog]';
/** Where nothing happens when the last key is pressed once more. */
const stops = 'h1, h2, h3, h4, input[type=file]';

const isVisible = (element: Element): boolean =>
  element.getClientRects().length > 0 && getComputedStyle(element).visibility === 'visible';

const isEnabled = (element: Element): boolean => !element.matches(':disabled, [inert] *');

/**
 * The keyboard stays where the citizen works. A control that moves, or is out of use for a while, gets the focus
 * back; one that disappears leaves it to the heading or file field before it, or to the page or dialog where those
 * went too.
 */
export const keepFocus = (): void => {
  const document = inject(DOCUMENT);
  /** What had the focus last, and where to go on without it. */
  let places: HTMLElement[] = [];

  document.addEventListener('focusin', ({ target }) => {
    const focused = target as HTMLElement;
    const frame = focused.closest<HTMLElement>(frames);
    const before = [...(frame?.querySelectorAll<HTMLElement>(stops) ?? [])].filter(
      (stop) => stop.compareDocumentPosition(focused) & Node.DOCUMENT_POSITION_FOLLOWING,
    );
    places = [focused, ...before.reverse(), ...(frame ? [frame] : [])];
  });
  /** Who uses the keyboard has to see where it went on; under a finger the page stands still. */
  let isByKey = false;
  document.addEventListener('keydown', () => (isByKey = true), { capture: true });
  const onPointer = () => {
    isByKey = false;
    // A press beside all controls takes the focus away on purpose.
    places = [];
  };
  document.addEventListener('pointerdown', onPointer, { capture: true });

  const isLost = () => places.length > 0 && document.activeElement === document.body;
  const giveBack = () => {
    if (!isLost()) return;
    const place = places.find(isVisible) ?? [...document.querySelectorAll<HTMLElement>(frames)].at(-1);
    if (!place) return;
    if (place.matches(`${frames}, h1, h2, h3, h4`)) place.tabIndex = -1;
    place.focus({ preventScroll: !isByKey || place.matches(frames) });
  };
  /** The change of the page that took the focus is still going on. */
  let isRendered = false;
  afterEveryRender(() => {
    if (!isLost()) return;
    isRendered = true;
    // Whoever knows a better place comes first.
    setTimeout(giveBack);
  });
  document.addEventListener('focusout', ({ target }) => {
    isRendered = false;
    // By the time that the browser is done with it, a quick answer may have put the control back into use.
    const wasEnabled = isEnabled(target as Element);
    let hasMoved = false;
    queueMicrotask(() => (hasMoved = isRendered));
    // What the browser takes the focus from because it is hidden still counts as visible at this moment.
    setTimeout(() => {
      // Let go on purpose, as by the key that closes a phone's keyboard.
      if (wasEnabled && !hasMoved && isLost() && isVisible(places[0]) && isEnabled(places[0])) places = [];
      giveBack();
    });
  });
};
