import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { getNews, getNewsError, getNewsSuccess } from '@core/store/news/news.actions';
import { selectNewsList } from '@core/store/news/news.selectors';
import { NewsCardComponent } from '@features/home';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { injectStoreLoad } from '@shared/load-state/store-load';

/** All news of the organisation, the newest largest. */
@Component({
  selector: 'app-news-list',
  imports: [LoadStateComponent, NewsCardComponent, RouterLink, TranslatePipe],
  templateUrl: './news-list.component.html',
  styleUrl: './news-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsListComponent {
  private readonly store = inject(Store);
  private readonly organisationTag = this.store.selectSignal(selectAuthOrg);

  protected readonly newsList = this.store.selectSignal(selectNewsList);
  protected readonly load = injectStoreLoad({
    load: (org) => getNews({ org }),
    begin: getNews,
    success: getNewsSuccess,
    failure: getNewsError,
    list: this.newsList,
  });
  protected readonly isUniversity = computed(() => this.organisationTag() === 'QORA');
  /** There the toolbar shows the title and the way back. */
  protected readonly isNarrow = injectMediaQuery('(max-width: 768px)');
}
