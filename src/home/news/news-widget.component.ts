import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { getNews, getNewsError, getNewsSuccess } from '@core/store/news/news.actions';
import { selectNewsList } from '@core/store/news/news.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { injectStoreLoad } from '@shared/load-state/store-load';
import { CardRowComponent } from '../widget/card-row.component';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';
import { NewsCardComponent } from './news-card.component';

/** The town's latest news. */
@Component({
  selector: 'app-news-widget',
  imports: [CardRowComponent, LoadStateComponent, NewsCardComponent, TranslatePipe, WidgetHeadingComponent],
  template: `
    <app-widget-heading route="/news" (follow)="report('Navigate_To_News', 'Navigate to News')">
      {{ 'newsList.tovanta' | translate }}
    </app-widget-heading>
    <app-load-state
      [source]="load"
      emptyIcon="icon-megaphone-1"
      [empty]="!newsList().length"
      [emptyText]="(isUniversity() ? 'newsList.noNews_QORA' : 'newsList.noNews') | translate"
    >
      <ng-template #card let-item="slide" let-isSlide="isSlide">
        <app-news-card [newsItem]="item" [isCarouselItem]="isSlide !== false" />
      </ng-template>
      <app-card-row [items]="newsList()" [template]="card" [options]="options" />
    </app-load-state>
  `,
  styles: `
    :host {
      --carousel-height: 140px;

      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsWidgetComponent {
  private readonly store = inject(Store);
  private readonly allNews = this.store.selectSignal(selectNewsList);
  private readonly organisationTag = this.store.selectSignal(selectAuthOrg);

  protected readonly report = injectReport('Navigation');
  protected readonly load = injectStoreLoad({
    load: (org) => getNews({ org }),
    begin: getNews,
    success: getNewsSuccess,
    failure: getNewsError,
    list: this.allNews,
  });
  protected readonly newsList = computed(() => this.allNews().slice(0, 3));
  protected readonly isUniversity = computed(() => this.organisationTag() === 'QORA');
  protected readonly options = {
    carouselClass: 'news-widget-carousel',
    slideClass: 'news-widget-carousel-slide',
    interval: 0,
    setAutoSlideDynamically: true,
  };
}
