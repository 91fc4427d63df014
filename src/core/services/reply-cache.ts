import { inject } from '@angular/core';
import { selectAuthSub, selectSignedInOrg } from '@core/store/auth/auth.selectors';
import { selectLanguage } from '@core/store/global/global.selectors';
import { createSelector, Store } from '@ngrx/store';
import { BehaviorSubject, filter, type Observable, switchMap, take } from 'rxjs';

/** Whom the gateway answers, and in what language; nothing until all is known. */
const selectReader = createSelector(
  selectAuthSub,
  selectLanguage,
  selectSignedInOrg,
  (user, language, town) => (user && language && town ? `${user}-${language}-${town}.` : undefined),
);

/**
 * Keeps answers of the gateway, each for one user, language and town. Readers of a pending answer share its
 * request. A failed one is forgotten, so that the next read asks again.
 */
export class ReplyCache<Reply> {
  private readonly reader$ = inject(Store)
    .select(selectReader)
    .pipe(filter((reader) => reader !== undefined));
  private readonly replies = new Map<string, BehaviorSubject<Reply | null>>();

  /** Takes what an answer without content stands for: readers wait while there is none. */
  constructor(private readonly nothing: Reply) {}

  /** Stays open: first null while the answer is on its way. */
  read(name: string, request: () => Observable<Reply | null>): Observable<Reply | null> {
    return this.reader$.pipe(
      take(1),
      switchMap((reader) => this.replies.get(reader + name) ?? this.ask(reader + name, request())),
    );
  }

  clear(): void {
    this.replies.clear();
  }

  private ask(key: string, answer$: Observable<Reply | null>): Observable<Reply | null> {
    const reply$ = new BehaviorSubject<Reply | null>(null);
    this.replies.set(key, reply$);
    answer$.subscribe({
      next: (reply) => reply$.next(reply ?? this.nothing),
      error: (failure: unknown) => {
        if (this.replies.get(key) === reply$) this.replies.delete(key);
        reply$.error(failure);
      },
    });
    return reply$;
  }
}

/** The answer itself, once, for those who do not show that it is on its way. */
export const firstReply = <Reply>(source$: Observable<Reply | null>): Observable<Reply> =>
  source$.pipe(
    filter((reply) => reply !== null),
    take(1),
  );
