import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { defer, EMPTY, map, merge, type Observable, take } from 'rxjs';

/** The actions that answer a request. */
export interface Answers {
  success: { type: string };
  failure: { type: string };
}

/** Sends a request through the store and gives its one answer; a refusal is an error of the stream. */
export const injectAsk = (): ((request: Action, answers: Answers) => Observable<void>) => {
  const store = inject(Store);
  const actions$ = inject(Actions);
  return (request, { success, failure }) =>
    merge(
      actions$.pipe(ofType(success.type, failure.type)),
      defer(() => {
        store.dispatch(request);
        return EMPTY;
      }),
    ).pipe(
      take(1),
      map((answer) => {
        if (answer.type === failure.type) throw (answer as Action & { error: unknown }).error;
      }),
    );
};
