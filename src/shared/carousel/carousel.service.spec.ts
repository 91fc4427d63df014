/*
 * Checks when and where a carousel moves, on fake timers instead of real waiting. Tests get the
 * service through `create`, act on it, and mostly compare the seconds that `movesWithin` lists.
 * `motion` replaces the media query, so a test can switch the preference midway.
 */
import { BreakpointObserver } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { type CarouselOptions, CarouselService } from './carousel.service';

const motion = new BehaviorSubject({ matches: false });

const create = (options: CarouselOptions, count = 50) => {
  const carousel = TestBed.inject(CarouselService);
  carousel.init(count, options);
  return carousel;
};

/** The seconds at which the carousel moves, looking once a second. */
const movesWithin = (carousel: CarouselService, seconds: number): number[] => {
  const moves: number[] = [];
  for (let second = 1; second <= seconds; second++) {
    const before = carousel.activeSlideIndex();
    vi.advanceTimersByTime(1000);
    if (carousel.activeSlideIndex() !== before) moves.push(second);
  }
  return moves;
};

beforeEach(() => {
  vi.useFakeTimers();
  // The subject is shared by the tests and keeps its last value, so it is reset before a service
  // subscribes.
  motion.next({ matches: false });
  TestBed.configureTestingModule({
    providers: [CarouselService, { provide: BreakpointObserver, useValue: { observe: () => motion } }],
  });
});

afterEach(() => vi.useRealTimers());

// Each move also arms a 15 s pause, whose end restarts the interval. With 5 s, the next move comes
// first and renews the pause. With 20 s, the pause ends at 35, before the move due at 40, and the
// count starts anew: 35 + 20 = 55.
it.each([
  { interval: 5, moves: [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60] },
  { interval: 15, moves: [15, 45] },
  { interval: 20, moves: [20, 55] },
  { interval: 0, moves: [] },
  { interval: null, moves: [] },
])('moves by itself every $interval s', ({ interval, moves }) => {
  expect(movesWithin(create({ interval }), 60)).toEqual(moves);
});

it('waits 20 s after the citizen chose a slide, then moves every 5 s again', () => {
  const carousel = create({ interval: 5 });
  vi.advanceTimersByTime(7000);
  carousel.selectSlide(3);
  expect(movesWithin(carousel, 31)).toEqual([20, 25, 30]);
});

it('stays paused until the citizen lets it go on', () => {
  const carousel = create({ interval: 5 });
  carousel.togglePause();
  // A move by hand arms the pause timer even now; when it fires, `startAutoSlide` has to refuse
  // because of `isPaused`.
  carousel.next();
  expect(movesWithin(carousel, 60)).toEqual([]);
  carousel.togglePause();
  expect(movesWithin(carousel, 6)).toEqual([5]);
});

it('does not move by itself for those who want less motion', () => {
  const carousel = create({ interval: 5 });
  motion.next({ matches: true });
  carousel.next();
  expect(movesWithin(carousel, 60)).toEqual([]);
});

it('leaves no timer behind', () => {
  // `next` replaces the interval timer with the 15 s pause, still pending after 6 s, so destroying
  // the service must clear it.
  create({ interval: 5 }).next();
  vi.advanceTimersByTime(6000);
  TestBed.resetTestingModule();
  expect(vi.getTimerCount()).toBe(0);
});

it('wraps around its ends only when it loops', () => {
  const carousel = create({}, 3);
  carousel.previous();
  expect(carousel.activeSlideIndex()).toBe(2);
  carousel.next();
  expect(carousel.activeSlideIndex()).toBe(0);

  carousel.init(3, { loop: false });
  carousel.previous();
  expect(carousel.activeSlideIndex()).toBe(0);
});

it('places the slides around the active one', () => {
  const carousel = create({}, 3);
  const places = () => [0, 1, 2].map((index) => carousel.getSlideTransformStyle(index));
  // The gap counts once whatever the distance: two slides away is 200 + 2.5, not 205.
  expect(places()).toEqual(['translateX(0%)', 'translateX(102.5%)', 'translateX(202.5%)']);
  carousel.selectSlide(-1);
  expect(places()).toEqual(['translateX(-202.5%)', 'translateX(-102.5%)', 'translateX(0%)']);
});
