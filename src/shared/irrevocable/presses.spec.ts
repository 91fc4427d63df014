import { TestBed } from '@angular/core/testing';
import { Presses } from './presses';

describe('a button that cannot be taken back', () => {
  const pressed = vi.fn();
  /** What lies where the button is. */
  let onTop: Element | null;
  let now: number;
  let button: HTMLButtonElement;
  let letGo: () => void;

  const wait = (ms: number) => {
    for (let passed = 0; passed < ms; passed += 100) {
      now += 100;
      vi.advanceTimersByTime(100);
    }
  };
  const happen = (event: Event) => {
    Object.defineProperty(event, 'timeStamp', { value: now });
    button.dispatchEvent(event);
  };
  const put = () => happen(new Event('pointerdown', { bubbles: true }));
  const lift = () => happen(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }));
  const tap = () => [put(), lift()];
  /** As a screen reader does, and the browser for a key. */
  const activate = () => happen(new MouseEvent('click', { bubbles: true, cancelable: true }));
  const key = (repeat = false) => {
    happen(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, repeat }));
    activate();
  };
  const cover = (by: Element | null, ms: number) => {
    onTop = by;
    wait(ms);
    onTop = button;
  };
  const hide = (ms: number) => {
    button.parentElement?.setAttribute('aria-hidden', 'true');
    wait(ms);
    button.parentElement?.removeAttribute('aria-hidden');
  };

  beforeEach(() => {
    vi.useFakeTimers();
    now = 5000;
    vi.spyOn(performance, 'now').mockImplementation(() => now);
    button = document.createElement('button');
    document.body.appendChild(document.createElement('main')).append(button);
    button.addEventListener('click', pressed);
    onTop = button;
    document.elementFromPoint = () => onTop;
    letGo = TestBed.inject(Presses).guard(button);
  });

  afterEach(() => {
    letGo();
    pressed.mockReset();
    vi.restoreAllMocks();
    vi.useRealTimers();
    document.body.replaceChildren();
  });

  it.each<[string, number, () => unknown]>([
    ['a tap at once', 0, () => tap()],
    ['a tap after 800 ms', 0, () => [wait(800), tap()]],
    ['a tap after it was read', 1, () => [wait(1200), tap()]],
    ['a press that began early, however late it ends', 0, () => [wait(700), put(), wait(900), lift()]],
    ['the tap after an early one', 1, () => [tap(), wait(1200), tap()]],
    [
      'a tap after it was covered',
      0,
      () => [
        wait(3000),
        cover(document.body.appendChild(document.createElement('div')), 500),
        wait(500),
        tap(),
      ],
    ],
    ['a tap after it was scrolled into view', 0, () => [cover(null, 3000), wait(500), tap()]],
    [
      'a tap after it was off, when its ground takes the presses',
      1,
      () => [cover(button.parentElement, 3000), tap()],
    ],
    ['a key at once', 0, () => key()],
    ['a key that is held down all the while', 0, () => [key(), wait(1500), key(true)]],
    ['a key out of view, as in a long form', 1, () => [cover(null, 1200), key()]],
    ['a key after a dialog lay over it', 0, () => [wait(3000), hide(500), wait(500), key()]],
    ['a screen reader at once', 0, () => activate()],
    ['a screen reader after it was read', 1, () => [wait(1200), activate()]],
    [
      'a screen reader after a key was let go in another window',
      1,
      () => {
        happen(new KeyboardEvent('keydown', { key: 'Alt', bubbles: true }));
        window.dispatchEvent(new Event('blur'));
        wait(1200);
        activate();
      },
    ],
  ])('%s counts %i times', (_, times, act) => {
    act();
    expect(pressed).toHaveBeenCalledTimes(times);
  });
});
