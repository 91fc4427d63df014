import { computed, inject, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MessageService } from '@core/services/message/message.service';
import { catchError, defer, EMPTY, exhaustMap, type Observable, of, Subject, switchMap, tap } from 'rxjs';

interface FilterEntries<Entry> {
  entries: Signal<readonly Entry[]>;
  /** Opens the filter once there is something to choose from, or says why there is not. */
  openWith(open: () => void): void;
}

/**
 * What a list can be filtered by, read anew whenever `params` change. A failure leaves the entries that were
 * there and passes unseen until the citizen asks for the filter.
 */
export const injectFilterEntries = <Params extends string | object, Entry>(
  params: () => Params | null | undefined,
  read: (params: Params) => Observable<readonly Entry[]>,
): FilterEntries<Entry> => {
  const messages = inject(MessageService);
  const current = computed(params);
  const entries = signal<readonly Entry[]>([]);
  const load = (from: Params) => read(from).pipe(tap((answer) => entries.set(answer)));
  const presses = new Subject<() => void>();

  toObservable(current)
    .pipe(
      switchMap((from) => (from ? load(from).pipe(catchError(() => EMPTY)) : EMPTY)),
      takeUntilDestroyed(),
    )
    .subscribe();
  presses
    .pipe(
      exhaustMap((open) =>
        defer(() => {
          const from = current();
          return from && !entries().length ? load(from) : of(entries());
        }).pipe(
          tap(open),
          catchError((failure: unknown) => {
            messages.failure(failure, 'common.loadError');
            return EMPTY;
          }),
        ),
      ),
      takeUntilDestroyed(),
    )
    .subscribe();

  return { entries: entries.asReadonly(), openWith: (open) => presses.next(open) };
};
