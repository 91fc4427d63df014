import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';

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

/** The text that names a page, from the `id` in the data of its route. */
export const pageTitleKey = ({ id }: { id?: string }): string | undefined => {
  if (!id) return undefined;
  return id === 'news' ? 'newsList.tovanta' : `pages.${id}.title`;
};

export const isErrorPage = (url: string): boolean => /^\/error(?![^/?#])/.test(url);
