import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import { injectNews, NewsCardComponent } from '@features/notices/news';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { CardRowComponent } from '../widget/card-row.component';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';

/** The town's latest news. */
@Component({
  selector: 'app-news-widget',
  imports: [CardRowComponent, LoadStateComponent, NewsCardComponent, TranslatePipe, WidgetHeadingComponent],
  template: `
    <app-widget-heading route="/news" (follow)="report('Navigate_To_News', 'Navigate to News')">
      {{ 'newsList.tovanta' | translate }}
    </app-widget-heading>
    <app-load-state
      [source]="news.load"
      emptyIcon="icon-megaphone-1"
      [empty]="!newsList().length"
      [emptyText]="(news.isUniversity() ? 'newsList.noNews_QORA' : 'newsList.noNews') | translate"
    >
      <ng-template #card let-item="slide" let-isSlide="isSlide">
        <app-news-card [newsItem]="item" [isCarouselItem]="isSlide !== false" />
      </ng-template>
      <app-card-row [items]="newsList()" [template]="card" [options]="options" />
    </app-load-state>
  `,
  styles: `
    :host {
      --carousel-height: 8.75rem;

      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsWidgetComponent {
  protected readonly report = injectReport('Navigation');
  protected readonly news = injectNews();
  protected readonly newsList = computed(() => this.news.list().slice(0, 3));
  protected readonly options = {
    carouselClass: 'news-widget-carousel',
    slideClass: 'news-widget-carousel-slide',
    interval: 0,
    setAutoSlideDynamically: true,
  };
}
