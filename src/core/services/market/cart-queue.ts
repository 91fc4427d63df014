import { inject, Injectable } from '@angular/core';
import { AsyncSubject, catchError, concatMap, defer, EMPTY, type Observable, Subject, timeout } from 'rxjs';
import { type Session, Sessions } from '../auth/session';

/** A request that hangs has failed by then, and lets the next one go. */
export const timeToAnswer = 30_000;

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
    return this.line(request.pipe(timeout(timeToAnswer), session.untilEnded()), session);
  }

  /** As `send`, but what has begun goes on to its end. Whoever comes next does not wait for it. */
  finish<Answer>(request: Observable<Answer>): Observable<Answer> {
    return this.line(request, this.sessions.hold());
  }

  private line<Answer>(request: Observable<Answer>, session: Session): Observable<Answer> {
    const answer = new AsyncSubject<Answer>();
    this.requests.next(
      defer(() => {
        (session.isCurrent() ? request : EMPTY).subscribe(answer);
        return answer.pipe(session.untilEnded());
      }),
    );
    return answer;
  }
}
