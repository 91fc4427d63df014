import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CtaCarouselConfig } from '@models';
import { CarouselComponent } from '@shared/carousel/carousel.component';
import { HomeCtaCardComponent } from './home-cta-card.component';

/** What the town wants its citizens to do. */
@Component({
  selector: 'app-home-cta',
  imports: [CarouselComponent, HomeCtaCardComponent],
  template: `
    <ng-template #card let-type="slide"
      ><app-home-cta-card [ctaType]="type" [isFirst]="type === carousel().slides?.[0]"
    /></ng-template>
    <app-carousel [slides]="carousel().slides ?? []" [template]="card" [options]="options()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtaComponent {
  readonly carousel = input.required<CtaCarouselConfig>();

  protected readonly options = computed(() => ({
    carouselClass: 'home-cta-carousel',
    slideClass: 'home-cta-slide',
    showArrowControl: false,
    interval: this.carousel().interval,
  }));
}
