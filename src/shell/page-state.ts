import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter, map, startWith } from 'rxjs';

export const phoneWidth = '(max-width: 767px)';

export const injectMediaQuery = (query: string): Signal<boolean> =>
  toSignal(
    inject(BreakpointObserver)
      .observe(query)
      .pipe(map(({ matches }) => matches)),
    { requireSync: true },
  );

/** The address of the page on screen. */
export const injectCurrentUrl = (): Signal<string> => {
  const router = inject(Router);
  return toSignal(
    router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => router.url),
    ),
    { initialValue: router.url },
  );
};

export const isErrorPage = (url: string): boolean => /^\/error(?![^/?#])/.test(url);

/** The language that the texts are shown in; none until the first dictionary has arrived. */
export const injectLanguage = (): Signal<string | null | undefined> => {
  const translate = inject(TranslateService);
  return toSignal(
    translate.onLangChange.pipe(
      map(({ lang }) => lang),
      startWith(translate.getCurrentLang()),
    ),
  );
};
