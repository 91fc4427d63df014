import { Injectable } from '@angular/core';
import { BehaviorSubject, debounceTime, defer, finalize, first, type Observable } from 'rxjs';

/** All requests together: what is on its way is lost when the page loads anew. */
@Injectable({ providedIn: 'root' })
export class Traffic {
  private readonly count$ = new BehaviorSubject(0);

  track<Answer>(request$: Observable<Answer>): Observable<Answer> {
    return defer(() => {
      this.count$.next(this.count$.value + 1);
      return request$.pipe(finalize(() => this.count$.next(this.count$.value - 1)));
    });
  }

  /** Emits once when nothing is under way, nor begins soon: an action may take several requests. */
  whenDone(): Observable<unknown> {
    return this.count$.pipe(
      debounceTime(100),
      first((count) => !count),
    );
  }
}
