/*
 * Works out the dots of a carousel and reports what the citizen does with them. It holds no
 * position of its own: a click goes out as an event, and the active dot changes when the parent
 * passes a new `activeSlide`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { GaService } from '@core/services/analytics/ga.service';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-carousel-controls',
  imports: [TranslatePipe],
  templateUrl: './carousel-controls.component.html',
  styleUrl: './carousel-controls.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarouselControlsComponent {
  readonly slidesCount = input.required<number>();
  readonly activeSlide = input.required<number>();
  readonly show = input.required<boolean>();
  readonly hideArrowControls = input(false);
  readonly hasPause = input(false);
  readonly isPaused = input(false);

  readonly next = output();
  readonly previous = output();
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly select = output<number>();
  readonly togglePause = output();

  /**
   * Indexes from zero, one for each dot: three slides give [0, 1, 2].
   */
  protected readonly controlCount = computed(() => [...Array(this.slidesCount()).keys()]);

  private readonly ga = inject(GaService);

  /** Dots shrink with their distance from the active one. */
  protected getControlSize(index: number): number {
    // The active dot and its neighbours get 10, a distance of 2 gives 8, and from 3 on the size
    // stays at 6.
    const distance = Math.abs(index - this.activeSlide());
    return Math.max(6, 10 - 2 * Math.max(0, distance - 1));
  }

  protected onDotClick(index: number): void {
    this.select.emit(index);
    this.ga.event('Carousel_Dot_Click', {
      event_category: 'Carousel Interactions',
      event_label: `Dot Index: ${index}`,
      value: 1,
    });
  }
}
