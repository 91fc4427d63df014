import { inject, Injectable } from '@angular/core';
import { untilSignedOut } from '@core/store/auth/leaving';
import { Actions } from '@ngrx/effects';
import { AsyncSubject, catchError, concatMap, EMPTY, finalize, type Observable, Subject, tap } from 'rxjs';

/**
 * The citizen has one cart on the server, for donations and tickets. Whoever reads or changes it waits in line, so
 * that the last answer tells what it holds, and what is added after a clearing stays.
 */
@Injectable({ providedIn: 'root' })
export class CartQueue {
  private readonly requests = new Subject<Observable<unknown>>();

  constructor() {
    this.requests
      .pipe(
        concatMap((request) => request.pipe(catchError(() => EMPTY))),
        untilSignedOut(inject(Actions)),
      )
      .subscribe();
  }

  /** Sends the request at its turn, also when nobody listens any more. A sign-out ends it without an answer. */
  send<Answer>(request: Observable<Answer>): Observable<Answer> {
    const answer = new AsyncSubject<Answer>();
    this.requests.next(
      request.pipe(
        // Not the subject itself: `tap` would subscribe to it as well, and leave its failures unhandled.
        tap({ next: (reply) => answer.next(reply), error: (failure: unknown) => answer.error(failure) }),
        finalize(() => answer.complete()),
      ),
    );
    return answer;
  }
}
