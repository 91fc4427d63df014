import type { Business } from '@models';
import { catchError, concat, defer, exhaustMap, map, type Observable, of, startWith, tap } from 'rxjs';

/** What a list that grows page by page has come to. */
export interface ShopPages {
  shops: Business[];
  isLoading: boolean;
  hasFailed: boolean;
  isComplete: boolean;
}

/**
 * Reads the first page, and the next one each time more is wanted while none is on its way. A failure of the
 * first page fails the list; a later page is asked for again.
 */
export const readShopPages = (
  read: (page: number) => Observable<Business[]>,
  more$: Observable<unknown>,
  isWanted: (shop: Business) => boolean = () => true,
): Observable<ShopPages> =>
  defer(() => {
    let page = 1;
    const seen = new Set<string>();
    let pages: ShopPages = { shops: [], isLoading: false, hasFailed: false, isComplete: false };

    const append = (answer: Business[]): ShopPages => {
      const fresh = answer.filter(({ _id }) => !seen.has(_id));
      for (const { _id } of fresh) seen.add(_id);
      page++;
      return {
        shops: [...pages.shops, ...fresh.filter(isWanted)],
        isLoading: false,
        hasFailed: false,
        isComplete: !fresh.length,
      };
    };
    const next = (): Observable<ShopPages> => {
      const answer$ = defer(() => read(page)).pipe(map(append));
      if (page === 1) return answer$;
      return concat(
        of({ ...pages, isLoading: true, hasFailed: false }),
        answer$.pipe(catchError(() => of({ ...pages, isLoading: false, hasFailed: true }))),
      );
    };

    return more$.pipe(
      startWith(undefined),
      exhaustMap(() => (pages.isComplete ? of(pages) : next())),
      tap((latest) => (pages = latest)),
    );
  });
