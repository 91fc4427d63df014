/*
 * Shows the news item whose id stands in the route. The lookup is left to injectOpenedRecord,
 * which is given two callbacks: one searches the store's list, the other requests the list again
 * and then searches it the same way. The item that comes out feeds the computed picture, site name
 * and date, and each of them copes with an item that is not there yet.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { ActionSender } from '@core/store/action-sender';
import { getNews, getNewsError, setNews } from '@core/store/news/news.actions';
import { selectNewsList } from '@core/store/news/news.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { map } from 'rxjs';
import { injectOpenedRecord } from '../../opened-record';
import { siteOf, timePassed } from '../news-texts';

/** One news item in full. Opened by a link from outside, it is looked for in a fresh list. */
@Component({
  selector: 'app-news-detail',
  imports: [LoadStateComponent, RichTextComponent, RouterLink, TranslatePipe],
  templateUrl: './news-detail.component.html',
  styleUrl: './news-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsDetailComponent {
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly report = injectReport('Article');
  private readonly language = inject(TranslateService).currentLang;
  private readonly newsList = this.store.selectSignal(selectNewsList);

  private readonly opened = injectOpenedRecord({
    find: (id) => this.find(id),
    // The request brings a whole list rather than one item, so its answer is only checked for
    // failure. The search that follows works only if the store already holds the new list when the
    // answer arrives here.
    fetch: (id, org) =>
      this.sender.send(getNews({ org }), setNews, getNewsError).pipe(
        map((answer) => {
          // Throwing inside map() makes the stream fail, so the load ends in an error. A list
          // without the item is no error and gives null.
          if ('error' in answer) throw answer.error;
          return this.find(id) ?? null;
        }),
      ),
  });
  protected readonly news = this.opened.item;
  protected readonly load = this.opened.load;

  protected readonly picture = computed(() => this.news()?.images?.[0]?.trim());
  protected readonly linkText = computed(() => siteOf(this.news()?.link));
  protected readonly published = computed(() => {
    const pubDate = this.news()?.pubDate ?? '';
    const language = this.language() ?? 'en';
    const date = new Date(pubDate);
    // Also covers the time before the item is there, when pubDate is an empty text.
    if (Number.isNaN(date.getTime())) return '';
    const day = date.toLocaleDateString(`${language}-CA`, { year: 'numeric', month: 'long', day: 'numeric' });
    // In English this reads like "March 5, 2024 - 3 hours ago". The elapsed part is worked out
    // when the signal is computed and does not tick on.
    return `${day} - ${timePassed(pubDate, language)}`;
  });

  protected trackArticleSourceClick(url: string): void {
    this.report('article_source_click', 'Source Link Click', { url, title: this.news()?.title });
  }

  private find(id: string) {
    // The id from the route is text, so _id is turned into text first: 12 is found by "12".
    return this.newsList().find(({ _id }) => String(_id) === id);
  }
}
