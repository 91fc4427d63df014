import { inject, Injectable } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { filter, map, type MonoTypeOperatorFunction, Observable, take, takeUntil } from 'rxjs';
import { logout } from './auth/auth.actions';

/** Tells the answers to one request from those to others of its kind. */
interface Marked extends Action {
  requestId?: number;
}

/** What `createAction` returns. */
type Creator<Created extends Action> = ((...content: never[]) => Created) & Action;

/** For the inner stream of an effect: all it emits answers this request. */
export const answering = <Answer extends Action>(request: Marked): MonoTypeOperatorFunction<Answer> =>
  map((answer) => (request.requestId === undefined ? answer : { ...answer, requestId: request.requestId }));

/** For whoever waits for the outcome of a write: hears the answer to its own request, never another one's. */
@Injectable({ providedIn: 'root' })
export class ActionSender {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private lastId = 0;

  /**
   * Sends the request on subscription and emits its one answer; ends without it when the user signs out. The
   * request goes on when nobody listens any more. Its effect has to mark the answers with `answering`.
   */
  send<Success extends Action, Failure extends Action>(
    request: Action,
    success: Creator<Success>,
    failure: Creator<Failure>,
  ): Observable<Success | Failure> {
    return new Observable((subscriber) => {
      const requestId = ++this.lastId;
      subscriber.add(
        this.actions$
          .pipe(
            takeUntil(this.actions$.pipe(ofType(logout))),
            ofType<(Success | Failure) & Marked>(success.type, failure.type),
            filter((answer) => answer.requestId === requestId),
            take(1),
          )
          .subscribe(subscriber),
      );
      const marked: Marked = { ...request, requestId };
      this.store.dispatch(marked);
    });
  }
}
