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
  const happen = (event: Event, where: Element = button) => {
    Object.defineProperty(event, 'timeStamp', { value: now });
    where.dispatchEvent(event);
  };
  const put = (where?: Element) => happen(new Event('pointerdown', { bubbles: true }), where);
  const lift = (where?: Element) =>
    happen(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }), where);
  const tap = (where?: Element) => [put(where), lift(where)];
  const tapElsewhere = () => tap(document.body);
  const swipe = () => [put(), happen(new Event('pointercancel', { bubbles: true }))];
  const drum = (pause: number, times: number) => {
    for (let count = 0; count < times; count++) {
      tap();
      wait(pause);
    }
  };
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
    ['taps that never pause', 0, () => drum(300, 12)],
    ['a tap that is tried again', 1, () => drum(600, 3)],
    ['a tap after it was scrolled into view', 1, () => [cover(null, 3000), tap()]],
    [
      'a second tap after the first one moved it',
      0,
      () => [cover(null, 3000), tapElsewhere(), wait(500), tap()],
    ],
    ['a second tap where it stood all the while', 1, () => [wait(3000), tapElsewhere(), wait(300), tap()]],
    [
      'a tap after another one and a swipe',
      1,
      () => [cover(null, 3000), tapElsewhere(), wait(300), swipe(), wait(300), tap()],
    ],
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
