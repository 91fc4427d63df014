import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, type TemplateRef } from '@angular/core';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { CarouselComponent, type CarouselOptions } from '@shared/carousel/carousel.component';

interface CardContext<Item> {
  slide: Item;
  isSlide: boolean;
}

/** A few cards: side by side where there is room, else in a carousel. */
@Component({
  selector: 'app-card-row',
  imports: [CarouselComponent, NgTemplateOutlet],
  template: `
    @if (isWide()) {
      <div class="row">
        @for (item of items(); track $index) {
          <ng-container
            [ngTemplateOutlet]="template()"
            [ngTemplateOutletContext]="{ slide: item, isSlide: false }"
          />
        }
      </div>
    } @else {
      <app-carousel [slides]="items()" [template]="template()" [options]="options()" />
    }
  `,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }

    .row {
      display: flex;
      flex-wrap: wrap;
      gap: 20px;

      /* Two do not fit beside an open menu. */
      @container (max-width: 599px) {
        --card-width: 100%;
      }
    }

    app-carousel {
      --slide-left: 0;
      --slide-width: 290px;

      @media (max-width: 430px) {
        --slide-width: 100%;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardRowComponent<Item> {
  readonly items = input.required<readonly Item[]>();
  readonly template = input.required<TemplateRef<CardContext<Item>>>();
  readonly options = input.required<CarouselOptions>();

  protected readonly isWide = injectMediaQuery('(min-width: 678px)');
}
