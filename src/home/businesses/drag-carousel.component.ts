/*
 * Moves a track of slides by pointer, keyboard focus or index, and lets it come to rest on a
 * slide. A drag runs through dragStart, dragMove and dragEnd, which share the fields below; the
 * offset reaches the page as a CSS variable. The slide width is measured anew at the start of a
 * drag and before each snap, and nothing moves while it is zero.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import { WINDOW } from '@core/services/window';
import { TranslatePipe } from '@ngx-translate/core';
import { damp, indexAfterDrag, nearest, restOf } from './drag-rules';

/**
 * In pixels. A press that wanders 10 still counts as a click; from just above 10 it is a drag.
 */
const clickCancelDistance = 10;

/** Shows its items on one track that follows the finger or the mouse; where there is room they stand in rows. */
@Component({
  selector: 'app-drag-carousel',
  imports: [NgTemplateOutlet, TranslatePipe],
  templateUrl: './drag-carousel.component.html',
  styleUrl: './drag-carousel.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DragCarouselComponent<Item extends { _id: string }> {
  readonly items = input<readonly Item[]>([]);
  readonly itemTemplate = input.required<TemplateRef<{ $implicit: Item }>>();

  protected readonly currentIndex = signal(0);

  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');
  private slideWidth = 220;
  private isDragging = false;
  private allowClick = true;
  private startPos = 0;
  /**
   * The offset at the start of the drag. Moves are added to it and not to the current offset, so
   * damping does not build up from one event to the next.
   */
  private prevTranslate = 0;
  private currentTranslate = 0;

  constructor() {
    const destroyRef = inject(DestroyRef);
    const window = inject(WINDOW);
    // The track element exists only after rendering, and this callback does not run on the server.
    afterNextRender(() => {
      const track = this.track().nativeElement;
      const listening = new AbortController();
      const options = { signal: listening.signal };
      // One abort removes every listener registered with these options, including the one on
      // window, which would otherwise keep the component alive.
      destroyRef.onDestroy(() => listening.abort());
      // Natively, so that a move does not redraw the page.
      track.addEventListener('pointerdown', (event) => this.dragStart(event), options);
      track.addEventListener('pointermove', (event) => this.dragMove(event), options);
      for (const end of ['pointerup', 'pointercancel'])
        track.addEventListener(end, () => this.dragEnd(), options);
      // In the capture phase, so that it comes before the handlers of the card inside the track.
      // The click follows pointerup, which is why dragEnd leaves allowClick as it is.
      track.addEventListener('click', (event) => this.cancelClick(event), { ...options, capture: true });
      window.addEventListener('resize', () => this.snapToCurrentSlide(), options);
    });
  }

  protected goToIndex(index: number): void {
    this.currentIndex.set(index);
    this.snapToCurrentSlide();
  }

  /** Brings the slide that the keyboard reached into view. */
  protected onFocus(event: FocusEvent, index: number): void {
    if ((event.target as HTMLElement).matches(':focus-visible')) this.goToIndex(index);
  }

  private dragStart(event: PointerEvent): void {
    // The main button is 0, so other buttons start no drag.
    if (event.button || !this.calculateDimensions()) return;
    // Set again here because a drag may end without a click, and the refusal would then hit the
    // next press.
    this.allowClick = true;
    this.isDragging = true;
    this.startPos = event.clientX;
    this.prevTranslate = this.currentTranslate;
  }

  private dragMove(event: PointerEvent): void {
    if (!this.isDragging) return;
    // Released outside, where nobody heard it.
    if (!event.buttons) return this.dragEnd();
    const distance = event.clientX - this.startPos;
    const track = this.track().nativeElement;
    // Runs once per drag, as allowClick turns false. Started at 300, the pointer passes at 310 and
    // is captured at 311, though the track follows from the first pixel.
    if (this.allowClick && Math.abs(distance) > clickCancelDistance) {
      this.allowClick = false;
      track.classList.add('dragging');
      // Only now: a captured pointer would keep a plain press from its card.
      track.setPointerCapture(event.pointerId);
    }
    const count = this.items().length;
    this.setTransform(damp(this.prevTranslate + distance, count, this.slideWidth));
    this.currentIndex.set(nearest(this.currentTranslate, count, this.slideWidth));
  }

  private dragEnd(): void {
    if (!this.isDragging) return;
    this.isDragging = false;
    this.track().nativeElement.classList.remove('dragging');
    const drag = { start: this.prevTranslate, end: this.currentTranslate, index: this.currentIndex() };
    // The index must be settled before the snap, which reads it to find the resting offset.
    this.currentIndex.set(indexAfterDrag(drag, this.items().length, this.slideWidth));
    this.snapToCurrentSlide();
  }

  private cancelClick(event: Event): void {
    if (this.allowClick) return;
    // One click is swallowed for each drag; the next goes through.
    this.allowClick = true;
    event.preventDefault();
    event.stopPropagation();
  }

  private snapToCurrentSlide(): void {
    // Measuring first makes a resize land on the same slide at its new width. Out of sight, the
    // old offset stays.
    if (this.calculateDimensions()) this.setTransform(restOf(this.currentIndex(), this.slideWidth));
  }

  /** False while the carousel is out of sight. */
  private calculateDimensions(): boolean {
    // The first slide stands for the width of them all. An empty track gives 0, so it cannot be
    // dragged.
    this.slideWidth = this.track().nativeElement.firstElementChild?.clientWidth ?? 0;
    return this.slideWidth > 0;
  }

  private setTransform(offset: number): void {
    this.currentTranslate = offset;
    this.track().nativeElement.style.setProperty('--offset', `${offset}px`);
  }
}
