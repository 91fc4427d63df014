import { inject, Injectable } from '@angular/core';
import {
  AsyncSubject,
  catchError,
  concatMap,
  defer,
  EMPTY,
  finalize,
  type Observable,
  Subject,
  tap,
} from 'rxjs';
import { Sessions } from '../auth/session';

/**
 * The citizen has one cart on the server, for donations and tickets. Whoever reads or changes it waits in line, so
 * that the last answer tells what it holds, and what is added after a clearing stays.
 */
@Injectable({ providedIn: 'root' })
export class CartQueue {
  private readonly sessions = inject(Sessions);
  private readonly requests = new Subject<Observable<unknown>>();

  constructor() {
    this.requests.pipe(concatMap((request) => request.pipe(catchError(() => EMPTY)))).subscribe();
  }

  /**
   * Sends the request at its turn, also when nobody listens any more. It ends without an answer when the citizen
   * signs out or changes towns: each town has a cart of its own.
   */
  send<Answer>(request: Observable<Answer>): Observable<Answer> {
    const session = this.sessions.hold();
    const answer = new AsyncSubject<Answer>();
    this.requests.next(
      defer(() => (session.isCurrent() ? request.pipe(session.untilEnded()) : EMPTY)).pipe(
        // Not the subject itself: `tap` would subscribe to it as well, and leave its failures unhandled.
        tap({ next: (reply) => answer.next(reply), error: (failure: unknown) => answer.error(failure) }),
        finalize(() => answer.complete()),
      ),
    );
    return answer;
  }
}
