/*
 * Lists the news as cards, with the items and their load state coming from the store through one
 * shared helper.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { NewsCardComponent } from '../card/news-card.component';
import { injectNews } from '../news-list';

/** All news of the organisation, the newest largest. */
@Component({
  selector: 'app-news-list',
  imports: [LoadStateComponent, NewsCardComponent, RouterLink, TranslatePipe],
  templateUrl: './news-list.component.html',
  styleUrl: './news-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsListComponent {
  /**
   * injectNews() calls inject(), so it must run while the component is being created, as here;
   * from a click handler it would throw.
   */
  protected readonly news = injectNews();
}
