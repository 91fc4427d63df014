import { BreakpointObserver } from '@angular/cdk/layout';
import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

export interface CarouselOptions {
  /** Seconds between automatic moves; none without it. */
  interval?: number | null;
  /** How long a move takes, in ms. */
  animationLength?: number | null;
  /** How long automatic moves wait after a move, in ms. */
  selectedSlideTimeout?: number | null;
  activeClasses?: string | null;
  nextClasses?: string | null;
  previousClasses?: string | null;
  slideClass?: string | null;
  carouselClass?: string | null;
  loop?: boolean | null;
  showArrowControl?: boolean | null;
  hasOffset?: boolean | null;
  /** Moves and shows its controls only while the slides do not fit side by side. */
  setAutoSlideDynamically?: boolean | null;
}

type Timer = ReturnType<typeof setTimeout>;

/** The state of one carousel and the timers of its automatic moves. */
@Injectable()
export class CarouselService implements OnDestroy {
  readonly activeSlideIndex = signal(0);
  readonly slidesCount = signal(0);
  readonly autoSlide = signal(true);
  /** The citizen's own choice to stop the moving slides; nothing but the citizen ends it. */
  readonly isPaused = signal(false);
  readonly animationTime = signal(800);
  /** The element that holds the slides, once it is on the page. */
  elRef?: HTMLElement;

  readonly isSliderEnabled = computed(() => this.slidesCount() > 1);
  readonly canMoveByItself = computed(
    () => this.isSliderEnabled() && this.autoSlide() && !!this.options().interval && !this.isMotionReduced(),
  );

  private readonly options = signal<CarouselOptions>({});
  private readonly isMotionReduced = signal(false);
  private autoCarouselSliderTimeout?: Timer;
  private autoSlidePauseTimeout?: Timer;

  constructor() {
    inject(BreakpointObserver)
      .observe('(prefers-reduced-motion: reduce)')
      .pipe(takeUntilDestroyed())
      .subscribe(({ matches }) => {
        this.isMotionReduced.set(matches);
        if (matches) this.stopAutoSlide();
        else this.startAutoSlide();
      });
  }

  ngOnDestroy(): void {
    this.stopAutoSlide();
  }

  init(count: number, options: CarouselOptions): void {
    this.slidesCount.set(count);
    this.options.set(options);
    this.animationTime.set(options.animationLength ?? 800);
    if (this.activeSlideIndex() >= count) this.activeSlideIndex.set(0);
    if (options.interval) this.startAutoSlide();
    else this.stopAutoSlide();
  }

  getCarouselClass(): string {
    return this.options().carouselClass ?? '';
  }

  hideArrowControls(): boolean {
    return this.options().showArrowControl === false;
  }

  showControls(show: boolean): boolean {
    return show && this.isSliderEnabled();
  }

  getSlideClass(index: number): string {
    const { activeClasses, nextClasses, previousClasses, slideClass } = this.options();
    const ownClass = slideClass ?? '';
    switch (index - this.activeSlideIndex()) {
      case 0:
        return `${activeClasses ?? 'active-slide'} ${ownClass}`;
      case 1:
        return `${nextClasses ?? 'next-slide'} ${ownClass}`;
      case -1:
        return `${previousClasses ?? 'previous-slide'} ${ownClass}`;
      default:
        return ownClass;
    }
  }

  getSlideTransformStyle(index: number): string {
    const distance = index - this.activeSlideIndex();
    const gap = (this.options().hasOffset ?? true) ? 2.5 * Math.sign(distance) : 0;
    return `translateX(${100 * distance + gap}%)`;
  }

  next(): void {
    this.moveTo(this.activeSlideIndex() + 1);
  }

  previous(): void {
    this.moveTo(this.activeSlideIndex() - 1);
  }

  selectSlide(index: number): void {
    this.setActiveSlide(this.wrap(index), true);
  }

  /** With `pause`, automatic moves wait for a while after this one. */
  setActiveSlide(index: number, pause = false): void {
    if (!this.isSliderEnabled()) return;
    this.activeSlideIndex.set(index);
    if (!pause) return;
    this.stopAutoSlide();
    this.autoSlidePauseTimeout = setTimeout(
      () => this.startAutoSlide(),
      this.options().selectedSlideTimeout ?? 15_000,
    );
  }

  startAutoSlide(): void {
    const { interval } = this.options();
    if (!interval || !this.canMoveByItself() || this.isPaused()) return;
    clearTimeout(this.autoCarouselSliderTimeout);
    this.autoCarouselSliderTimeout = setTimeout(() => {
      this.next();
      this.startAutoSlide();
    }, interval * 1000);
  }

  stopAutoSlide(): void {
    clearTimeout(this.autoCarouselSliderTimeout);
    clearTimeout(this.autoSlidePauseTimeout);
  }

  togglePause(): void {
    this.isPaused.update((isPaused) => !isPaused);
    if (this.isPaused()) this.stopAutoSlide();
    else this.startAutoSlide();
  }

  /** Compares the slides with the room they have, and goes back to the first one. */
  setAutoSlide(): void {
    if (!this.elRef) return;
    const slides = [...this.elRef.querySelectorAll<HTMLElement>('.slide')];
    const width = slides.reduce((sum, slide) => sum + slide.offsetWidth, 0);
    this.autoSlide.set(width > this.elRef.offsetWidth);
    this.activeSlideIndex.set(0);
    if (this.autoSlide()) this.startAutoSlide();
    else this.stopAutoSlide();
  }

  private moveTo(index: number): void {
    const target = this.wrap(index);
    if (target === index || (this.options().loop ?? true)) this.setActiveSlide(target, true);
  }

  private wrap(index: number): number {
    const last = this.slidesCount() - 1;
    if (index < 0) return last;
    return index > last ? 0 : index;
  }
}
