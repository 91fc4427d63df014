import { Injectable } from '@angular/core';
import { BehaviorSubject, defer, finalize, first, type Observable, of, switchMap } from 'rxjs';

/**
 * Keeps late reads of the profile from undoing newer writes. Every call that changes the profile on the gateway
 * goes through `track`.
 */
@Injectable({ providedIn: 'root' })
export class ProfileWrites {
  private readonly underWay$ = new BehaviorSubject(0);
  private begun = 0;

  track<Answer>(write: Observable<Answer>): Observable<Answer> {
    return defer(() => {
      this.begun++;
      this.underWay$.next(this.underWay$.value + 1);
      return write.pipe(finalize(() => this.underWay$.next(this.underWay$.value - 1)));
    });
  }

  /** Reads while no write is under way, and again when one has begun before the answer came. */
  readBetween<Answer>(read: Observable<Answer>): Observable<Answer> {
    return this.underWay$.pipe(
      first((count) => count === 0),
      switchMap(() => {
        const { begun } = this;
        return read.pipe(switchMap((answer) => (begun === this.begun ? of(answer) : this.readBetween(read))));
      }),
    );
  }
}
