import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CollectionDay } from '@models';
import { CarouselComponent } from '@shared/carousel/carousel.component';
import { CollectionCardComponent } from './collection-card.component';

@Component({
  selector: 'app-collections-carousel',
  imports: [CarouselComponent, CollectionCardComponent],
  template: `
    <ng-template #card let-day="slide">
      <app-collection-card
        [collection]="day"
        [area]="selectedArea()"
        (backToCollectionAreaSelector)="backToCollectionAreaSelector.emit()"
      />
    </ng-template>
    <app-carousel [slides]="collections()" [template]="card" [options]="options" />
  `,
  styles: `
    app-carousel {
      --carousel-height: 13.75rem;
      --slide-left: 0;
      --slide-width: min(340px, 100%);
    }

    /* The slides adjoin; where several are in sight their cards keep apart. */
    app-collection-card {
      @media (min-width: 431px) {
        width: calc(100% - 16px);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionsCarouselComponent {
  readonly collections = input.required<readonly CollectionDay[]>();
  readonly selectedArea = input('');
  readonly backToCollectionAreaSelector = output();

  protected readonly options = {
    carouselClass: 'collections-carousel',
    slideClass: 'collections-carousel-slide',
    showArrowControl: false,
    loop: true,
    interval: null,
    hasOffset: false,
    setAutoSlideDynamically: true,
  };
}
