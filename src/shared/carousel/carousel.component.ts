import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  type TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CarouselService, type CarouselOptions } from './carousel.service';
import { CarouselControlsComponent } from './controls/carousel-controls.component';
import { SwipeDirective } from './swipe.directive';

export type { CarouselOptions };

interface SlideContext<Item> {
  slide: Item;
}

/**
 * Shows a list of items one at a time. Its page sets the custom properties `--carousel-height`,
 * `--slide-width` and `--slide-left` on it where the usual measures do not suit.
 */
@Component({
  selector: 'app-carousel',
  imports: [CarouselControlsComponent, NgTemplateOutlet, SwipeDirective, TranslatePipe],
  providers: [CarouselService],
  templateUrl: './carousel.component.html',
  styleUrl: './carousel.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarouselComponent<Item> {
  readonly slides = input.required<readonly Item[]>();
  readonly template = input.required<TemplateRef<SlideContext<Item>>>();
  readonly preControls = input<TemplateRef<SlideContext<Item>>>();
  readonly postControls = input<TemplateRef<SlideContext<Item>>>();
  readonly options = input.required<CarouselOptions>();

  protected readonly carousel = inject(CarouselService);
  protected readonly activeSlide = computed(() => this.slides()[this.carousel.activeSlideIndex()]);

  private readonly content = viewChild<ElementRef<HTMLElement>>('content');

  constructor() {
    const count = computed(() => this.slides().length);
    effect(() => {
      const slidesCount = count();
      const options = this.options();
      untracked(() => this.carousel.init(slidesCount, options));
    });
    afterRenderEffect((onCleanup) => {
      const content = this.content()?.nativeElement;
      if (!content || !count() || !this.options().setAutoSlideDynamically) return;
      this.carousel.elRef = content;
      let width = 0;
      // The slides may come into sight later. Their height is no matter.
      const sizes = new ResizeObserver(() => {
        if (content.offsetWidth === width) return;
        width = content.offsetWidth;
        if (width) this.carousel.setAutoSlide();
      });
      sizes.observe(content);
      onCleanup(() => sizes.disconnect());
    });
  }

  /** Brings the slide that the keyboard reached into view and keeps it there. */
  protected onFocus(event: FocusEvent, index: number): void {
    if (!(event.target as HTMLElement).matches(':focus-visible')) return;
    if (this.carousel.autoSlide()) this.carousel.selectSlide(index);
    this.carousel.stopAutoSlide();
  }

  protected onSwipe(direction: 'next' | 'previous'): void {
    if (this.carousel.autoSlide()) this.carousel[direction]();
  }

  /** Leaving the slides counts as a move: they wait a while before they go on. */
  protected onBlur(): void {
    this.carousel.setActiveSlide(this.carousel.activeSlideIndex(), true);
  }
}
