/*
 * Turns one news item and three flags into what a card displays. The flags settle a CSS class,
 * which the host binding puts on the element; the picture and the date are drawn from the item,
 * each with a fallback for missing or unreadable data. All of it is computed from signals, so a
 * new item or another language is taken up without further calls.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { injectReport } from '@core/services/analytics/report';
import type { NewsItem } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';

const logo = 'assets/images/nuvik-logo.svg';

/** One news item, which leads to its page: on the home page, or in the list of all news. */
@Component({
  selector: 'app-news-card',
  imports: [FallbackImgDirective, InlineHtmlPipe, RouterLink, TranslatePipe],
  templateUrl: './news-card.component.html',
  styleUrl: './news-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'look()' },
})
export class NewsCardComponent {
  readonly newsItem = input.required<NewsItem>();
  readonly isNewest = input(false, { transform: booleanAttribute });
  readonly isNewsListPage = input(false, { transform: booleanAttribute });
  readonly isCarouselItem = input(false, { transform: booleanAttribute });

  private readonly report = injectReport('News');
  private readonly language = inject(TranslateService).currentLang;

  /**
   * All three conditions must hold: in the iOS or Android app the newest item of the list keeps
   * the plain "news-list-item" class.
   */
  protected readonly isLarge = computed(
    () => this.isNewsListPage() && this.isNewest() && Capacitor.getPlatform() === 'web',
  );
  protected readonly look = computed(() => {
    // The carousel flag is tested first and so wins over the other two, whatever they say.
    if (this.isCarouselItem()) return 'carousel-item';
    if (this.isLarge()) return 'news-list-item newest';
    return this.isNewsListPage() ? 'news-list-item' : 'news-homepage-item';
  });
  protected readonly image = computed(() => {
    const image = this.newsItem().images?.[0];
    // Trimming serves the test alone: a blank address such as "  " gives the logo, any other is
    // passed on as it came.
    return image?.trim() ? image : logo;
  });
  protected readonly date = computed(() => {
    const date = new Date(this.newsItem().pubDate);
    // toLocaleDateString would turn an unreadable date into the words "Invalid Date", so the card
    // gets an empty text instead.
    return Number.isNaN(date.getTime())
      ? ''
      : date.toLocaleDateString(`${this.language()}-CA`, { year: 'numeric', month: 'long', day: 'numeric' });
  });

  protected viewDetails(): void {
    this.report('News_read_more', 'news card read more', {
      date_start: new Date(),
      news_title: this.newsItem().title,
    });
  }
}
