import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ServiceState } from '@models';
import { CarouselComponent } from '@shared/carousel/carousel.component';
import { ServiceStateCardComponent, ServiceStateCardSizeMode } from './service-state-card.component';

@Component({
  selector: 'app-service-state-carousel',
  imports: [CarouselComponent, ServiceStateCardComponent],
  template: `
    <ng-template #card let-service="slide">
      <app-service-state-card
        [clickable]="true"
        [service]="service"
        [cardSizeMode]="cardSizeMode()"
        (click)="onServiceClick.emit(service)"
      />
    </ng-template>
    <app-carousel [slides]="services()" [template]="card" [options]="options()" />
  `,
  styles: `
    app-carousel {
      --carousel-height: 15.3125rem;
      --slide-left: 0;
      --slide-width: 11.25rem;

      @media (min-width: 430px) {
        --slide-width: 11.875rem;
      }
    }

    :host(.override-mode) app-carousel {
      --slide-width: min(310px, 100%);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.override-mode]': 'isOverride()' },
})
export class ServiceStateCarouselComponent {
  readonly services = input<readonly ServiceState[]>([]);
  readonly cardSizeMode = input(ServiceStateCardSizeMode.CAROUSEL);
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onServiceClick = output<ServiceState>();

  protected readonly isOverride = computed(() => this.cardSizeMode() === ServiceStateCardSizeMode.OVERRIDE);
  protected readonly options = computed(() => ({
    carouselClass: `service-state-carousel${this.isOverride() ? ' service-state-carousel-override' : ''}`,
    slideClass: 'service-state-carousel-slide',
    showArrowControl: false,
    loop: true,
    interval: null,
    hasOffset: false,
    setAutoSlideDynamically: true,
  }));
}
