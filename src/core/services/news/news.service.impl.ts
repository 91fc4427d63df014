import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { NewsItem } from '@models';
import { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { NewsService } from './news.service';

@Injectable()
export class NewsServiceImpl extends NewsService {
  private readonly http = inject(HttpClient);
  private readonly translate = inject(TranslateService);

  getNews(organisationTag: string): Observable<NewsItem[] | { status: number }> {
    const language = this.translate.getCurrentLang() ?? 'fr';
    return this.http.get<NewsItem[] | { status: number }>(
      gatewayUrl`/news/${organisationTag}/${language}-CA`,
    );
  }
}
