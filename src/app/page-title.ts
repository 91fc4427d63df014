import { inject, Injectable } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { of, Subject, switchMap } from 'rxjs';
import { pageTitleKey } from '../shell/page-state';

const product = 'nuvik+';

/** Names the browser's tab after the page: by the `title` of its route, a text's key, or else as the toolbar does. */
@Injectable()
export class PageTitleStrategy extends TitleStrategy {
  private readonly key = new Subject<string | undefined>();

  constructor() {
    super();
    const title = inject(Title);
    const translate = inject(TranslateService);
    this.key
      .pipe(switchMap((key) => (key ? translate.stream(key) : of(''))))
      .subscribe((text: string) => title.setTitle(text ? `${text} – ${product}` : product));
  }

  override updateTitle(snapshot: RouterStateSnapshot): void {
    let page = snapshot.root;
    while (page.firstChild) page = page.firstChild;
    this.key.next(this.buildTitle(snapshot) ?? pageTitleKey(page.data));
  }
}
